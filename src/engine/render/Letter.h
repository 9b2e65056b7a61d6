#pragma once
#include "render/Font.h"
#include "render/Sprite.h"
#include <map>

// What a text is put together from: a letter with its marks, or a whole word where letters join. Each is measured and
// drawn once for its size, so that new texts and counting numbers cost no new pictures.
class Letter {
public:
    struct Picture {
        Picture(Sprite::Pixels pixels, Vector from);
        struct Drawn : Sprite {
            using Sprite::SetPixels;
        } sprite;
        Vector place;  // of its lower left corner, from where the letter begins on the base line
    };

    static bool IsJoining(char32_t character);                     // its shape depends on its neighbours
    static bool Exists(TextStyle::Face face, char32_t character);  // in any font
    static float CapitalHeight(TextStyle::Face face);              // for size 1
    // Of those that no text holds any more, only some thousand are kept.
    static std::shared_ptr<const Letter> Find(TextStyle::Face face, int size, std::string_view text,
                                              bool isRightToLeft);

    // "JA", "ZH-TW": the same ideograph has another form in each language. Set by the game.
    static inline std::string (*language)() = nullptr;

    const std::string& Text() const { return _text; }
    float Advance() const { return _advance; }
    float KerningTo(const Letter& next) const;          // how much farther the next one stands
    const Picture& Body() const;                        // white
    const Picture& Outline(int width, int drop) const;  // white, too; repeated downward as far as it drops

private:
    Letter(struct Typeface& typeface, int size, int thickening, std::string_view text, bool isRightToLeft);
    std::unique_ptr<Picture> Draw(int outline, int drop) const;

    std::string _text;
    Typeface* _typeface;
    int _size;
    int _thickening;  // pixels that are added to every stroke
    bool _isRightToLeft;
    float _advance;
    mutable std::map<std::string, float> _kernings;  // by the next one
    mutable std::unique_ptr<Picture> _body;
    mutable std::map<std::pair<int, int>, std::unique_ptr<Picture>> _outlines;
};
