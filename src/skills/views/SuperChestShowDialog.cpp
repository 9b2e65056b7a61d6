#include "skills/views/SuperChestShowDialog.h"
#include "animation/Animator.h"
#include "base/Random.h"
#include "battle/GameManager.h"
#include "battle/PopupInGameManager.h"
#include "battle/TimeManager.h"
#include "config/ConfigManager.h"
#include "config/tables/UnitTables.h"
#include "render/Sprite.h"
#include "skills/SuperChestManager.h"
#include "toolkit/audio/AudioManager.h"
#include "toolkit/screen/Rows.h"
#include "ui/Widgets.h"

constexpr float ChestRestSeconds = 2, ChestFlightSeconds = 0.8f, ChestRowInterval = 0.035f;
constexpr float DroppedChestScale = 0.2f;
constexpr int FirstChestId = 1001;  // each further one bursts open a colour later

void SuperChestShowDialog::ChestPictures::Describe(Description& pictures) {
    pictures.Fields<&ChestPictures::shut, &ChestPictures::open>();
}

void SuperChestShowDialog::Describe(Description& dialog) {
    using Dialog = SuperChestShowDialog;
    dialog
        .Required<&Dialog::canvasGroup, &Dialog::background, &Dialog::chestRoot, &Dialog::skillRoot, &Dialog::VFXObject,
                  &Dialog::cardBg, &Dialog::skeleton, &Dialog::_shutImage, &Dialog::_openImage, &Dialog::_tiles,
                  &Dialog::_rows, &Dialog::showSkillbtn, &Dialog::_closeButton, &Dialog::_glowFx, &Dialog::_glowFx2>();
    dialog.Fields<&Dialog::_cardBgColours, &Dialog::_chestPictures, &Dialog::spownPositionXMin,
                  &Dialog::spownPositionXMax, &Dialog::spownPositionYMin, &Dialog::spownPositionYMax,
                  &Dialog::_chestShowSFX, &Dialog::_chestOpenBlueSFX, &Dialog::_chestOpenPurpleSFX,
                  &Dialog::_chestOpenGoldSFX, &Dialog::_chestOpenSFX>();
    dialog.Operations<&Dialog::ShowSkillInfo, &Dialog::Hide>();
}

void SuperChestShowDialog::OnStart() {
    SuperChestManager::Instance().SpawnSuperChestEvent.Add<&SuperChestShowDialog::SpawnSuperChest>(this);
    GameManager::OnGameEndEvent.Add<&SuperChestShowDialog::Hide>(this);
    skeleton->OnMoment.Add<&SuperChestShowDialog::OnMoment>(this);
}

void SuperChestShowDialog::SpawnSuperChest(int id) {
    const SuperChestConfig* chest = ConfigManager::FindRow<SuperChestConfigTable>(id);
    if (!chest) return PopupInGameManager::Instance()->RemovePopupAction();
    _chestId = id;
    _animationName = chest->ChestAnimationName;
    _skills = SkillLook::OfChestSkills();
    Init();
    Drop();
    _arrival = Arrive();
}

void SuperChestShowDialog::Init() {
    canvasGroup->Object().SetActive(true);
    canvasGroup->blocksInput = false;
    chestRoot->SetActive(true);
    for (SceneObject* part :
         {background.Get(), &cardBg->Object(), skillRoot.Get(), showSkillbtn.Get(), _closeButton.Get()})
        part->SetActive(false);
    _tiles->Resize(0);
}

void SuperChestShowDialog::Drop() {
    SceneObject& chest = skeleton->Object();
    const Vector place{Random::Between(spownPositionXMin, spownPositionXMax),
                       Random::Between(spownPositionYMin, spownPositionYMax)};
    Tweens::KillAll(chest);
    chest.position = place + Vector{0, 160};
    chest.scale = {DroppedChestScale, DroppedChestScale, 1};
    Tween::MoveLocal(chest, place, 0.5f).Along(OutBounce).InRealTime();
    VFXObject->position = place;
    VFXObject->SetActive(true);
    _shutImage->sprite = _chestPictures[_animationName].shut;
    _openImage->sprite = _chestPictures[_animationName].open;
    skeleton->Play("idle");
}

