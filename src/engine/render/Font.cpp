#include "render/Letter.h"
#include <array>
#include <fribidi.h>

void TextStyle::Describe(Description& style) {
    style.Fields<&TextStyle::face, &TextStyle::size, &TextStyle::colour, &TextStyle::lowerColour,
                 &TextStyle::outlineColour, &TextStyle::outline, &TextStyle::shadow>();
}

constexpr float LineHeight = 1.25f;  // from one line to the next, for size 1
constexpr float LargestSize = 400;   // that a tag can ask for

// Letters jump up one after another, then rest a while; for size 1.
static float Hop(float seconds, int letter) {
    const float progress = std::fmod(seconds + 100 - 0.06f * static_cast<float>(letter), 1.6f) / 0.35f;
    return progress < 1 ? 0.22f * std::sin(progress * 3.1416f) : 0;
}

namespace {
// How a part of the text differs from its style.
struct Format {
    Colour colour;
    bool hasColour = false, bounces = false;
    TextStyle::Face face;
    float size;
};

struct Character {
    char32_t code;
    Format format;
};

// Goes through a text and its tags.
class TagReader {
public:
    TagReader(std::string_view text, const TextStyle& style, float tagScale = 1)
        : _formats{{.face = style.face, .size = style.size}}, _tagScale(tagScale) {
        while (!text.empty())
            if (!TakeTag(text))
                if (const char32_t code = TakeCharacter(text); (code >= ' ' && code != 0x200B) || code == '\n')
                    characters.push_back({code, _formats.back()});
    }
    std::vector<Character> characters;

private:
    bool TakeTag(std::string_view& text) {
        const size_t end = text[0] == '<' ? text.find('>') : std::string_view::npos;
        if (end == std::string_view::npos) return false;
        if (!Apply(text.substr(1, end - 1))) return false;
        text.remove_prefix(end + 1);
        return true;
    }
    float SizeFrom(std::string_view text, float otherwise) const {
        float size = 0;
        return ParseNumber(text, size) && size >= 1 && size <= LargestSize ? std::ceil(size * _tagScale) : otherwise;
    }
    bool Apply(std::string_view tag) {
        Format format = _formats.back();
        if (tag.starts_with('/')) {
            if (_formats.size() > 1) _formats.pop_back();
            return true;
        }
        if (tag.starts_with("color=")) format.hasColour = Colour::Parse(tag.substr(6), format.colour);
        else if (tag.starts_with("size=")) format.size = SizeFrom(tag.substr(5), format.size);
        else if (tag == "b") format.face = TextStyle::Face::Title;
        else if (tag == "bounce" || tag == "Bounce") format.bounces = true;
        else return false;  // an ordinary <
        _formats.push_back(format);
        return true;
    }
    std::vector<Format> _formats;
    float _tagScale;
};
}

// What a line's end would part after some character. Later ones are better.
enum class Break { Never, Word, Compound, Phrases };

struct TextLayout::Impl {
    // A letter or a word in its line.
    struct Piece {
        std::shared_ptr<const Letter> letter;
        Format format;
        int lastCharacter;  // its number in the whole text
        int level;          // how deep in texts of the other direction; odd ones run to the left
        bool isBlank;
        Break breakAfter;
        float x = 0;  // from where its line begins
    };
    struct Line {
        size_t first, end;
        float width;
        float base;  // how far below the top of the first line's capitals
    };

    void AddParagraph(std::span<const Character> characters, int firstCharacter);
    void AddPieces(std::span<const Character> characters, int firstCharacter);
    void AddLine(size_t first, size_t end);
    void DrawPiece(Painter& painter, const Piece& piece, Vector place, Colour tint, bool isOutline) const;

    TextStyle style;
    Align align;
    float room;
    std::vector<Piece> pieces;  // in each line as they are seen, from the left
    std::vector<Line> lines;
    Vector size;
    int characterCount = 0;
};

static bool IsIdeographic(char32_t code) {
    return (code >= 0x2E80 && code < 0xA000) || (code >= 0xF900 && code < 0xFB00) || (code >= 0xFF00 && code < 0xFFF0);
}

static bool IsKorean(char32_t code) { return code >= 0xAC00 && code < 0xD7B0; }

static bool IsHiragana(char32_t code) { return code >= 0x3041 && code < 0x30A0; }
static bool IsKatakana(char32_t code) { return code == U'ー' || (code >= 0x30A1 && code < 0x30FB); }

