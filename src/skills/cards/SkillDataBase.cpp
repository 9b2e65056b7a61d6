#include "skills/cards/SkillDataBase.h"
#include "base/Random.h"
#include "battle/GameManager.h"
#include "battle/WallManager.h"
#include "battle/WaveManager.h"
#include "battle/board/GridManager.h"
#include "battle/campaign/APSManager.h"
#include "battle/campaign/LevelProgressManager.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "config/MasterConfig.h"
#include "config/tables/UnitTables.h"
#include "render/Camera.h"
#include "skills/SkillChoiceManager.h"
#include "skills/collection/ValueText.h"
#include "skills/views/SkillChoseBox.h"
#include "toolkit/Texts.h"
#include "ui/Canvas.h"
#include "units/MergableItem.h"
#include "units/PlacableItem.h"
#include "units/UnitCommon.h"
#include "units/data/UnitData.h"

constexpr float SkillFlightSpeed = 10;  // units a second
constexpr float SkillImpactSeconds = 3, DamagePlusInterval = 0.1f;

void SkillDataBase::Describe(Description& skill) {
    using Skill = SkillDataBase;
    skill.Fields<&Skill::SkillId, &Skill::UniqueKey, &Skill::RarityType, &Skill::SkillApplyType, &Skill::IsRewardedAd,
                 &Skill::Icon, &Skill::Title, &Skill::NameKey, &Skill::TranslationKey, &Skill::MaxStackCount,
                 &Skill::HighPriority, &Skill::ShowIfNothingElseIsAvailable, &Skill::ShowOnSelectFlyHit,
                 &Skill::FlyParticle, &Skill::FlyHitParticle, &Skill::Chance>();
}

void SkillDataBase::OnActivate(int heroId, float value) {
    if (IsGeneralSkill(heroId)) OnActivate();
    else OnActivateFor(heroId, value);
}

void SkillDataBase::UpdateStack() {
    ++SelectedCount;
    if (CanStack()) ++CurrentStack;
}

void SkillDataBase::ResetStack() { CurrentStack = SelectedCount = 0; }

std::string SkillDataBase::GetName() const { return Translated(NameKey); }

std::string SkillDataBase::GetDescription() const {
    if (!TranslationKey.empty()) return TranslatedWithValues(TranslationKey, GetDescriptionFormatValues());
    Log::Error("TranslationKey is null， please check the skill data：", SkillId);
    return {};
}

bool SkillDataBase::Draws(float percent) { return Random::Value() <= percent / 100; }

bool SkillDataBase::Roll(float extraPercent) const {
    return SkillChoiceManager::IsWeighted() || Draws(Chance + extraPercent);
}

bool SkillDataBase::IsAllowed() const { return !IsRewardedAd || SkillChoiceManager::IsRewardedVideoSkillAllowed(); }

bool SkillDataBase::IsUnderCap() const {
    return SkillChoiceManager::IsWeighted() || SelectedCount < MasterConfig::Instance().MaxShowSameRVSkillPerLevel;
}

float SkillDataBase::WallRatio() {
    const WallManager& wall = *WallManager::Instance();
    return wall.MaxHealth() > 0 ? wall.CurrentHealth() / wall.MaxHealth() : 1;
}

float SkillDataBase::WaveCompletion() { return WaveManager::Instance()->WaveCompletetionPercent(); }
bool SkillDataBase::IsLastWave() { return WaveManager::Instance()->IsLastWave(); }
bool SkillDataBase::HasWonAStage() { return LevelProgressManager::Instance()->IncrementalStageIndex > 0; }
bool SkillDataBase::AreAttemptsUsedUp() { return APSManager::Instance()->RemainingAttemptCount <= 0; }
int SkillDataBase::FailCount() { return APSManager::Instance()->FailCount; }

bool SkillDataBase::IsEnemyPast(float shareOfWay) {
    for (const EnemyEntity& enemy : Living(EnemyManager::Instance()->AliveEnemyList))
        if (!enemy.IsDead && enemy.GetCurrentMovePercentage() >= shareOfWay) return true;
    return false;
}

Tween SkillDataBase::AfterInRun(float gameSeconds, std::function<void()> action) {
    return Tween::Delay(*SkillChoiceManager::Instance(), gameSeconds, std::move(action));
}

void SkillDataBase::ShowOnSelectFlyHitEffect(CellBlock& target, std::function<void(CellBlock&)> onComplete) const {
    const SkillChoseBox* box = SkillChoseBox::Instance();
    const SceneObject* card = box ? box->ResolveFlySourceTransform(*this) : nullptr;
    if (!ShowOnSelectFlyHit || !FlyParticle || !FlyHitParticle || !card || !Camera::Main()) return onComplete(target);

    SkillChoiceManager& run = *SkillChoiceManager::Instance();
    const Vector start = Camera::Main()->ToWorld(Canvas::ScreenPlaceOf(*card));
    const Ref<SceneObject> light = FlyParticle->Make(run.Object(), &start);
    const auto arrive = [light, impact = FlyHitParticle, piece = Ref(target), onComplete] {
        const Vector place = light->WorldPosition();
        DestroyAfter(impact->Make(*light->Parent(), &place), SkillImpactSeconds);
        Destroy(*light);
        if (piece) onComplete(*piece);
    };
    Tween::MoveAtSpeed(*light, target.WorldPosition(), SkillFlightSpeed).InRealTime().Then(&run, arrive);
}

// In a run that is being carried on, nothing of it is news.
static void ShowDamagePlus(std::optional<int> heroId) {
    if (!GameManager::Instance()->isAllInitializeComplete) return;
    float delay = 0;
    const auto units = GridManager::Instance()->Pieces(BlockType::Unit);
    for (const PlacableItem& piece : Living(units)) {
        const UnitCommon* unit = piece.Get<UnitCommon>();
        if (!unit || (heroId && unit->UnitData->ConfigId != heroId)) continue;
        Tween::Delay(*unit->MergableItem, delay, [item = unit->MergableItem] { item->PlayDamageUpVFX(); });
        delay += DamagePlusInterval;
    }
}

void SkillVfxHelper::ShowDamagePlusOnUnits(int heroId) { ShowDamagePlus(heroId); }
void SkillVfxHelper::ShowDamagePlusOnAllTowers() { ShowDamagePlus({}); }
