#include "battle/run/GameplayBattleProgressSaver.h"
#include "battle/run/RunPayout.h"
#include "battle/run/RunRecords.h"
#include "battle/run/TotalDamageCalculator.h"
#include "battle/run/UIGameEnd.h"
#include "battle/run/UIGameEndAnimationEvent.h"
#include "battle/run/UITowerDamageCard.h"
#include "battle/run/UiResumeUnfinishedGame.h"

void RegisterRun() {
    Content::Register<GameplayBattleProgressSaver>();
    Content::Register<RunPayout>();
    Content::Register<RunRecords>();
    Content::Register<TotalDamageCalculator>();
    Content::Register<UIGameEnd>();
    Content::Register<UIGameEndAnimationEvent>();
    Content::Register<UITowerDamageCard>();
    Content::Register<UiResumeUnfinishedGame>();
}
