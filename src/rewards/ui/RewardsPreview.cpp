#include "rewards/ui/RewardsPreview.h"
#include "rewards/RewardManager.h"
#include "rewards/ui/RewardCard.h"
#include "toolkit/Texts.h"
#include "ui/Widgets.h"

constexpr float BubbleRise = 70, BubbleMargin = 20;  // pixels from what was pressed to its foot; to the screen's edge

void RewardsPreview::Describe(Description& preview) {
    preview.Required<&RewardsPreview::_popup, &RewardsPreview::rewardRoot, &RewardsPreview::textRoot,
                     &RewardsPreview::rewardItemParent, &RewardsPreview::_tip, &RewardsPreview::infoText>();
    preview.Operations<&RewardsPreview::Hide>();
}

void RewardsPreview::SetupRewardsPreview(const std::vector<RewardItemBase>& rewardItems,
                                         const SceneObject& showPosition) {
    const bool hasBox = std::ranges::count(rewardItems, ResourceType::Box_Reward, &RewardItemBase::ResourceType) > 0;
    const auto deal = hasBox ? RewardCard::DealUndrawn : RewardCard::Deal;
    for (RewardCard* card : deal(RewardManager::GetRewardDicts(rewardItems), *rewardItemParent))
        card->SetAmount(card->rewardInfo.amount);
    Show(*rewardRoot, &showPosition);
}

void RewardsPreview::SetTextInfo(std::string_view infoKey, const std::string& formatValue,
                                 const SceneObject* showPosition) {
    std::string text = Translated(infoKey);
    if (text.empty()) text = infoKey;
    const std::string_view mark = text.find("{0}") != std::string::npos ? "{0}" : "@";
    if (!formatValue.empty())
        for (size_t at = 0; (at = text.find(mark, at)) != std::string::npos; at += formatValue.size())
            text.replace(at, mark.size(), formatValue);
    infoText->text = text;
    Show(*textRoot, showPosition);
}

// The bubble stays on the screen; its tip stays over what was pressed.
void RewardsPreview::Show(Rectangle& bubble, const SceneObject* showPosition) {
    rewardRoot->Object().SetActive(&bubble == rewardRoot);
    textRoot->Object().SetActive(&bubble == textRoot);
    _popup->panel = bubble.Object();
    _popup->Show();
    RebuildLayout(_popup->Object());
    if (!showPosition) return;

    const Area screen = _popup->Get<Rectangle>()->Local();
    const Vector size = bubble.Size();
    const Vector pressed = _popup->Object().ToLocal(Canvas::FromScreen(Object(), Canvas::ScreenPlaceOf(*showPosition)));
    const float leeway = std::max(0.f, (screen.right - screen.left - size.x) / 2 - BubbleMargin);
    const float foot = std::min(pressed.y + BubbleRise, screen.top - size.y - BubbleMargin);
    bubble.SetPlace({std::clamp(pressed.x, -leeway, leeway), foot});
    _tip->Get<Rectangle>()->SetPlace({pressed.x, foot});
}

void RewardsPreview::Hide() { _popup->Hide(); }