static bool IsOneOf(std::u32string_view signs, char32_t code) { return signs.find(code) != signs.npos; }
constexpr std::u32string_view neverFirst =
    U"、。，．：；！？・…」』）】〉》〕”’»)!?,.:;%％—–々ー～ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ";

// Japanese has no blanks. A phrase mostly ends in hiragana, and the next one begins with another script; but お and ご
// belong to what follows, and so do the stems of verbs such as 受け取る.
static Break JapaneseBreak(char32_t code, char32_t next) {
    if (IsKatakana(code) && IsKatakana(next)) return Break::Never;
    if (code == U'を' || IsOneOf(U"、。！？…」!?", code)) return Break::Phrases;
    if (IsHiragana(code) == IsHiragana(next))
        return IsKatakana(code) == IsKatakana(next) ? Break::Word : Break::Compound;
    if (IsHiragana(next)) return Break::Word;
    return IsOneOf(U"おごけきりみちびぎえ", code) ? Break::Compound : Break::Phrases;
}

// At a blank, or on either side of an ideograph; but signs stay with what they belong to, and numbers with their unit.
// A word of one letter belongs to the next one.
static Break BreakBefore(std::span<const Character> characters, size_t i, bool isJapanese) {
    const char32_t code = characters[i - 1].code, next = characters[i].code;
    if (IsOneOf(neverFirst, next)) return Break::Never;
    if (code == ' ') {
        const bool isAfterOne = i > 1 && (i == 2 || characters[i - 3].code == ' ');
        return isAfterOne && !IsOneOf(neverFirst, characters[i - 2].code) ? Break::Compound : Break::Phrases;
    }
    if (!IsIdeographic(code) && !IsIdeographic(next)) return Break::Never;
    if (IsOneOf(U"「『（【〈《〔“‘(+-×0123456789", code)) return Break::Never;
    if (isJapanese) return JapaneseBreak(code, next);
    return IsOneOf(neverFirst, code) ? Break::Phrases : Break::Compound;  // Chinese: at best behind a sign
}

// The direction in which each character runs.
static std::vector<FriBidiLevel> Levels(std::span<const Character> characters) {
    std::vector<FriBidiChar> codes;
    for (const Character& character : characters) codes.push_back(character.code);
    const auto count = static_cast<FriBidiStrIndex>(codes.size());
    std::vector<FriBidiCharType> types(codes.size());
    std::vector<FriBidiBracketType> brackets(codes.size());
    std::vector<FriBidiLevel> levels(codes.size());
    fribidi_get_bidi_types(codes.data(), count, types.data());
    fribidi_get_bracket_types(codes.data(), count, types.data(), brackets.data());
    FriBidiParType direction = FRIBIDI_PAR_ON;  // from the first letter that has one
    const bool isDone =
        fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), count, &direction, levels.data());
    return isDone ? levels : std::vector<FriBidiLevel>(codes.size());
}

static void AppendCharacter(std::string& text, char32_t code) {
    char bytes[8];
    const FriBidiChar character = code;
    text.append(bytes, static_cast<size_t>(fribidi_unicode_to_charset(FRIBIDI_CHAR_SET_UTF8, &character, 1, bytes)));
}

bool HasAllLetters(std::string_view text, TextStyle::Face face) {
    return std::ranges::all_of(TagReader(text, {.face = face}).characters, [](const Character& character) {
        return character.code == '\n' || Letter::Exists(character.format.face, character.code);
    });
}

std::string WithoutTags(std::string_view text) {
    std::string plain;
    for (const Character& character : TagReader(text, {}).characters) AppendCharacter(plain, character.code);
    return plain;
}

std::string AsTyped(std::string_view text) {
    std::string typed;
    for (const char letter : text)
        Append(typed, letter == '<' ? std::string_view("<\u200B") : std::string_view(&letter, 1));
    return typed;
}

