#include "units/BounceShape.h"
#include "battle/CoinManager.h"
#include "battle/GameManager.h"
#include "battle/board/Cell.h"
#include "config/MasterConfig.h"
#include "render/Renderer.h"
#include "ui/Graphic.h"
#include "units/MergableItem.h"
#include "units/PlacableItem.h"
#include "units/data/TierData.h"

void BounceShape::Describe(Description& shape) {
    shape.Fields<&BounceShape::_placableItem, &BounceShape::_mergableItem, &BounceShape::_tierData,
                 &BounceShape::_visualSprite, &BounceShape::_fillSprite, &BounceShape::_levelText>();
    shape.Operations<&BounceShape::OnLevelChange>();
}

void BounceShape::OnWake() {
    _placableItem->OnPlaceEvent.Add<&BounceShape::OnPlaceOnCell>(this);
    GameManager::OnWaveStartEvent.Add<&BounceShape::OnWaveStart>(this);
    GameManager::OnWaveEndEvent.Add<&BounceShape::OnWaveEnd>(this);
    _currentRequiredFillToGetCoin = MasterConfig::Instance().BouncerStartingFillCount;
}
void BounceShape::OnStart() {
    ShowFill(1);
    SetVisual(_mergableItem->Level());
}

void BounceShape::OnPlaceOnCell(Cell& cell) {
    if (_myCell) _myCell->OnPassthroughEvent.Remove<&BounceShape::OnPassthrough>(this);
    _myCell = cell;
    cell.OnPassthroughEvent.Add<&BounceShape::OnPassthrough>(this);
}

void BounceShape::OnPassthrough() {
    const bool isBattle = GameManager::Instance();  // on the idle board it only counts
    if (isBattle && !GameManager::IsInState(GameState::Gameplay)) return;
    if (++_currentBounceCount >= _currentRequiredFillToGetCoin) {
        _currentBounceCount = 0;
        if (_currentRequiredFillToGetCoin < MasterConfig::Instance().BouncerMaxFillCount)
            ++_currentRequiredFillToGetCoin;
        if (isBattle)
            CoinManager::Instance()->FlyCoin(&_levelText->Object(), static_cast<float>(_currentLevel), _currentLevel, 5,
                                             1);
    }
    ShowFill(static_cast<float>(_currentBounceCount) / static_cast<float>(_currentRequiredFillToGetCoin));
}

void BounceShape::Restart(float shownFill) {
    _currentBounceCount = 0;
    ShowFill(shownFill);
}
void BounceShape::ShowFill(float share) {
    Tweens::CompleteAll(*_fillSprite);
    Tween::To<&SpriteRenderer::fill>(*_fillSprite, share, 0.2f);
}

void BounceShape::OnLevelChange(int level) {
    _currentLevel = level;
    SetVisual(level);
}
void BounceShape::SetVisual(int level) {
    if (_tierData->TierColors.size() < static_cast<size_t>(level)) return;
    _levelText->text = Text(level);
    _visualSprite->colour = _tierData->ColourOf(level);
}
