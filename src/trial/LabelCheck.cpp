/*
 * Judges labels by measuring them in the live scene, where their panels, neighbours and fonts are
 * at hand. FlawOf holds all the tests and returns the first flaw it meets, or an empty string.
 * FindFlawedLabels applies it to the labels as they stand. The two searches for texts and keys go
 * through TryTexts, which writes translation after translation into a label, lays it out anew,
 * tests it and puts the old text back.
 */
#include "trial/LabelCheck.h"
#include "base/Numbers.h"
#include "services/texts/Localization.h"
#include "toolkit/Wording.h"
#include "ui/Layout.h"
#include "ui/Touch.h"
#include "ui/Widgets.h"
#include <fnmatch.h>
#include <set>

using Ostrel::Distribution::Localization;

constexpr float SmallestReadable = 23;  // of the sizes that a label shrinks to
constexpr float UnseenPixels = 2;

// The topmost object is left out, as the walk stops at the one without a parent: a label Title in
// Box gives "Box/Title". Rows of a list whose objects have equal names get equal paths, and
// FindFlawedTexts counts on that.
static std::string PathOfLabel(const Label& label) {
    std::string path = label.Object().name;
    for (const SceneObject* above = label.Object().Parent(); above && above->Parent(); above = above->Parent())
        path = Text(above->name, "/", path);
    return path;
}

static std::vector<Ref<Label>> SeenLabels(const SceneObject& root) {
    std::vector<Ref<Label>> labels = root.GetAllInChildren<Label>();
    std::erase_if(labels,
                  [](const Label* label) { return !label->IsRunning() || !Interface::IsSeen(label->Object()); });
    return labels;
}

// What the letters of a label cover, in the coordinates of another object.
static Area CoveredIn(const SceneObject& other, const Label& label) {
    // Two opposite corners go through world coordinates, which takes care of different places and
    // scales. It holds as long as neither object is turned against the other.
    const Area own = label.Covered();
    const Vector from = other.ToLocal(label.Object().ToWorld(own.At({0, 0})));
    const Vector to = other.ToLocal(label.Object().ToWorld(own.At({1, 1})));
    return {from.x, from.y, to.x, to.y};
}

// The plate, veil or screen that a label is written on. Numbers that fly through the world have none.
static const Rectangle* PanelOf(const Label& label) {
    for (const SceneObject* above = label.Object().Parent(); above; above = above->Parent()) {
        if (const auto* row = above->Get<LayoutGroup>(); row && row->fitsWidth) continue;  // it grows along
        const auto* rectangle = above->Get<Rectangle>();
        const auto* image = above->Get<Image>();
        const auto* canvas = above->Get<Canvas>();
        // An image counts if it is sliced or has no sprite, so a plain picture such as an icon is
        // passed over. The canvas is asked only where there is no image.
        const bool isPanel = image ? image->isSliced || !image->sprite : canvas && canvas->mode != Canvas::Mode::World;
        // The point lies a quarter along the letters, not at their end, so that a text that is too
        // long still finds its panel. Letters from 0 to 400 on a panel from 0 to 300 are tested at
        // 100, and RunsOutOf can then see the rest stick out.
        if (rectangle && isPanel && rectangle->Local().Has(CoveredIn(*above, label).At({0.25f, 0.5f})))
            return rectangle;
    }
    return nullptr;
}

// A row gives a label all the width that it wants, so it fits its own box wherever that ends.
static bool RunsOutOf(const Rectangle& panel, const Label& label) {
    // Only the sides are compared. The height is left to the test of the label's own box.
    const Area room = panel.Local().Grown(UnseenPixels), letters = CoveredIn(panel.Object(), label);
    return letters.left < room.left || letters.right > room.right;
}

// Into one that is drawn after it, unless something is laid over it before that.
static bool RunsIntoAnother(const Rectangle& panel, const Label& label) {
    const auto graphics = panel.Object().GetAllInChildren<Graphic>();
    bool isPassed = false;
    for (const Graphic& graphic : Living(graphics)) {
        // The exchange gives the state from before this graphic, so the label itself and all that
        // come ahead of it are skipped, and the first to be looked at is the one right behind it.
        // This needs the graphics in the order in which they are drawn.
        const bool isLater = std::exchange(isPassed, isPassed || &graphic == &label);
        if (!isLater || !graphic.IsRunning() || !Interface::IsSeen(graphic.Object())) continue;
        if (const auto* other = dynamic_cast<const Label*>(&graphic)) {
            // Both areas must be in the same coordinates to be cut, here those of the first label.
            // Labels with equal texts don't count, nor does one that is written on another panel.
            const Area shared = label.Covered().Cut(CoveredIn(label.Object(), *other));
            if (other->text != label.text && !shared.Grown(-UnseenPixels).IsEmpty() && PanelOf(*other) == &panel)
                return true;
        } else if (graphic.Get<Rectangle>()->Has(label.Object().ToWorld(label.Covered().Middle()))) {
            // An image over the middle of the letters covers them, so whatever is drawn later
            // can't clash with them any more.
            if (dynamic_cast<const Image*>(&graphic)) return false;
        }
    }
    return false;
}

