#include "trial/journey/Errands.h"
#include "input/Pointer.h"
#include "render/Sprite.h"
#include "rewards/ResourceManager.h"
#include "roster/PlayerLevelManager.h"
#include "roster/screens/deck/UIDeckBuildingManager.h"
#include "roster/screens/deck/UiArmoryCardInfo.h"
#include "shop/ui/PriceButton.h"
#include "skills/collection/CommanderData.h"
#include "skills/collection/CommanderDataManager.h"
#include "trial/journey/Diary.h"
#include "ui/Widgets.h"
#include "units/data/UnitData.h"

constexpr int UpperTracks = 2;
constexpr int MostTapsInARow = 200;   // on what should go away when it is tapped
constexpr float SmallChange = 0.15f;  // the share of his gold that he spends even while he saves

// What he spends his gems on, in turn.
constexpr std::pair<std::string_view, std::string_view> Wishes[] = {{"royal chest", "Chests/EpicChest/Open"},
                                                                    {"commander cards", "Commanders/Buy"},
                                                                    {"guaranteed card", "PitySection/DrawOne"},
                                                                    {"royal chest", "Chests/EpicChest/Open"},
                                                                    {"dragon's chest", "SuppliesChest/OpenBig"}};

static int Owned(ResourceType currency) { return ResourceManager::GetRemainingAmount(currency); }
static int Gold() { return Owned(ResourceType::Coin_Gold); }

bool Errands::GoHome() {
    if (!_hand.Uncover("TabBar/ShopTab")) return false;
    if (!Hand::Find("Pages/Battle/Play")) _hand.Tap("TabBar/BattleTab");
    return Hand::Find("Pages/Battle/Play");
}

bool Errands::Use(std::string_view feature, SceneObject* button) {
    if (!_hand.Tap(button)) return false;
    _diary.NoteUse(feature);
    return true;
}

void Errands::TakeAll(std::string_view feature, std::string_view path) {
    for (int taps = 0; SceneObject* sign = Hand::Find(path); ++taps) {
        if (taps == MostTapsInARow) throw Hand::Stuck(Text(path, " never goes away"));
        if (!Use(feature, &sign->GetInParents<Selectable>()->Object())) return;
    }
}

void Errands::Collect() {
    if (!GoHome()) return;
    if (_takesAll) TakePresents();
    TakeAll("chapter box", "ChapterBoxes/Ready");
    if (GoHome() && Hand::IsDotted("PlayerBox")) _hand.Tap("PlayerBox");
    for (; _playerLevel < PlayerLevelManager::GetCurrentLevel(); ++_playerLevel) _diary.NoteUse("player level");
    CollectTasks("TaskPlace/Tasks", "TaskPanel", "tasks");
    CollectTasks("SevenDayPlace/SevenDays", "SevenDayBox", "seven days");
    CollectTasks("Right/Missions", "MissionPanel", "missions");
    CollectTrack("PassPlace/Pass", "BattlePass", "battle pass");
    CollectTrack("FundPlace/Fund", "FundMenu", "fund");
}

void Errands::CollectTasks(std::string_view door, std::string_view panel, std::string_view feature) {
    if (!GoHome() || !Hand::IsDotted(door) || !_hand.Tap(door)) return;
    const Ref<SceneObject> dialog = Hand::Find(panel);
    if (!dialog) return;
    const auto takePage = [&] {
        for (const char* button : {"/Claim", "/Collect", "/Light"}) TakeAll(feature, Text(panel, button));
    };
    takePage();
    for (const auto tabs = dialog->GetAllInChildren<Selectable>(); const Selectable& tab : Living(tabs))
        if (Hand::Find("Badge", &tab.Object()) && _hand.Tap(&tab.Object())) takePage();
}

void Errands::CollectTrack(std::string_view door, std::string_view panel, std::string_view feature) {
    if (!GoHome() || !Hand::IsDotted(door) || !_hand.Tap(door)) return;
    for (int track = 0; _takesAll && track < UpperTracks; ++track)
        if (Use("upper track", Hand::Find(Text(panel, "/Unlock")))) _hand.Tap("TrackBox/Take");
    TakeAll(feature, Text(panel, "/Due"));
}

// What stands for real money, but costs none.
void Errands::TakePresents() {
    for (const char* door : {"Offers/Starter", "Offers/VIP", "Packages/FirstPackage", "Packages/SecondPackage"}) {
        if (!GoHome() || !_hand.Tap(door)) continue;
        TakeAll("present", "Panel/TakeSmall");  // first: they end with the whole bundle
        TakeAll("present", "Panel/Take");
        TakeAll("present", "VIPMenu/Collect");
    }
}

