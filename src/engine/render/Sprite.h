#pragma once
#include "assets/Content.h"
#include "base/Area.h"
#include "base/Colour.h"

// A picture. It knows its size without any display; its pixels come into the atlas when it is first drawn.
class Sprite : public Asset {
public:
    Sprite();
    ~Sprite() override;

    Vector Size() const { return _size; }          // in pixels of the 1080 x 1920 picture
    const Area& Border() const { return _border; } // widths that keep their size when it is stretched as nine slices

    // Pixels in straight RGBA, from the top left. Used by the painter.
    struct Pixels {
        int width = 0, height = 0;
        std::vector<unsigned char> rgba;
    };
    const Pixels& Read() const;                    // decoded when first asked for
    struct Place* PlaceInAtlas(int version) const; // kept by the painter

protected:
    void SetPixels(Pixels pixels, Vector size, Area border);    // size 0: one pixel each

private:
    void LoadBytes(std::string bytes) override;    // PNG

    Vector _size;
    Area _border;
    mutable std::string _file;
    mutable Pixels _pixels;
    mutable std::unique_ptr<struct Place[]> _places;
};

// A widget's body, made from its measures: a rounded rectangle with an ink outline, a gradient, a light inner edge, a lip
// at the foot, a sheen and a soft shadow. {"Plate": {"size": [160, 120], "radius": 30, "top": "#9BEB4E", ...}}
// It is made once and stretched as nine slices; what is drawn beyond its size (the shadow) is left out of Size.
class Plate : public Sprite {
public:
    static void Describe(Description& plate);

private:
    void OnLoad() override;

    Vector _drawnSize{120, 120};
    float _radius = 30;
    Colour _top, _bottom;
    Colour _inkColour = Colour::Hex(0x1B1036);
    float _ink = 5;              // width of the outline
    float _rim = 0.6f;           // strength of the light inner edge
    float _lip = 0;              // height
    float _sheen = 0;            // strength, over the upper 46 %
    float _shadow = 10;          // how far down
    float _opacity = 1;
};
