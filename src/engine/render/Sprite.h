#pragma once
#include "assets/Content.h"
#include "base/Area.h"
#include "base/Colour.h"

// A picture. It knows its size without any display; its pixels come into the atlas when it is first drawn.
class Sprite : public Asset {
public:
    Sprite();
    ~Sprite() override;

    Vector Size() const { return _size; }           // in pixels of the 1080 x 1920 picture
    const Area& Border() const { return _border; }  // widths that keep their size when it is stretched as nine slices
    float Margin() const { return _margin; }        // how far it reaches beyond its size on all sides: shadows

    // Straight RGBA, from the top left.
    struct Pixels {
        int width = 0, height = 0;
        std::vector<unsigned char> rgba;
    };
    Pixels Read() const;  // made when first asked for; those of a backdrop every time

protected:
    void SetMeasures(Vector size, Area border = {}, float margin = 0);
    void SetPixels(Pixels pixels);  // at once, and again and again if need be; with the measures they give

private:
    friend class Atlas;
    void LoadBytes(std::string bytes) override;  // of a PNG only its size: the file is read again for its pixels
    virtual Pixels Make() const;

    Vector _size;
    Area _border;
    float _margin = 0;
    mutable Pixels _pixels;
    mutable std::unique_ptr<struct AtlasPlaces> _places;
};

// A widget's body, made from its measures: a rounded rectangle with an ink outline, a gradient, a light inner edge, a
// lip at the foot, a sheen and a soft shadow. {"Plate": {"size": [160, 120], "radius": 30, "top": "#9BEB4E", ...}} It
// is made once and stretched as nine slices.
class Plate : public Sprite {
public:
    static void Describe(Description& plate);

private:
    void OnLoad() override;
    Pixels Make() const override;
    Colour ColourAt(Vector point) const;  // from its upper left corner, downward

    Vector _drawnSize{120, 120};
    float _radius = 30;
    Colour _top, _bottom;
    Colour _inkColour = Colour::Hex(0x1B1036);
    float _ink = 5;      // width of the outline
    float _rim = 0.6f;   // strength of the light inner edge
    float _lip = 0;      // height
    float _sheen = 0;    // strength, over the upper 46 %
    float _shadow = 10;  // how far down
    float _opacity = 1;
    float _hollow = 0;      // strength of the shadow that its upper edge throws inside: a sunken well
    bool _isSplit = false;  // two halves instead of a gradient: what fills a bar
};
