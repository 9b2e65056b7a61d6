#include "rewards/ui/ChapterBoxPreview.h"
#include "assets/Content.h"
#include "config/tables/ChestTables.h"
#include "render/Sprite.h"
#include "rewards/ExperienceOrbManager.h"
#include "ui/Widgets.h"

constexpr float FillSeconds = 0.5f;

void ChapterBoxPreview::Describe(Description& preview) {
    using Self = ChapterBoxPreview;
    preview.Required<&Self::_icon, &Self::_group, &Self::_bar, &Self::_needText, &Self::_tick, &Self::_rays,
                     &Self::_badge>();
}

void ChapterBoxPreview::Show(const ExpOrbBoxData& box) {
    const ChapteBoxConfig* config = box.Config();
    Object().SetActive(config);
    if (!config) return;
    _icon->sprite = Content::Find<Sprite>(config->Icon);
    _capacity = std::max(1, config->ExpCount);
    _need = box.NeedCount();
    ShowNeed(_need);
    _group->alpha = box.GetReward ? 0.5f : 1;
    _tick->SetActive(box.GetReward);
    if (box.GetReward) SetReady(false);
}

void ChapterBoxPreview::ShowNeed(int orbs) {
    _bar->Object().SetActive(orbs > 0);
    _bar->Set(1 - static_cast<float>(orbs) / static_cast<float>(_capacity));
    _needText->text = Text(orbs);
    SetReady(orbs == 0);
}

void ChapterBoxPreview::SetReady(bool isReady) {
    _rays->SetActive(isReady);
    _badge->SetActive(isReady);
}

void ChapterBoxPreview::Fill(int orbs, float delaySeconds) {
    const int left = _need - orbs;
    Tween::Count(*this, _need, left, FillSeconds, [this](int need) { ShowNeed(need); })
        .After(delaySeconds)
        .InRealTime()
        .Then(this, [this] { Tween::PunchScale(_icon->Object(), {0.25f, 0.25f}, 0.3f).InRealTime(); });
    _need = left;
}
