#include "rewards/screens/orbs/ExpOrbLobbyItem.h"
#include "animation/Animator.h"
#include "config/tables/ChestTables.h"
#include "render/Sprite.h"
#include "rewards/ExperienceOrbManager.h"
#include "rewards/screens/orbs/ExperienceOrbInLobby.h"
#include "rewards/screens/orbs/ExperienceOrbRewardDialog.h"
#include "rewards/ui/RewardsPreview.h"
#include "toolkit/Texts.h"
#include "ui/Widgets.h"

constexpr const char *Waiting = "ExpOrbLobbyItem_daiji", *Collecting = "ExpOrbLobbyItem_shouji",
                     *Full = "ExpOrbLobbyItem_kelingqu", *Opened = "ExpOrbLobbyItem_yilingqu";

void ExpOrbLobbyItem::Describe(Description& item) {
    item.Required<&ExpOrbLobbyItem::boxIcon, &ExpOrbLobbyItem::clickBtn, &ExpOrbLobbyItem::_fill,
                  &ExpOrbLobbyItem::needExpText, &ExpOrbLobbyItem::animator>();
    item.Operations<&ExpOrbLobbyItem::OnClick>();
}

const ExpOrbBoxData* ExpOrbLobbyItem::Box() const {
    const ExpOrbBoxData* box = ExperienceOrbManager::Instance().FindBox(_index);
    return box && box->Config() ? box : nullptr;
}

void ExpOrbLobbyItem::SetInfo(const ExpOrbBoxData& box) {
    _index = box.Index;
    _expected = 0;
    if (Box()) boxIcon->sprite = Content::Find<Sprite>(box.Config()->Icon);
    UpdateStage();
}

bool ExpOrbLobbyItem::CanClaimReward() const { return Box() && Box()->CanClaimReward(); }
Rectangle& ExpOrbLobbyItem::GetClickTargetRect() const { return *clickBtn->Get<Rectangle>(); }

void ExpOrbLobbyItem::UpdateStage() {
    Object().SetActive(Box());
    if (!Object().IsActive()) return;
    UpdateNeedExpText();
    if (Box()->GetReward) PlayState(Opened);
    else PlayState(_expected == 0 && Box()->NeedCount() == 0 ? Full : Waiting);
}

void ExpOrbLobbyItem::UpdateNeedExpText() {
    const int need = Box()->NeedCount() + _expected;
    _fill->Object().SetActive(need > 0 && !Box()->GetReward);
    _fill->Set(1 - static_cast<float>(need) / static_cast<float>(std::max(1, Box()->Config()->ExpCount)));
    needExpText->text = Text(need);
}

void ExpOrbLobbyItem::PlayState(std::string_view state) {
    animator->Play(state);
    animator->Evaluate();
}

void ExpOrbLobbyItem::Expect(int orbs) {
    _expected += orbs;
    UpdateStage();
}

void ExpOrbLobbyItem::Receive() {
    if (!Box() || _expected == 0) return;
    if (--_expected == 0) return UpdateStage();
    UpdateNeedExpText();
    PlayState(Collecting);
}

void ExpOrbLobbyItem::OnClick() {
    if (!Box() || Box()->GetReward) return;
    ExperienceOrbInLobby::Instance()->Pour();  // what the player has just earned counts
    if (CanClaimReward()) ExperienceOrbRewardDialog::OpenBox(*Box());
    else RewardsPreview::Instance()->SetTextInfo(TextKey("ExpOrbLobbyItem_des"), Text(Box()->NeedCount()), &Object());
}
