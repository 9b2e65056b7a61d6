/*
 * Turns single letters, or whole words of scripts that join, into white pictures and their
 * measures by way of SDL_ttf. Letter::Find looks in a store kept for the whole run; for a new
 * letter it picks a font by character, face and language, and the constructor measures it.
 * Pictures are drawn when Body or Outline first asks for them and then stay with the letter. A
 * typeface has one TTF_Font for all sizes, whose size, outline and direction are shared state, so
 * At must set them before a measurement or drawing. Nothing here takes a lock.
 */
#include "render/Letter.h"
#include "base/Log.h"
#include <SDL_ttf.h>
#include <unordered_map>

constexpr int MeasuredSize = 256;  // widths follow from this one, so that a text has the same shape at every size
constexpr size_t LettersKept = 4000;
constexpr float TitleThickening = 1 / 36.f;  // what the East Asian fonts lack of the title face's weight, for size 1

// A font file, opened when a text first needs it.
struct Typeface {
    const char* file;              // in the content, or anywhere on the machine
    const char* script = nullptr;  // whose letters change with their neighbours
    int face = 0;                  // of a collection
    // SDL reads the font from this memory without copying it, so it must stay unchanged as long as
    // the font is open.
    std::string bytes;
    TTF_Font* font = nullptr;
    float capitals = 0;  // their height, for size 1
    // Remembers a failure, so that the file is tried and the warning logged only once.
    bool isMissing = false;

    bool Open();
    bool Has(char32_t character) { return Open() && TTF_GlyphIsProvided32(font, character); }
    // Needs an open font. The settings hold only until the next call, because each caller gets the
    // same TTF_Font.
    TTF_Font* At(int size, bool isRightToLeft, int outline = 0);
    float Measure(const std::string& text, bool isRightToLeft);
};

// In the order in which they are asked for a letter; those of the machine serve both faces.
static Typeface titleFonts[] = {
    {"fonts/LilitaOne.woff"}, {"fonts/LilitaOneExtended.woff"}, {"fonts/FiraCyrillic.woff"}};
static Typeface sentenceFonts[] = {{"fonts/Baloo2.woff"}, {"fonts/Baloo2Extended.woff"}, {"fonts/NunitoCyrillic.woff"}};
static Typeface otherFonts[] = {{"/usr/share/fonts/truetype/noto/NotoSans-Bold.ttf"},
                                {"/usr/share/fonts/truetype/noto/NotoSansArabic-Bold.ttf", "Arab"},
                                {"/usr/share/fonts/truetype/noto/NotoSansHebrew-Bold.ttf"},
                                {"/usr/share/fonts/truetype/noto/NotoSansThai-Bold.ttf", "Thai"},
                                {"/usr/share/fonts/truetype/noto/NotoSansDevanagari-Bold.ttf", "Deva"}};

// Each has all Chinese, Japanese and Korean letters, in the forms of its own language.
static Typeface& EastAsianFont() {
    constexpr const char* file = "/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc";
    static Typeface japanese{file, nullptr, 0}, korean{file, nullptr, 1};
    static Typeface simplified{file, nullptr, 2}, traditional{file, nullptr, 3};
    // Asked anew at each call, so a change of language takes effect with the next letter that is
    // looked up.
    const std::string language = Letter::language ? Letter::language() : "";
    if (language == "JA") return japanese;
    if (language == "KO") return korean;
    return language == "ZH-TW" ? traditional : simplified;
}

// Both ranges exclude their upper end. What lies in them is looked for in the East Asian font
// first and gets its own size and, in titles, thicker strokes.
static bool IsEastAsian(char32_t character) {
    return (character >= 0x2E80 && character < 0xFB00) || (character >= 0xFF00 && character < 0xFFF0);
}

// They stand higher than capitals. In a title that shows, whereas small ones need all their height to be read.
static int EastAsianSize(int size) { return size - std::max(size - 40, 0) / 4; }

bool Typeface::Open() {
    if (font || isMissing) return font;
    if (!TTF_WasInit()) TTF_Init();
    // A path from the root is a font of the machine and may be a collection; other names are read
    // through the content.
    if (*file == '/') font = TTF_OpenFontIndex(file, MeasuredSize, face);
    else if (Content::ReadFile(file, bytes))
        font = TTF_OpenFontRW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1, MeasuredSize);
    isMissing = !font;
    if (isMissing) {
        Log::Warning("the font '", file, "' is missing");
        return false;
    }
    TTF_SetFontHinting(font, TTF_HINTING_LIGHT);
    if (script) TTF_SetFontScriptName(font, script);
    int top = 0;
    // The font still has the size it was opened with, so the top of the H divided by that size
    // holds for size 1: 180 of 256 pixels give 0.703.
    TTF_GlyphMetrics32(font, 'H', nullptr, nullptr, nullptr, &top, nullptr);
    capitals = static_cast<float>(top) / MeasuredSize;
    return true;
}

