#pragma once
#include "../rewards/Books.h"
#include "core/TimeFetcher.h"
#include "lobby/screens/HomePopupQueue.h"
#include "rewards/screens/chests/ChestBoxRewardPanelUI.h"
#include "services/sdk/OstrelKit.h"
#include "toolkit/Texts.h"
#include "ui/Widgets.h"

constexpr auto Gold = ResourceType::Coin_Gold, Gems = ResourceType::Gem_Purple;

inline void SetBalance(ResourceType currency, int amount) {
    ResourceDatabase::ChangeResourceAmount(currency, amount - ResourceManager::GetRemainingAmount(currency));
}

// The first object of that name in the open scene, or what the path leads to from there.
inline SceneObject* FindBelow(SceneObject& top, std::string_view path) {
    if (SceneObject* found = top.FindChild(path)) return found;
    for (const auto& child : top.Children())
        if (SceneObject* found = FindBelow(*child, path)) return found;
    return nullptr;
}

inline SceneObject& Named(std::string_view path) {
    SceneObject* found = FindBelow(Scenes::Active()->Object(), path);
    REQUIRE_MESSAGE(found, path);
    return *found;
}

// Scrolls it into the middle of its list and taps it.
inline void Press(TestGame& game, SceneObject& element) {
    for (SceneObject* above = element.Parent(); above; above = above->Parent()) {
        ScrollView* list = above->Get<ScrollView>();
        if (!list || !list->isVertical) continue;
        Tweens::CompleteAll(*list);
        const float room = list->content->Size().y - list->viewport->Size().y;
        const float way = element.WorldPosition().y - list->viewport->WorldMiddle().y;
        if (room > 0) list->SetPosition({0, std::clamp(list->Position().y + way / room, 0.f, 1.f)});
        game.Run(2 * TestGame::FrameSeconds);
    }
    game.Tap(element);
}

inline void OpenShop(TestGame& game) {
    game.Tap("ShopTab");
    game.Run(0.1f);
}

// Until an ad is over, a chest is put away, and the button can be pressed again.
inline void Settle(TestGame& game) {
    REQUIRE(game.Hides(Translated("Ad.Thanks")));
    game.Run(0.3f);
    ChestBoxRewardPanelUI& chest = *ChestBoxRewardPanelUI::Instance();
    for (int taps = 0; chest.IsShowing() && taps < 10; ++taps) {
        chest.OnSkipButtonClick();
        game.Run(0.3f);
    }
    game.Pass(1);
}

// "1:-750 3:15 cards:10"
inline std::string Summed(const RewardDicts& gained) {
    std::string text;
    for (const auto& [currency, amount] : gained.normal) text += Text(" ", currency, ":", amount);
    if (CardsIn(gained) != 0) text += Text(" cards:", CardsIn(gained));
    for (const auto& [commander, cards] : gained.commander) text += Text(" commander", commander, ":", cards);
    return text.empty() ? text : text.substr(1);
}