void TextLayout::Impl::AddPieces(std::span<const Character> characters, int firstCharacter) {
    const std::vector<FriBidiLevel> levels = Levels(characters);
    const auto belongsTogether = [&](size_t i) {  // with the one before
        const char32_t code = characters[i].code;
        const bool isMark = fribidi_get_bidi_type(code) == FRIBIDI_TYPE_NSM;
        return isMark ||
               (levels[i] == levels[i - 1] && Letter::IsJoining(code) && Letter::IsJoining(characters[i - 1].code));
    };
    const auto isKana = [](const Character& character) {
        return IsHiragana(character.code) || IsKatakana(character.code);
    };
    const bool isJapanese = std::ranges::any_of(characters, isKana);
    size_t lastWord = characters.size();  // the last character, with the signs behind it, never stands alone
    while (lastWord > 1 && IsOneOf(neverFirst, characters[--lastWord].code)) {
    }
    for (size_t i = 0, end = 0; i < characters.size(); i = end) {
        const bool runsLeft = levels[i] % 2;
        std::string text;
        do AppendCharacter(text, characters[end].code);
        while (++end < characters.size() && belongsTogether(end));
        const bool isBesideKorean =
            (i > 0 && IsKorean(characters[i - 1].code)) || (end < characters.size() && IsKorean(characters[end].code));
        if (text == " " && isBesideKorean) text = "\u2005";  // a wider blank, or the words run together

        const Format& format = characters[i].format;
        pieces.push_back(
            {.letter = Letter::Find(format.face, static_cast<int>(std::lround(format.size)), text, runsLeft),
             .format = format,
             .lastCharacter = firstCharacter + static_cast<int>(end) - 1,
             .level = levels[i],
             .isBlank = characters[i].code == ' ',
             .breakAfter = end == characters.size() || (end == lastWord && IsIdeographic(characters[end].code))
                               ? Break::Never
                               : BreakBefore(characters, end, isJapanese)});
    }
}

// Broken at good places into few lines, of much the same length. What nothing can break may be wider than the room.
void TextLayout::Impl::AddParagraph(std::span<const Character> characters, int firstCharacter) {
    struct Place {  // where a line may begin
        size_t first;
        float lastEnd = 0, begin = 0;  // of the line before and of this one, as if all were one line
        float breakCost = 0;           // in lines, as is the next
        float cost = 0;                // of this line and all that follow
        size_t next = 0;
    };
    constexpr float breakCosts[] = {0, 2, 0.5f, 0}, rounding = 0.1f;
    std::vector<Place> places{{.first = pieces.size()}};
    AddPieces(characters, firstCharacter);
    float x = 0;
    for (size_t i = places[0].first; i < pieces.size(); ++i) {
        const Piece& piece = pieces[i];
        if (i > places[0].first) x += pieces[i - 1].letter->KerningTo(*piece.letter);
        const float blank = piece.isBlank ? piece.letter->Advance() : 0;
        x += piece.letter->Advance();
        if (i + 1 == pieces.size() || (room > 0 && piece.breakAfter != Break::Never))
            places.push_back({i + 1, x - blank, x, breakCosts[static_cast<size_t>(piece.breakAfter)]});
    }

    for (size_t i = places.size() - 1; i-- > 0;) {  // what follows has found its best way before
        for (size_t next = i + 1; next < places.size(); ++next) {
            const float width = places[next].lastEnd - places[i].begin;
            if (width > room + rounding && next > i + 1) break;
            const float empty = std::max(0.f, room - width) / std::max(room, 1.f);
            const float cost = 1 + empty * empty + places[next].breakCost + places[next].cost;
            if (next > i + 1 && cost >= places[i].cost) continue;
            places[i].cost = cost;
            places[i].next = next;
        }
    }
    size_t line = 0;
    do {
        const size_t next = places[line].next;
        AddLine(places[line].first, places[next].first);
        line = next;
    } while (line + 1 < places.size());
}

void TextLayout::Impl::AddLine(size_t first, size_t end) {
    float tallest = 0;
    for (size_t i = first; i < end; ++i) tallest = std::max(tallest, pieces[i].format.size);
    if (first == end) tallest = style.size;
    const float base =
        lines.empty() ? tallest * Letter::CapitalHeight(style.face) : lines.back().base + tallest * LineHeight;

    size_t seen = end;
    while (seen > first && pieces[seen - 1].isBlank) --seen;
    const auto at = [&](size_t i) { return pieces.begin() + static_cast<std::ptrdiff_t>(i); };
    int deepest = 0;
    for (size_t i = first; i < seen; ++i) deepest = std::max(deepest, pieces[i].level);
    for (int level = deepest; level > 0; --level)  // innermost texts are turned round first
        for (size_t i = first; i < seen; ++i) {
            const size_t begin = i;
            while (i < seen && pieces[i].level >= level) ++i;
            std::reverse(at(begin), at(i));
        }

    float x = 0;
    for (size_t i = first; i < seen; ++i) {
        if (i > first && !(pieces[i].level % 2)) x += pieces[i - 1].letter->KerningTo(*pieces[i].letter);
        pieces[i].x = x;
        x += pieces[i].letter->Advance();
    }
    lines.push_back({first, seen, x, base});
    size = {std::max(size.x, x), base};
}