void Errands::WatchAds() {
    const Sprite* sign = Content::Get<Sprite>("icons/ad");
    const auto isForAd = [sign](const Selectable& button) {
        const auto icons = button.Object().GetAllInChildren<Image>();
        return std::ranges::any_of(icons, [sign](const Image* icon) { return icon->sprite == sign; });
    };
    for (const auto buttons = Hand::Find("Pages/Shop")->GetAllInChildren<Selectable>();
         const Selectable& button : Living(buttons))
        while (isForAd(button) && Use("ad", &button.Object()));
}

// Where the shop has one for each commander, that of the one whom he has come to last.
SceneObject* Errands::FindInShop(std::string_view path) const {
    const Hand::Things buttons = Hand::FindAll(Text("Pages/Shop/", path));
    return buttons.empty() ? nullptr : buttons[std::min(_commandersMet, buttons.size()) - 1].Get();
}

bool Errands::Buy(std::string_view feature, std::string_view path) {
    return Use(feature, FindInShop(path)) && _hand.Uncover("TabBar/ShopTab");
}

void Errands::GoShopping() {
    if (!_hand.Tap("TabBar/ShopTab")) return;
    if (_takesAll) {
        TakeAll("present", "Pages/Shop/Packs/Take");
        Use("present", Hand::Find("Pages/Shop/NoAds/Take"));
        WatchAds();
    }
    Use("login gift", Hand::Find("DailyGiftSlot/Claim"));
    BuyDailyOffers();
    if (SceneObject* chest = Hand::Find("NormalChest/Open"); chest && Hand::Says(*chest, "FREE"))
        Use("wooden chest", chest);
    while (Owned(ResourceType::Key_Small) > 0 && Buy("wooden chest", "NormalChest/Open"));
    while (Owned(ResourceType::Key_Large) > 0 && Buy("royal chest", "EpicChest/Open"));
    SpendGems();
}

void Errands::BuyDailyOffers() {
    for (const auto offers = Hand::FindAll("Pages/Shop/DailyOffers/Buy"); SceneObject & button : Living(offers)) {
        if (Hand::Find("Taken", button.Parent())) continue;
        const PriceButton& price = *button.Get<PriceButton>();
        const bool isCheap = price.Currency() == ResourceType::Coin_Gold && CanSpare(price.Amount());
        if (isCheap || Hand::Says(button, "FREE")) Use("daily offer", &button);
    }
}

// He saves for each wish, and passes over those that the shop doesn't offer.
void Errands::SpendGems() {
    for (size_t passedOver = 0; passedOver < std::size(Wishes); ++_nextWish) {
        const auto& [feature, path] = Wishes[_nextWish % std::size(Wishes)];
        const SceneObject* button = FindInShop(path);
        if (button && button->Get<PriceButton>()->IsShort()) return;
        passedOver = Buy(feature, path) ? 0 : passedOver + 1;
    }
}

bool Errands::CanSpare(int gold) const {
    return gold <= Gold() - _savingFor || static_cast<float>(gold) <= SmallChange * static_cast<float>(Gold());
}

void Errands::GrowStronger() {
    if (_hand.Tap("TabBar/TowerTab") && _hand.Tap("Switch/UnitTab")) {
        BuildDeck();
        RaiseDeck();
        TryNewCommander();
        RaiseCommanders();
    }
    if (_hand.Tap("TabBar/ArtifactTab")) {
        Research();
        ChangeArtifact();
    }
    if (_hand.Tap("TabBar/TowerTab") && _hand.Tap("Switch/UnitTab")) RaiseOthers();
}

using ArmoryCards = UIDeckBuildingManager::Cards;

static ArmoryCards Unlocked(ArmoryCards cards) {
    std::erase_if(cards, [](const UiArmoryCardInfo* card) { return !card->MyUnitData || !card->isUnlock(); });
    return cards;
}
static ArmoryCards DeckCards() {
    const auto* armory = UIDeckBuildingManager::Instance();
    return armory ? Unlocked(armory->DeckCards()) : ArmoryCards{};
}
static ArmoryCards StoredCards() {
    const auto* armory = UIDeckBuildingManager::Instance();
    return armory ? Unlocked(armory->StorageCards()) : ArmoryCards{};
}

static UnitUpgrade UpgradeOf(const UiArmoryCardInfo* card) { return UnitUpgrade::Of(*card->MyUnitData); }

// Of those that have the cards for their next level.
static UiArmoryCardInfo* Cheapest(ArmoryCards cards) {
    std::erase_if(cards, [](const auto& card) { return !UpgradeOf(card).IsForSale() || !UpgradeOf(card).HasCards(); });
    const auto found = std::ranges::min_element(cards, {}, [](const auto& card) { return UpgradeOf(card).cost.gold; });
    return found == cards.end() ? nullptr : found->Get();
}

