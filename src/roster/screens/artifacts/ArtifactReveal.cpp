#include "roster/screens/artifacts/ArtifactReveal.h"
#include "config/ConfigManager.h"
#include "config/tables/ProgressTables.h"
#include "core/EventDispatcher.h"
#include "render/Sprite.h"
#include "roster/ArtifactManager.h"
#include "roster/screens/artifacts/ArtifactItem.h"
#include "roster/screens/unit/UnitShows.h"
#include "toolkit/Signal.h"
#include "toolkit/Texts.h"
#include "ui/Widgets.h"

void ArtifactLevelUpDialog::Describe(Description& dialog) {
    using Self = ArtifactLevelUpDialog;
    dialog
        .Required<&Self::_popup, &Self::_item, &Self::_description, &Self::_value, &Self::_newRoot, &Self::_details>();
    dialog.Fields<&Self::_showSFX, &Self::_greenColor, &Self::_detailsDelay>();
    dialog.Operations<&Self::Hide>();
}

void ArtifactLevelUpDialog::Show(int id) {
    _popup->Show();
    _item->SetInfo(id);
    ShowEffect(id);
    _newRoot->SetActive(ArtifactManager::Instance().GetArtifactLevel(id) == 1);
    _details->SetActive(false);
    _item->Object().SetActive(false);
    Emit(_showSFX);
    AfterReal(_detailsDelay, [this] {
        _details->SetActive(true);
        _item->Object().SetActive(true);
        UnitShows::Punch(_value->Object(), 0.2f, 0.3f);
    });
}

void ArtifactLevelUpDialog::Hide() { _popup->Hide(); }

// Descriptions read "what it does: how much"; Chinese and Japanese have a colon of their own.
void ArtifactLevelUpDialog::ShowEffect(int id) {
    const std::string description = Translated(ConfigManager::FindRow<ArtifactConfigTable>(id)->DescriptionKey);
    const std::string_view colon = description.find("：") != std::string::npos ? "：" : ":";
    const size_t end = description.find(colon) + colon.size();
    _description->text = description.substr(0, end);

    const ArtifactManager& artifacts = ArtifactManager::Instance();
    const int level = artifacts.GetArtifactLevel(id);
    const bool isForChests = Artifacts::IsForChests(id);
    const std::string percent = description.find('%', end) != std::string::npos ? "%" : "";
    const auto written = [&](int value) {
        return isForChests ? Translated("Artifact.ResultLevel", {value}) : Text(value, percent);
    };
    const std::string now =
        Text("<color=", _greenColor, ">", written(isForChests ? level : artifacts.GetArtifactValue(id)), "</color>");
    const int before = isForChests ? level - 1 : artifacts.GetArtifactValueByLevel(id, level - 1);
    _value->text = level == 1 ? now : Text(written(before), " -> ", now);
}

void ArtifactRevealDialog::Describe(Description& dialog) {
    using Self = ArtifactRevealDialog;
    dialog.Required<&Self::_popup, &Self::_lamp, &Self::_glow, &Self::_burst, &Self::_icon, &Self::_result>();
    dialog.Fields<&Self::_showSFX, &Self::_rubSFX, &Self::_burstSFX, &Self::_rubSeconds, &Self::_lookSeconds,
                  &Self::_rubs>();
}

void ArtifactRevealDialog::OnStart() {
    EventDispatcher::Of<OnArtifactLevelUpEvent>().Add<&ArtifactRevealDialog::OnResearch>(this);
}

void ArtifactRevealDialog::Show(int id) {
    _revealing.Stop();
    _revealing = Reveal(id);
}

Routine ArtifactRevealDialog::Reveal(int id) {
    _icon->sprite = Content::Get<Sprite>(ConfigManager::FindRow<ArtifactConfigTable>(id)->Icon);
    _burst->SetActive(false);
    _lamp->SetActive(true);
    _glow->scale = {0.3f, 0.3f, 1};
    _popup->Show();
    Emit(_showSFX);
    co_await RealSeconds(0.1f);

    Tween::Scale(*_glow, 1, _rubSeconds).Along(InQuad).InRealTime();
    const float pause = _rubSeconds / static_cast<float>(_rubs);
    for (int rub = 1; rub <= _rubs; ++rub) {  // ever harder
        const float strength = static_cast<float>(rub) / static_cast<float>(_rubs);
        Tweens::CompleteAll(*_lamp);
        Tween::PunchRotation(*_lamp, 6 + 16 * strength, pause).InRealTime();
        Tween::PunchScale(*_lamp, {0.2f * strength, 0.2f * strength}, pause, 4).InRealTime();
        Emit(_rubSFX);
        co_await RealSeconds(pause);
    }

    _lamp->SetActive(false);
    _burst->SetActive(true);
    _icon->Object().scale = {0.2f, 0.2f, 1};
    Tween::Scale(_icon->Object(), 1, 0.4f).Along(OutBack.By(3)).InRealTime();
    Emit(_burstSFX);
    co_await RealSeconds(_lookSeconds);
    _result->Show(id);
    co_await RealSeconds(0.2f);  // by then the result covers it
    _popup->Hide();
}
