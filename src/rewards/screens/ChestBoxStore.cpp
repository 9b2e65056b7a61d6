#include "rewards/screens/ChestBoxStore.h"
#include "animation/Animator.h"
#include "render/Sprite.h"
#include "ui/Graphic.h"

void ChestBoxStore::Look::Describe(Description& look) { look.Fields<&Look::shut, &Look::open, &Look::light>(); }

void ChestBoxStore::Describe(Description& figure) {
    figure.Required<&ChestBoxStore::anim, &ChestBoxStore::_shut, &ChestBoxStore::_open, &ChestBoxStore::_light>();
    figure.Fields<&ChestBoxStore::_looks, &ChestBoxStore::_openVFX, &ChestBoxStore::chestOpenAudio,
                  &ChestBoxStore::popAudio>();
    figure.Operations<&ChestBoxStore::OnChestOpen>();
}

void ChestBoxStore::Wear(Sprite* shut, Sprite* open) {
    _shut->sprite = shut;
    _open->sprite = open;
}

void ChestBoxStore::Wear(int look) {
    if (_looks.empty()) return;
    const Look& worn = _looks[static_cast<size_t>(std::clamp(look, 1, static_cast<int>(_looks.size())) - 1)];
    Wear(worn.shut, worn.open);
    Tint(worn.light);
}

void ChestBoxStore::Tint(Colour light) { _light->colour = light; }

void ChestBoxStore::Play(std::string_view state, std::string_view otherwise) {
    anim->Play(anim->HasState(state) ? state : otherwise);
    anim->Evaluate();
}

void ChestBoxStore::OpenChest(bool isFirst, Callback<> openCallback) {
    OnChestOpenAction = std::move(openCallback);
    Emit(popAudio);
    Emit(chestOpenAudio);
    Play(isFirst ? "idle2" : "openRepeat");
}

void ChestBoxStore::Sparkle() {
    for (ParticleEffect* effect : _openVFX) effect->Restart();
}

void ChestBoxStore::OnChestOpen() {
    Sparkle();
    std::exchange(OnChestOpenAction, {})();
}