static std::string FlawOf(const Label& label) {
    // Without a key nothing says that the label should have a text, so it may be blank.
    if (label.text.empty()) return label.textKey.empty() ? "" : "is empty";
    // A dot alone proves nothing, as sentences have them too. The text must also be a key that the
    // translations know.
    const bool isKey = label.text.find('.') != std::string::npos && Localization::KeyExist(label.text);
    if (isKey || label.text.find("{0") != std::string::npos) return "shows its key or a placeholder";
    if (!HasAllLetters(label.text, label.style.face)) return "has a letter that no font has";
    if (!label.Fits()) return "doesn't fit its box";
    // The limit is the smaller of both sizes: a label designed at 40 may shrink to 23, while one
    // designed at 18 is held to 18.
    if (label.ShownSize() < std::min(label.style.size, SmallestReadable))
        return Text("has shrunk from ", label.style.size, " to ", label.ShownSize());
    // Without a panel the last two tests are left out, and the label passes.
    const Rectangle* panel = PanelOf(label);
    if (panel && RunsOutOf(*panel, label)) return "runs out of its panel";
    return panel && RunsIntoAnother(*panel, label) ? "runs into another" : "";
}

static std::string FlawReport(const Label& label, std::string_view flaw) {
    return Text("the label ", PathOfLabel(label), " ('", label.text, "') ", flaw);
}

std::vector<std::string> FindFlawedLabels(const SceneObject& root) {
    std::vector<std::string> flaws;
    for (const Label* label : SeenLabels(root))
        if (const std::string flaw = FlawOf(*label); !flaw.empty()) flaws.push_back(FlawReport(*label, flaw));
    return flaws;
}

// With "*" for its placeholders a translation becomes a pattern itself: "Level {0}" turns into
// "Level *", which matches "Level 12".
static bool IsOfPattern(const std::string& text, const std::string& pattern, int flags = 0) {
    return fnmatch(pattern.c_str(), text.c_str(), flags) == 0;
}

static std::string FilledText(const std::string& key, std::string_view language, const std::string& filling) {
    return Formatted(Localization::GetTranslation(key, language), {filling, filling, filling});
}

// With the rows and columns that it stands in.
static void Rewrite(Label& label, std::string text) {
    label.text = std::move(text);
    // Climbs to the outermost of the layout groups that directly enclose the label, since a new
    // width moves its neighbours and can change the size of each group around it.
    SceneObject* arranged = &label.Object();
    while (arranged->Parent()->Get<LayoutGroup>()) arranged = arranged->Parent();
    RebuildLayout(*arranged);
}

static void TryTexts(Label& label, const std::vector<std::string>& keys, const std::string& number, bool isInCapitals,
                     std::vector<std::string>& flaws) {
    const std::string original = label.text;
    for (const std::string& language : Localization::LanguageCodes())
        for (const std::string& key : keys) {
            const std::string text = FilledText(key, language, number);
            Rewrite(label, isInCapitals ? InCapitals(text) : text);
            if (const std::string flaw = FlawOf(label); !flaw.empty())
                flaws.push_back(Text(language, " ", key, ": ", FlawReport(label, flaw)));
        }
    // Later labels may share a row with this one, so they must find its old text and layout again.
    Rewrite(label, original);
}

std::vector<std::string> FindFlawedTexts(const SceneObject& root, const std::string& family,
                                         const std::string& number) {
    std::vector<std::string> keys = Localization::TranslationKeys(), flaws;
    // The flag makes alternatives such as "@(Text|Total)" work.
    std::erase_if(keys, [&](const std::string& key) { return !IsOfPattern(key, family, FNM_EXTMATCH); });

    std::set<std::string> tried;  // of a list, one row is enough
    for (Label* label : SeenLabels(root)) {
        const std::string shown = WithoutTags(label->text);
        for (const std::string& key : keys) {
            const std::string pattern = WithoutTags(FilledText(key, {}, "*"));
            // A label may show its text in capitals. Which of the two matched decides how TryTexts
            // writes the others.
            const bool isPlain = IsOfPattern(shown, pattern);
            if ((isPlain || IsOfPattern(shown, InCapitals(pattern))) && tried.insert(PathOfLabel(*label)).second)
                TryTexts(*label, keys, number, !isPlain, flaws);
        }
    }
    // Otherwise a misspelt family would look like one without flaws.
    if (tried.empty()) flaws.push_back(Text("no label shows a text of '", family, "'"));
    return flaws;
}

std::vector<std::string> FindFlawedKeys(SceneObject& root) {
    std::vector<std::string> flaws;
    for (Label* label : root.GetAllInChildren<Label>(false)) {
        if (label->textKey.empty()) continue;
        std::vector<SceneObject*> hidden;
        // Only objects below the root are collected, so the root stays inactive throughout.
        for (SceneObject* above = &label->Object(); above != &root; above = above->Parent())
            if (!above->IsActive()) hidden.push_back(above);
        for (SceneObject* object : hidden) object->SetActive(true);
        TryTexts(*label, {label->textKey}, "88", false, flaws);
        // Exactly those that were opened are closed again, so the next label finds the tree as it
        // was.
        for (SceneObject* object : hidden) object->SetActive(false);
    }
    return flaws;
}