void Errands::RaiseDeck() {
    _savingFor = 0;
    while (const UiArmoryCardInfo* card = Cheapest(DeckCards())) {
        const UnitUpgrade upgrade = UpgradeOf(card);
        if (!upgrade.hasGold) _savingFor = upgrade.cost.gold;
        if (!upgrade.hasGold || !Use("tower level", &card->upgradeButton->Object())) return;
    }
}

// They bring the experience that lets the deck rise further.
void Errands::RaiseOthers() {
    while (const UiArmoryCardInfo* card = Cheapest(StoredCards()))
        if (!CanSpare(UpgradeOf(card).cost.gold) || !Use("tower level", &card->upgradeButton->Object())) return;
}

// As he judges it: a step in rarity is worth one level, and a tower that does no damage nothing.
static int Promise(const UiArmoryCardInfo* card) {
    const UnitData& unit = *card->MyUnitData;
    return unit.UnitCategory() == UnitCategory::Damage ? UpgradeOf(card).level + static_cast<int>(unit.rarityType) : 0;
}

void Errands::BuildDeck() {
    for (int slot = 0; slot < UnitDataManager::DeckSize; ++slot) {
        const ArmoryCards deck = DeckCards(), stored = StoredCards();
        if (deck.empty() || stored.empty()) return;
        const Ref<UiArmoryCardInfo> weakest = *std::ranges::min_element(deck, {}, Promise);
        const Ref<UiArmoryCardInfo> best = *std::ranges::max_element(stored, {}, Promise);
        const bool isFull = std::ssize(deck) == UnitDataManager::DeckSize;
        if (isFull && Promise(best) <= Promise(weakest)) return;
        if (!_hand.Tap(&best->panelInfoButton->Object()) || !Use("deck", Hand::Find("UnitPanel/EquipUnit"))) return;
        if (!isFull) continue;
        if (!weakest || !Hand::Find("Armory/Hint")) return;
        _hand.Tap(&weakest->panelInfoButton->Object());
    }
}

void Errands::TryNewCommander() {
    using Commanders = CommanderDataManager;
    const auto count = static_cast<size_t>(Commanders::GetCommanderUnlockCount(Commanders::CommanderDataList()));
    if (count <= _commandersMet || !_hand.Tap("Switch/CommanderTab")) return;
    const std::string name = Commanders::CommanderDataList()[count - 1]->DisplayName();
    for (const auto cards = Hand::FindAll("Towers/CommanderCard"); SceneObject & card : Living(cards))
        if (Hand::Says(card, name) && _hand.Tap(&card))
            Use("change of commander", Hand::Find("CommanderPanel/SelectCommander"));
    _commandersMet = count;
}

void Errands::RaiseCommanders() {
    if (!Hand::Find("CommanderTab/Alert/Basic") || !_hand.Tap("Switch/CommanderTab")) return;
    for (const auto cards = Hand::FindAll("Towers/CommanderCard"); SceneObject & card : Living(cards))
        if (Hand::Find("Alert/Upgrade", &card) && _hand.Tap(&card))
            Use("commander level", Hand::Find("CommanderPanel/Ascend"));
}

void Errands::Research() {
    while (SceneObject* button = Hand::Find("Artifacts/Research"))
        if (button->Get<Button>()->body->isGrey || !CanSpare(2 * button->Get<PriceButton>()->Amount()) ||
            !Use("research", button) || !_hand.Uncover("TabBar/ShopTab"))
            return;
}

// Once, for another than the lesson gave him.
void Errands::ChangeArtifact() {
    if (_diary.uses.contains("change of artifact")) return;
    for (const auto levels = Hand::FindAll("Artifacts/Items/Level"); SceneObject & level : Living(levels)) {
        if (Hand::Find("Equipped", level.Parent())) continue;
        if (_hand.Tap(level.Parent())) Use("change of artifact", Hand::Find("EquipArtifact"));
        return;
    }
}

void Errands::SignIn() {
    if (!GoHome() || !_hand.Tap("TopBar/Settings") || !_hand.Tap(Interface::FindShown("Sign in with Email"))) return;
    for (const auto& [field, text] : {std::pair("Address", "traveller@example.org"), {"Secret", "a long way to go"}}) {
        _hand.Tap(Text("EmailDialog/", field));
        Keyboard::Type(text);
        _hand.Wait(1);
    }
    Use("account", Hand::Find("EmailDialog/Submit"));
    _hand.WaitUntil([] { return Interface::FindShown("You are signed in."); }, 60, "the server");
}
