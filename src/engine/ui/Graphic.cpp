#include "ui/Graphic.h"
#include "render/Sprite.h"
#include "scene/Time.h"
#include "scene/World.h"

constexpr float SmallestSize = 14;  // that a text shrinks to

void Graphic::Describe(Description& graphic) {
    Renderer::Describe(graphic);
    graphic.Fields<&Graphic::colour, &Graphic::takesInput>();
}

Area Graphic::Filled() const {
    const auto* rectangle = Get<Rectangle>();
    return rectangle ? rectangle->Local() : Area{};
}

bool Graphic::Reaches(Vector worldPlace) const {
    const auto* rectangle = Get<Rectangle>();
    return rectangle && rectangle->Has(worldPlace);
}

void TouchArea::Describe(Description& area) {
    Graphic::Describe(area);
    area.Fields<&TouchArea::isSecret>();
}

bool TouchArea::Reaches(Vector worldPlace) const {
    if (isSecret) return Graphic::Reaches(worldPlace);
    const Area area = Filled();
    const Vector scale = Object().WorldScale();
    if (area.IsEmpty() || scale.x == 0 || scale.y == 0) return false;
    const Vector size{std::max(area.Width(), FingertipPixels), std::max(area.Height(), FingertipPixels)};
    return Area::Around(area.Middle(), size).Has(Object().ToLocal(worldPlace));
}

void Image::Describe(Description& image) {
    Graphic::Describe(image);
    image.Fields<&Image::sprite, &Image::fill, &Image::fillAmount, &Image::isSliced, &Image::keepsShape, &Image::isGrey,
                 &Image::greyAmount, &Image::isGlowing, &Image::flash>();
}

void Image::Draw(Painter& painter) const {
    if (isGlowing) painter.SetGlowing(true);
    const float grey = isGrey ? std::clamp(greyAmount, 0.f, 1.f) : 0;
    if (grey < 1) DrawSprite(painter, colour, Look::Normal);
    if (grey > 0) DrawSprite(painter, colour.WithAlpha(colour.a * grey), Look::Grey);
    if (flash.a > 0) DrawSprite(painter, flash.WithAlpha(flash.a * colour.a), Look::Light);
    if (isGlowing) painter.SetGlowing(false);
}

// A part of a picture between its middle and its edges, clockwise from the top.
static void DrawClock(Painter& painter, const Sprite* sprite, Area area, float share, Colour tint, Look look) {
    constexpr float Corners[] = {0, 0.125f, 0.375f, 0.625f, 0.875f, 1};  // where on the way round
    std::vector<MeshPoint> points;
    std::vector<uint16_t> triangles;
    const auto add = [&](Vector place) { points.push_back({area.At(place), place, tint}); };
    const auto addEdge = [&](float turn) {
        const float angle = turn * 360 * RadiansPerDegree;
        const Vector direction{std::sin(angle), std::cos(angle)};
        add(Vector{0.5f, 0.5f} + direction * (0.5f / std::max(std::abs(direction.x), std::abs(direction.y))));
    };
    add({0.5f, 0.5f});
    for (const float corner : Corners)
        if (corner < share) addEdge(corner);
    addEdge(share);
    for (uint16_t i = 2; i < points.size(); ++i)
        triangles.insert(triangles.end(), {0, static_cast<uint16_t>(i - 1), i});
    painter.Mesh(sprite, points, triangles, look);
}

void Image::DrawSprite(Painter& painter, Colour tint, Look look) const {
    Area area = Filled();
    if (sprite && keepsShape) {
        const Vector size = sprite->Size();
        area = Area::Around(area.Middle(), size * std::min(area.Width() / std::max(size.x, 1.f),
                                                           area.Height() / std::max(size.y, 1.f)));
    }
    const float share = fill == Fill::Whole ? 1 : std::clamp(fillAmount, 0.f, 1.f);
    if (share <= 0) return;
    if (fill == Fill::Clock && share < 1) return DrawClock(painter, sprite, area, share, tint, look);

    Area shown = area, part{0, 0, 1, 1};
    if (fill == Fill::Right) {
        shown.right = area.left + area.Width() * share;
        part.right = share;
    }
    if (fill == Fill::Up) {
        shown.top = area.bottom + area.Height() * share;
        part.top = share;
    }
    if (!sprite) return painter.Fill(shown, tint);
    if (!isSliced) return painter.DrawPart(*sprite, shown, part, tint, look);
    const Area& border = sprite->Border();
    shown.right = std::max(shown.right, std::min(shown.left + border.left + border.right, area.right));
    shown.top = std::max(shown.top, std::min(shown.bottom + border.bottom + border.top, area.top));
    painter.DrawSliced(*sprite, shown, tint, look);
}