TTF_Font* Typeface::At(int size, bool isRightToLeft, int outline) {
    TTF_SetFontSize(font, size);
    TTF_SetFontOutline(font, outline);
    TTF_SetFontDirection(font, isRightToLeft ? TTF_DIRECTION_RTL : TTF_DIRECTION_LTR);
    return font;
}

float Typeface::Measure(const std::string& text, bool isRightToLeft) {
    if (!Open()) return 0;
    int width = 0, blanks = 0;  // between blanks no letter counts for more than its advance
    TTF_SizeUTF8(At(MeasuredSize, isRightToLeft), Text(' ', text, ' ').c_str(), &width, nullptr);
    // Uses the size and direction that At has set one line before. If the padded text is 400 wide
    // and two blanks are 120, the letter gets 280 / 256 = 1.09 for size 1.
    TTF_SizeUTF8(font, "  ", &blanks, nullptr);
    return static_cast<float>(width - blanks) / MeasuredSize;
}

// East Asian letters go to their own font first, so that the language decides their form even
// where another font has them. Others try the face's fonts, then those of the machine, and the
// East Asian one last. Asking a font opens it, so the later ones stay closed until the earlier
// ones lack a letter.
static Typeface& FindTypeface(TextStyle::Face face, char32_t character) {
    const std::span<Typeface> own = face == TextStyle::Face::Title ? titleFonts : sentenceFonts;
    if (IsEastAsian(character) && EastAsianFont().Has(character)) return EastAsianFont();
    for (const std::span<Typeface> typefaces : {own, std::span<Typeface>(otherFonts)})
        for (Typeface& typeface : typefaces)
            if (typeface.Has(character)) return typeface;
    return EastAsianFont().Has(character) ? EastAsianFont() : own[0];  // which draws its sign for what is missing
}

// The font found is asked once more, because FindTypeface also returns one when none has the
// letter.
bool Letter::Exists(TextStyle::Face face, char32_t character) { return FindTypeface(face, character).Has(character); }

bool Letter::IsJoining(char32_t character) {
    static constexpr std::pair<char32_t, char32_t> scripts[] = {
        {0x600, 0x8FF}, {0x900, 0x109F}, {0x1780, 0x17FF}, {0xFB50, 0xFDFF}, {0xFE70, 0xFEFF}};
    for (const auto& [first, last] : scripts)
        if (character >= first && character <= last) return true;
    return false;
}

// The key holds all that changes the picture: face, East Asian form, direction, size and text.
// Each new entry is filled before it is returned, and later calls share it.
std::shared_ptr<const Letter> Letter::Find(TextStyle::Face face, int size, std::string_view text, bool isRightToLeft) {
    // Labels of static objects may outlive others.
    static auto& letters = *new std::unordered_map<std::string, std::shared_ptr<Letter>>;
    static size_t limit = LettersKept;
    // A use count of 1 means that only the store holds the letter. The limit then starts from what
    // remains, or many letters in use would cause a sweep at every call: with 4001 letters, 1500
    // of them in use, it becomes 5500.
    if (letters.size() > limit) {
        std::erase_if(letters, [](const auto& entry) { return entry.second.use_count() == 1; });
        limit = letters.size() + LettersKept;
    }
    std::string_view rest = text;
    const char32_t first = TakeCharacter(rest);
    // Without the form in the key, a change of language would still find the picture of the former
    // one.
    const int form = IsEastAsian(first) ? EastAsianFont().face : 0;
    // The size takes two bytes, 300 being 44 and 1. These five bytes have a fixed length, so they
    // can't be confused with the text that follows.
    std::string key{static_cast<char>(face), static_cast<char>(form), static_cast<char>(isRightToLeft),
                    static_cast<char>(size), static_cast<char>(size >> 8)};
    key += text;
    auto& letter = letters[std::move(key)];
    if (letter) return letter;

    const bool isTooLight = face == TextStyle::Face::Title && IsEastAsian(first);
    // Cut down to whole pixels: a title of size 100 gets 2 more, one below 36 none. It follows
    // from the full size, whereas the letter itself is drawn at 100 - 60 / 4 = 85.
    const int thickening = isTooLight ? static_cast<int>(static_cast<float>(size) * TitleThickening) : 0;
    letter.reset(new Letter(FindTypeface(face, first), IsEastAsian(first) ? EastAsianSize(size) : size, thickening,
                            text, isRightToLeft));
    return letter;
}

// The advance is measured last, from the text and typeface stored before it; the members must keep
// that order in the class.
Letter::Letter(Typeface& typeface, int size, int thickening, std::string_view text, bool isRightToLeft)
    : _text(text),
      _typeface(&typeface),
      _size(size),
      _thickening(thickening),
      _isRightToLeft(isRightToLeft),
      _advance(_typeface->Measure(_text, isRightToLeft) * static_cast<float>(size)) {}

float Letter::CapitalHeight(TextStyle::Face face) {
    Typeface& typeface = face == TextStyle::Face::Title ? titleFonts[0] : sentenceFonts[0];
    typeface.Open();
    return typeface.capitals;
}