Routine SuperChestShowDialog::Arrive() {
    co_await RealSeconds(ChestRestSeconds);
    while (TimeManager::Instance()->IsGamePaused()) co_await NextFrame();  // a menu or a revival comes first
    _holdsBattle = true;
    GameManager::Instance()->OnShowSkillSelectMenu();
    VFXObject->SetActive(false);
    background->SetActive(true);
    canvasGroup->blocksInput = true;
    Tween::Scale(skeleton->Object(), 1, ChestFlightSeconds).Along(OutBack).InRealTime();
    Tween::MoveLocal(skeleton->Object(), {}, ChestFlightSeconds).Along(OutCubic).InRealTime();

    co_await RealSeconds(ChestFlightSeconds);
    Emit(_chestShowSFX);
    ShowOpenAnimation();
}

void SuperChestShowDialog::ShowOpenAnimation() {
    _colorIndex = -1;
    _starIndex = 0;
    if (skeleton->HasState(_animationName)) return skeleton->Play(_animationName);
    Log::Error("The super chest has no animation '", _animationName, "'");
    _closeButton->SetActive(true);
}

void SuperChestShowDialog::OnMoment(std::string moment) {
    if (moment == "start") OnStar();
    else if (moment == "color change") OnColorChange();
    else if (moment == "glowfx") _glowFx->Play();
    else if (moment == "glowfx2") _glowFx2->Play();
    else if (moment == "iteam") ShowCardItem();
}

void SuperChestShowDialog::OnStar() {
    const Signal* sounds[]{_chestOpenBlueSFX, _chestOpenPurpleSFX, _chestOpenGoldSFX};
    const int star = _starIndex++;
    if (star < std::ssize(sounds)) Emit(sounds[star]);
    if (star == 0) RaiseLight();
}

void SuperChestShowDialog::RaiseLight() {
    cardBg->Object().SetActive(true);
    Tweens::KillAll(*cardBg);
    cardBg->colour = White.WithAlpha(1 / 255.f);
    Tween::To<&Image::colour>(*cardBg, White.WithAlpha(110 / 255.f), 2.5f).Along(InOutSine).InRealTime();
}

void SuperChestShowDialog::OnColorChange() {
    ++_colorIndex;
    Tweens::KillAll(*cardBg);
    if (_chestId == FirstChestId || _chestId - FirstChestId == _colorIndex) Emit(_chestOpenSFX);
    if (_colorIndex < std::ssize(_cardBgColours)) cardBg->colour = _cardBgColours[static_cast<size_t>(_colorIndex)];
}

void SuperChestShowDialog::ShowCardItem() {
    _tiles->Resize(_skills.size());
    RebuildLayout(_tiles->Object());
    _tiles->Show<SkillFace>(_skills, [this](SkillFace& tile, const SkillLook& look) {
        tile.Show(look);
        tile.PlayerCardAnimation(skeleton->WorldPosition());
    });
    showSkillbtn->SetActive(true);
    _closeButton->SetActive(true);
}

void SuperChestShowDialog::ShowSkillInfo() {
    chestRoot->SetActive(false);
    showSkillbtn->SetActive(false);
    skillRoot->SetActive(true);
    float delay = 0;
    _rows->Show<SkillFace>(_skills, [&](SkillFace& row, const SkillLook& look) {
        row.Show(look);
        row.PlayerItemAnimation(delay);
        delay += ChestRowInterval;
    });
}

void SuperChestShowDialog::Hide() {
    if (!IsOpen()) return;
    _chestId = 0;
    _arrival.Stop();
    canvasGroup->Object().SetActive(false);
    if (auto* audio = AudioManager::Instance()) audio->Stop(_chestShowSFX);
    if (std::exchange(_holdsBattle, false)) GameManager::Instance()->OnSkillSelect();
    PopupInGameManager::Instance()->RemovePopupAction();
}
