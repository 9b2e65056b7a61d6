#pragma once
#include "render/Font.h"
#include "ui/Canvas.h"

// An element that can be seen or touched: it fills its object's rectangle.
class Graphic : public Renderer {
public:
    static void Describe(Description& graphic);

    Colour colour;
    bool takesInput = true;                  // and so covers what lies behind it
    virtual Vector WantedSize() const { return {}; }    // for layouts; zero when it has no opinion

protected:
    Area Filled() const;                     // its rectangle, around the pivot
};

// Nothing to be seen, but it can be touched.
class TouchArea : public Graphic {
    void Draw(Painter&) const override {}
};

class Image : public Graphic {
public:
    static void Describe(Description& image);
    void Draw(Painter& painter) const override;
    Vector WantedSize() const override;
    void SetNativeSize();

    enum class Fill { Whole, Right, Up, Clock };       // from which side a part is shown
    Ref<Sprite> sprite;                      // none: a plain area
    Fill fill = Fill::Whole;
    float fillAmount = 1;
    bool isGrey = false, isSliced = false, keepsShape = false, isGlowing = false;
    Colour flash = Clear;                    // laid over the light parts, by its alpha
};

// A text. Rich tags are described at TextLayout.
class Label : public Graphic {
public:
    static void Describe(Description& label);
    void Draw(Painter& painter) const override;
    Vector WantedSize() const override;
    int CharacterCount() const;

    std::string text;
    std::string textKey;                     // of the text table; fills text when it wakes
    TextStyle style;
    Align align = Align::Middle;
    bool breaksLines = false, shrinksToFit = true;
    int visibleCharacters = -1;              // -1: all

private:
    void OnWake() override;
    const TextLayout& Layout() const;
    mutable std::shared_ptr<TextLayout> _layout;
    mutable std::string _laidOut;            // for which text, style and width
};