void Shine::Describe(Description& shine) {
    Graphic::Describe(shine);
    shine.Fields<&Shine::seconds, &Shine::pause>();
    shine.Operations<&Shine::Play, &Shine::Stop>();
}

void Shine::Play() {
    _start = Time::Real();
    _isPlaying = true;
}
void Shine::Stop() { _isPlaying = false; }

void Shine::Draw(Painter& painter) const {
    const auto* image = Get<Image>();
    const double spent = Time::Real() - _start;
    const float progress = static_cast<float>(pause < 0 ? spent : std::fmod(spent, seconds + pause)) / seconds;
    if (!_isPlaying || !image || !image->sprite || progress > 1) return;

    const Area area = Filled();
    const float reach = area.Height();  // the band leans, and begins and ends outside
    const Vector middle{Mixed(area.left - reach / 2, area.right + reach / 2, progress), area.Middle().y};
    for (const float width : {0.5f, 0.24f}) {
        painter.PushPlacement({middle, Turned({1, 0}, -20), Turned({0, 1}, -20)});
        painter.PushClip(Area::Around({}, {reach * width, reach * 2}));
        painter.PopPlacement();
        if (image->isSliced) painter.DrawSliced(*image->sprite, area, colour.WithAlpha(colour.a * 0.35f), Look::Light);
        else painter.Draw(*image->sprite, area, colour.WithAlpha(colour.a * 0.35f), Look::Light);
        painter.PopClip();
    }
}

void Label::Describe(Description& label) {
    Graphic::Describe(label);
    label.Fields<&Label::text, &Label::textKey, &Label::style, &Label::align, &Label::startsAtTop, &Label::breaksLines,
                 &Label::shrinksToFit, &Label::visibleCharacters>();
}

void Label::OnWake() {
    if (!textKey.empty() && translate) text = _translation = translate(textKey);
}

void Label::TranslateAll() {
    if (!World::IsPlaying()) return;
    const auto all = World::Current().Root().GetAllInChildren<Label>(false);
    for (Label& label : Living(all))
        if (label.text == label._translation) label.OnWake();
}

bool Label::Fits() const {
    const auto* rectangle = Get<Rectangle>();
    if (!rectangle) return true;
    const Vector over = Layout().Size() - rectangle->Size();
    return over.x <= 2 && over.y <= style.size / 4;  // a line's box is a little higher than its letters
}

float Label::ShownSize() const {
    Layout();
    return _shownSize;
}

Area Label::Covered() const {
    const Area room = Filled();
    const Vector size = Layout().Size(), spare = room.Size() - size;
    const float left = room.left + spare.x * static_cast<float>(align) / 2;
    const float top = startsAtTop ? room.top : room.top - spare.y / 2;
    return {left, top - size.y, left + size.x, top};
}

const TextLayout& Label::Layout() const {
    const auto* rectangle = Get<Rectangle>();
    Laid wanted{text, style, align, rectangle ? rectangle->Size() : Vector{}, breaksLines, shrinksToFit};
    if (_layout && wanted == _laid) return *_layout;

    const Vector room = wanted.room;
    TextStyle fitting = style;
    const auto layOut = [&] {
        _layout =
            std::make_unique<TextLayout>(text, fitting, breaksLines ? room.x : 0, align, fitting.size / style.size);
    };
    layOut();
    _wantedSize = _layout->Size();
    while (shrinksToFit && rectangle && fitting.size > SmallestSize) {
        const Vector size = _layout->Size();
        const float share = std::min(room.x / std::max(size.x - 0.5f, 1.f), room.y / std::max(size.y - 0.5f, 1.f));
        if (share >= 1) break;
        // Lines break anew.
        fitting.size =
            std::max(std::floor(fitting.size * (breaksLines ? std::max(share, 0.94f) : share)), SmallestSize);
        layOut();
    }
    _shownSize = fitting.size;
    _laid = std::move(wanted);
    return *_layout;
}

int Label::CharacterCount() const { return Layout().CharacterCount(); }

Vector Label::WantedSize() const {
    Layout();
    return {breaksLines ? 0 : _wantedSize.x, _wantedSize.y};
}

void Label::Draw(Painter& painter) const {
    Layout().Draw(painter, Covered(), colour, visibleCharacters, static_cast<float>(std::fmod(Time::Real(), 16)));
}
