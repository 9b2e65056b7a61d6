#include "units/towers/LobbedBullet.h"

void LobbedBullet::Describe(Description& bullet) {
    BulletBase::Describe(bullet);
    bullet.Required<&LobbedBullet::_visual, &LobbedBullet::_scaleCurve, &LobbedBullet::_hitEffects>();
    bullet.Fields<&LobbedBullet::jumpDuration, &LobbedBullet::jumpPower, &LobbedBullet::_spin,
                  &LobbedBullet::_trailEffect>();
}

void LobbedBullet::Lob(Vector targetPoint, float size) {
    TargetPoint = targetPoint;
    SetSize(size);
    _visual->SetActive(true);
    _visual->position = {};
    ShowTrail();
    if (_trailEffect) _trailEffect->Restart();
    jumpTween.Kill();
    jumpTween = Tween::Jump(Object(), targetPoint, jumpPower, 1, jumpDuration);
    jumpTween.OnStep(this, [this, size](float progress) { Fly(size, progress); }).Then(this, [this] { OnLand(); });
}

void LobbedBullet::Fly(float size, float progress) {
    _visual->rotation = Rotation::AboutZ(_spin * jumpDuration * (progress - 1));  // it lands upright
    SetSize(size * _scaleCurve.At(progress));
}

void LobbedBullet::Vanish() {
    _visual->SetActive(false);
    HideTrail();
    if (_trailEffect) _trailEffect->Stop();
    for (ParticleEffect& effect : Living(_hitEffects)) effect.Play();
}
