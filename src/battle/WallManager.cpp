#include "battle/WallManager.h"
#include "base/Random.h"
#include "battle/GameManager.h"
#include "battle/campaign/BaseHPDataManager.h"
#include "combat/enemies/EnemyEntity.h"
#include "combat/enemies/EnemyManager.h"
#include "combat/feedback/PopText.h"
#include "platform/Device.h"
#include "render/Camera.h"
#include "roster/ArtifactManager.h"
#include "save/backend/NakamaManager.h"
#include "save/documents/CloudPlayerLevelData.h"
#include "skills/RunValues.h"
#include "toolkit/Chance.h"
#include "toolkit/Texts.h"
#include "toolkit/VNTExtension.h"
#include "toolkit/rewards/FlyingImage.h"
#include "ui/Widgets.h"

constexpr float HeartFlightSeconds = 0.5f, WallShakeSeconds = 0.16f;
constexpr Colour Red = Colour::Hex(0xFF0000);
constexpr Colour PaleRed = Colour::Hex(0xFFA8A0);  // can be read on a red bar

void WallManager::Describe(Description& manager) {
    manager.Fields<&WallManager::_healthText, &WallManager::_hpSlider, &WallManager::_heartIconTransform,
                   &WallManager::flyingHeartPool, &WallManager::baseIcon, &WallManager::_hitSFX,
                   &WallManager::_lifeStealAudioSignal, &WallManager::shieldVFX, &WallManager::addHPVFX,
                   &WallManager::shineTween, &WallManager::_wallSprite>();
}

void WallManager::OnStart() {
    _maxHP = GetPlayerLevelWallHpBonus() +
             static_cast<float>(ArtifactManager::Instance().GetArtifactValue(Artifacts::WallHealth)) +
             static_cast<float>(BaseHPDataManager::Instance()->CurrentHP);
    SetCurrentHealthByForce(_maxHP);
    GameManager::OnWaveStartEvent.Add<&WallManager::OnWaveStart>(this);
    GameManager::OnWaveEndEvent.Add<&WallManager::OnWaveEnd>(this);
    EnemyManager::GotHit.Add<&WallManager::OnEnemyGotHit>(this);
}

float WallManager::GetPlayerLevelWallHpBonus() const {
    return NakamaManager::GetData<CloudPlayerLevelData>().GetAttributeBonus(PlayerLevelAttributeType::WallHp);
}

bool WallManager::Misses() const {
    return IsShieldActive() || RunValues::Current().MissChancePercent >= 100 * Random::Value();
}

void WallManager::OnTakeDamage(float damage, Vector hitPoint, bool isForced) {
    if (_currentHP <= 0 || GameManager::IsInState(GameState::Shop) || GameManager::IsInState(GameState::GameEnd))
        return;
    if (!isForced && Misses())
        return PopTextManager::ShowText(Translated("Gameplay.Missed"), OutBack, InQuad, hitPoint, {0, 1, 0.5f, 1}, 45,
                                        0.5f);

    _currentHP = std::clamp(_currentHP - damage, 0.f, _maxHP);
    UpdateHealthUI();
    ShowHit();
    if (_currentHP <= 0) GameManager::Instance()->OnWallHPReachZero();
    OnTakeDamageEvent.Raise(damage);
}

void WallManager::ShowHit() {
    Tweens::CompleteAll(*_healthText);
    Tweens::CompleteAll(_healthText->Object());
    const Colour usual = _healthText->colour;
    _healthText->colour = PaleRed;
    Tween::To<&Label::colour>(*_healthText, usual, 1);
    Tween::PunchScale(_healthText->Object(), {0.1f, 0.1f}, 0.3f, 3);
    WallHitEffect();
    CameraShake::Push({0, -0.02f}, WallShakeSeconds);  // barely: a crowd strikes many times a second
    Emit(_hitSFX);
    Device::Tap(true);
}

void WallManager::WallHitEffect() {
    Tweens::CompleteAll(*_wallSprite);
    _wallSprite->flash = Red.WithAlpha(0.6f);
    Tween::To<&SpriteRenderer::flash>(*_wallSprite, Colour{1, 0, 0, 0}, 0.15f);
    Tweens::CompleteAll(_wallSprite->Object());
    Tween::PunchPosition(_wallSprite->Object(), {0, -0.07f}, WallShakeSeconds, 20);
}

void WallManager::UpdateHealthUI() {
    _healthText->text = Text(VNTExtension::ToStringShort(_currentHP), " / ", VNTExtension::ToStringShort(_maxHP));
    _hpSlider->Set(_currentHP / _maxHP, 0.3f);
}

void WallManager::AddHealth(float amount) {
    if (amount > 0 && _currentHP < _maxHP) addHPVFX->Play();
    SetCurrentHealthByForce(std::clamp(_currentHP + amount, 0.f, _maxHP));
}

void WallManager::SetMaxHP(float hp) {
    _maxHP = hp;
    SetCurrentHealthByForce(std::min(_currentHP, hp));
}

void WallManager::SetCurrentHealthByForce(float health) {
    _currentHP = health;
    UpdateHealthUI();
}

void WallManager::ActivateShield(float duration) {
    if (IsShieldActive()) return;
    shineTween->Play();
    _shieldTween = After(duration, [this] { shieldVFX->Stop(); });
    PauseShield(GameManager::IsBetweenWaves());
}

void WallManager::PauseShield(bool isPaused) {
    if (!IsShieldActive()) return;
    _shieldTween.SetPaused(isPaused);
    isPaused ? shieldVFX->Stop() : shieldVFX->Play();
}

void WallManager::OnEnemyGotHit(EnemyEntity& enemy) {
    if (!Chance::IsSuccess(RunValues::Current().LifeStealChancePercent)) return;
    if (auto* heart = flyingHeartPool->GetPoolObject<FlyingImage>(&flyingHeartPool->Object()))
        heart->SetFlyDuration(HeartFlightSeconds)
            .Fly(baseIcon->sprite, Canvas::ScreenPlaceOf(enemy.Object()), Canvas::ScreenPlaceOf(baseIcon->Object()));
    PopTextManager::ShowText(Translated("Gameplay.LifeSteal"), OutBack, InQuad, enemy.WorldPosition() + Vector{0, 0.4f},
                             Colour::Hex(0x8BE86B), 45, 0.5f);
    AfterReal(HeartFlightSeconds, [this] {
        if (_currentHP <= 0) return;
        Emit(_lifeStealAudioSignal);
        AddHealth(1);
    });
}