// The width of both together less their two advances: 110 - 60 - 58 = -8 moves the next one
// closer. Letters of different fonts or sizes can't be measured as a pair and get 0. The text
// suffices as key, since the rest is the same as here.
float Letter::KerningTo(const Letter& next) const {
    if (_typeface != next._typeface || _size != next._size) return 0;
    const auto known = _kernings.find(next._text);
    if (known != _kernings.end()) return known->second;
    const float together = _typeface->Measure(_text + next._text, _isRightToLeft) * static_cast<float>(_size);
    return _kernings[next._text] = together - _advance - next._advance;
}

const Letter::Picture& Letter::Body() const {
    if (!_body) _body = Draw(0, 0);
    return *_body;
}

const Letter::Picture& Letter::Outline(int width, int drop) const {
    auto& outline = _outlines[{width, drop}];
    if (!outline) outline = Draw(width, drop);
    return *outline;
}

Letter::Picture::Picture(Sprite::Pixels pixels, Vector from) : place(from) { sprite.SetPixels(std::move(pixels)); }

// Pixels outside count as clear, so that smearing may read past the edges. Rows are a pitch apart,
// which may be more than their pixels need.
static int Alpha(const SDL_Surface& surface, int x, int y) {
    if (x < 0 || x >= surface.w || y < 0 || y >= surface.h) return 0;
    return static_cast<const unsigned char*>(surface.pixels)[y * surface.pitch + x * 4 + 3];
}

// What a pixel gets when the picture is smeared to the right and downward.
static unsigned char Smeared(const SDL_Surface& surface, int x, int y, int right, int down) {
    // Taking the maximum instead of a sum keeps soft edges soft: with right 2 and down 0, a pixel
    // gets the strongest of itself and the two to its left.
    int strongest = 0;
    for (int up = 0; up <= down; ++up)
        for (int left = 0; left <= right; ++left) strongest = std::max(strongest, Alpha(surface, x - left, y - up));
    return static_cast<unsigned char>(strongest);
}

// The part that holds anything.
static SDL_Rect Inked(const SDL_Surface& surface) {
    // The bounds start inside out, so a surface without ink, such as a blank's, ends with width
    // and height 0. Right and bottom are exclusive.
    int left = surface.w, right = 0, top = surface.h, bottom = 0;
    for (int y = 0; y < surface.h; ++y)
        for (int x = 0; x < surface.w; ++x)
            if (Alpha(surface, x, y)) {
                left = std::min(left, x);
                right = std::max(right, x + 1);
                top = std::min(top, y);
                bottom = std::max(bottom, y + 1);
            }
    return {left, top, std::max(right - left, 0), std::max(bottom - top, 0)};
}

std::unique_ptr<Letter::Picture> Letter::Draw(int outline, int drop) const {
    std::string_view text = _text;
    const char32_t first = TakeCharacter(text);
    // How far the first letter reaches back, asked without outline. Joining scripts are left at 0,
    // as a letter by itself may have another shape than within its word.
    int begin = 0;
    if (!IsJoining(first))
        TTF_GlyphMetrics32(_typeface->At(_size, _isRightToLeft), first, &begin, nullptr, nullptr, nullptr, nullptr);
    // Set again, because the question above has left the shared font without an outline.
    TTF_Font* font = _typeface->At(_size, _isRightToLeft, outline);
    SDL_Surface* drawn = TTF_RenderUTF8_Blended(font, _text.c_str(), {255, 255, 255, 255});
    // An empty picture is kept as well, so that Body and Outline have something to refer to and
    // don't try again.
    if (!drawn) return std::make_unique<Picture>(Sprite::Pixels{}, Vector{});

    // The picture makes room for a letter that reaches back before its beginning, and for accents above the font's
    // height.
    const int beginning = std::max(-begin, 0) + outline,
              baseLine = TTF_FontAscent(font) - outline + std::max(drawn->h - TTF_FontHeight(font) - 2 * outline, 0);
    const SDL_Rect inked = Inked(*drawn);
    // Only the inked part is kept, with room to the right and below for what smearing adds.
    Sprite::Pixels pixels{inked.w + _thickening, inked.h > 0 ? inked.h + _thickening + drop : 0, {}};
    for (int y = inked.y; y < inked.y + pixels.height; ++y)
        for (int x = inked.x; x < inked.x + pixels.width; ++x)
            pixels.rgba.insert(pixels.rgba.end(),
                               {255, 255, 255, Smeared(*drawn, x, y, _thickening, _thickening + drop)});
    SDL_FreeSurface(drawn);
    // Rows count downward but places upward: with the base line at 50, ink from row 10 and a
    // height of 42, the lower edge is at -2, two pixels below the base line.
    const Vector place{static_cast<float>(inked.x - beginning), static_cast<float>(baseLine - inked.y - pixels.height)};
    return std::make_unique<Picture>(std::move(pixels), place);
}