TextLayout::TextLayout(std::string_view text, const TextStyle& style, float width, Align align, float tagScale)
    : _impl(new Impl{style, align, width}) {
    const std::vector<Character> characters = TagReader(text, style, tagScale).characters;
    _impl->characterCount = static_cast<int>(characters.size());
    for (size_t begin = 0, end; begin <= characters.size(); begin = end + 1) {
        for (end = begin; end < characters.size() && characters[end].code != '\n'; ++end) {
        }
        _impl->AddParagraph(std::span(characters).subspan(begin, end - begin), static_cast<int>(begin));
    }
}
TextLayout::~TextLayout() = default;

Vector TextLayout::Size() const { return _impl->size; }
int TextLayout::CharacterCount() const { return _impl->characterCount; }

std::vector<std::string> TextLayout::Lines() const {
    std::vector<std::string> lines;
    for (const auto& line : _impl->lines) {
        lines.emplace_back();
        for (size_t i = line.first; i < line.end; ++i) lines.back() += _impl->pieces[i].letter->Text();
    }
    return lines;
}

void TextLayout::Draw(Painter& painter, Area area, Colour tint, int visible, float bounceTime) const {
    const Impl& text = *_impl;
    const float top = area.Middle().y + text.size.y / 2, share = static_cast<float>(text.align) / 2;
    for (const bool isOutline : {true, false}) {  // no outline covers the letter before it
        if (isOutline && text.style.outline <= 0) continue;
        for (const auto& line : text.lines) {
            const float left = area.left + (area.Width() - line.width) * share;
            for (size_t i = line.first; i < line.end; ++i) {
                const Impl::Piece& piece = text.pieces[i];
                if (piece.isBlank || (visible >= 0 && piece.lastCharacter >= visible)) continue;
                Vector place{std::round(left + piece.x), std::round(top - line.base)};
                if (piece.format.bounces) place.y += Hop(bounceTime, piece.lastCharacter) * piece.format.size;
                text.DrawPiece(painter, piece, place, tint, isOutline);
            }
        }
    }
}

void TextLayout::Impl::DrawPiece(Painter& painter, const Piece& piece, Vector place, Colour tint,
                                 bool isOutline) const {
    const float letterSize = piece.format.size;
    const auto pixels = [&](float share) { return static_cast<int>(std::lround(letterSize * share)); };
    const Letter::Picture& picture =
        isOutline ? piece.letter->Outline(std::max(pixels(style.outline), 2), pixels(style.shadow))
                  : piece.letter->Body();
    const Vector from = place + picture.place, to = from + picture.sprite.Size();
    const Area area{from.x, from.y, to.x, to.y};
    if (area.IsEmpty()) return;

    const Colour colour = piece.format.hasColour ? piece.format.colour : style.colour;
    if (isOutline) return painter.Draw(picture.sprite, area, style.outlineColour * tint);
    if (piece.format.hasColour || style.lowerColour.a == 0) return painter.Draw(picture.sprite, area, colour * tint);

    // From the upper to the lower colour, over the middle of the capitals' height.
    const float capitals = letterSize * Letter::CapitalHeight(piece.format.face), high = place.y + 0.85f * capitals,
                low = place.y + 0.15f * capitals;
    std::array<MeshPoint, 8> points;
    for (size_t i = 0; i < 4; ++i) {
        const float y = std::array{area.top, std::clamp(high, area.bottom, area.top),
                                   std::clamp(low, area.bottom, area.top), area.bottom}[i];
        const Colour here = Mixed(colour, style.lowerColour, std::clamp((high - y) / (high - low), 0.f, 1.f)) * tint;
        const float share = (y - area.bottom) / area.Height();
        points[2 * i] = {{area.left, y}, {0, share}, here};
        points[2 * i + 1] = {{area.right, y}, {1, share}, here};
    }
    static constexpr uint16_t triangles[] = {0, 1, 2, 1, 3, 2, 2, 3, 4, 3, 5, 4, 4, 5, 6, 5, 7, 6};
    painter.Mesh(&picture.sprite, points, triangles);
}
