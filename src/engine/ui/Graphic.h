#pragma once
#include "base/Mention.h"
#include "render/Font.h"
#include "render/Renderer.h"
#include "ui/Canvas.h"

// An element that can be seen or touched: it fills its object's rectangle.
class Graphic : public Renderer {
public:
    static void Describe(Description& graphic);

    Colour colour;
    bool takesInput = true;                           // and so covers what lies behind it
    virtual Vector WantedSize() const { return {}; }  // for layouts; zero when it has no opinion
    virtual bool Reaches(Vector worldPlace) const;    // a finger there is on it

protected:
    Area Filled() const;  // its rectangle, around the pivot
    void OnShow(Sight& sight) const override { sight.ShowOnCanvas(*this); }
};

// Nothing to be seen, but it can be touched. One that is smaller than a fingertip reaches beyond its rectangle.
class TouchArea : public Graphic {
public:
    static constexpr float FingertipPixels = 96;
    static void Describe(Description& area);
    bool Reaches(Vector worldPlace) const override;
    void Draw(Painter&) const override {}

    bool isSecret = false;  // nobody is meant to come across it: it keeps to its rectangle
};

class Image : public Graphic {
public:
    static void Describe(Description& image);
    void Draw(Painter& painter) const override;

    enum class Fill { Whole, Right, Up, Clock };  // from which side a part is shown
    Ref<Sprite> sprite;                           // none: a plain area
    Fill fill = Fill::Whole;
    float fillAmount = 1;
    bool isSliced = false;  // corners keep their size; filled in part, it gets shorter instead of being cut
    bool keepsShape = false, isGrey = false, isGlowing = false;
    float greyAmount = 1;  // how grey it is when it is
    Colour flash = Clear;  // laid over the light parts, by its alpha

private:
    void DrawSprite(Painter& painter, Colour tint, Look look) const;
};

// A band of light that runs over the image on the same object, again and again or when it is played. Real time.
class Shine : public Graphic {
public:
    static void Describe(Description& shine);
    Shine() { takesInput = false; }
    void Draw(Painter& painter) const override;
    void Play();  // from its start
    void Stop();

    float seconds = 0.7f, pause = 2;  // of a run, and until the next one; -1: only once

private:
    void OnEnable() override { Play(); }
    double _start = 0;
    bool _isPlaying = false;
};

// A text. Rich tags are described at TextLayout.
class Label : public Graphic {
public:
    static void Describe(Description& label);
    Label() { takesInput = false; }  // a text covers nothing
    void Draw(Painter& painter) const override;
    Vector WantedSize() const override;  // a line's width, or the height that its lines need
    int CharacterCount() const;          // without tags

    bool Fits() const;        // into its rectangle, as small as it may get
    float ShownSize() const;  // its style's, or the one that it has shrunk to
    Area Covered() const;     // by its letters, around the pivot

    static void TranslateAll();  // the language has changed: all that still show the text of their key
    static inline std::string (*translate)(std::string_view key) = nullptr;  // set by the game

    std::string text;
    TextName textKey;  // fills text when it wakes
    TextStyle style;
    Align align = Align::Middle;
    bool startsAtTop = false;  // otherwise it is centred, by the height of its capitals
    bool breaksLines = false, shrinksToFit = true;
    int visibleCharacters = -1;  // -1: all

private:
    struct Laid {  // which text, style and room it was laid out for
        std::string text;
        TextStyle style;
        Align align;
        Vector room;
        bool breaksLines, shrinksToFit;
        friend bool operator==(const Laid&, const Laid&) = default;
    };
    void OnWake() override;
    const TextLayout& Layout() const;
    mutable std::unique_ptr<TextLayout> _layout;
    mutable Laid _laid;
    mutable Vector _wantedSize;
    mutable float _shownSize = 0;
    std::string _translation;
};
