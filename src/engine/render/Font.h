#pragma once
#include "base/Area.h"
#include "render/Painter.h"
#include <string>

// How a text looks. Sizes are in pixels of the 1080 x 1920 picture.
struct TextStyle {
    static void Describe(Description& style);

    // Lilita One; Baloo 2. Other scripts take what fits from the fonts beside them.
    enum class Face { Title, Sentence };
    Face face = Face::Title;
    float size = 40;
    Colour colour;                 // upper half
    Colour lowerColour = ::Clear;  // lower half; clear: the same
    Colour outlineColour = Colour::Hex(0x1B1036);
    float outline = 0.085f;  // share of the size, at least 2 px; 0 on light panels
    float shadow = 0.06f;    // how far the outline is repeated downward
    friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

enum class Align { Left, Middle, Right };

// A text laid out in lines: broken at blanks where it gets too wide, right-to-left scripts in their own order, with the
// tags <color=#RRGGBB>, <size=30>, <b> and <bounce> understood; any </...> closes the last one. It measures the same
// with or without a display.
class TextLayout {
public:
    // Width 0: one line each. The sizes that tags name are multiplied by the tags' scale.
    TextLayout(std::string_view text, const TextStyle& style, float width = 0, Align align = Align::Middle,
               float tagScale = 1);
    ~TextLayout();

    Vector Size() const;
    int CharacterCount() const;              // without tags
    std::vector<std::string> Lines() const;  // their letters from left to right; those that join stay a word
    // In the middle of the area's height, from the top of its first line's capitals to where its last line stands.
    // Visible: how many characters are shown, -1 all of them.
    void Draw(Painter& painter, Area area, Colour tint = White, int visible = -1, float bounceTime = 0) const;

private:
    struct Impl;
    std::unique_ptr<Impl> _impl;
};

bool HasAllLetters(std::string_view text, TextStyle::Face face);  // in any of its fonts
std::string WithoutTags(std::string_view text);                   // as it is read
std::string AsTyped(std::string_view text);  // what a player wrote, so that nothing in it is taken for a tag
