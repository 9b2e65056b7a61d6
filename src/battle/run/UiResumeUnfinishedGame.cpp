#include "battle/run/UiResumeUnfinishedGame.h"
#include "battle/GameManager.h"
#include "battle/run/GameplayBattleProgressSaver.h"
#include "services/GameEventManager.h"
#include "toolkit/Texts.h"
#include "toolkit/studio/StudioHelper.h"
#include "ui/Widgets.h"

void UiResumeUnfinishedGame::Describe(Description& prompt) {
    prompt.startOrder = 100;  // when all who listen have started
    prompt.Required<&UiResumeUnfinishedGame::_popup, &UiResumeUnfinishedGame::_waveText>();
    prompt.Operations<&UiResumeUnfinishedGame::OnClickYes, &UiResumeUnfinishedGame::OnClickNo>();
}

void UiResumeUnfinishedGame::OnStart() {
    const GameplayBattleProgressSaver& saver = *GameManager::Instance()->GameplayBattleProgressSaver;
    if (!saver.IsPreviousSavedGameAvailable()) return ResumeChoiceMade.Raise(false);
    _waveText->text = Translated("Resume.Text", {std::max(saver.GetCurrentWaveIndex(), 0) + 1LL});
    _popup->Show();
}

void UiResumeUnfinishedGame::OnClickYes() {
    _popup->Hide();
    ResumeChoiceMade.Raise(true);
    StudioHelper::DesignEvent(GameEventManager::_resume_game, "");
}

void UiResumeUnfinishedGame::OnClickNo() {
    _popup->Hide();
    ResumeChoiceMade.Raise(false);
}
