#pragma once
#include "battle/board/CellBlock.h"
#include "battle/run/KeptInRun.h"

// A rock in the way. While a wave runs, every ball that leaves its cell cracks it; broken, it pays and makes room,
// perhaps for a piece that was inside.
class BreakableBlock : public CellBlock, public KeptInRun {
public:
    static void Describe(Description& rock);
    void Keep(RunRecord& run) override;

    void OnBounceBall(class Ball& ball) override;
    void OnBreak();
    void Enclose(CellBlock& piece);
    void ChangeCoinVisualState(bool state);

    Ref<CellBlock> InsideCellBlock;

private:
    void OnStart() override;
    void ShowCracks();
    void Free(CellBlock& piece, class Cell& cell);

    Ref<class SpriteRenderer> _spriteRenderer;
    std::vector<Ref<class Sprite>> _rockSprites;  // from whole to broken
    int _requiredHitToBreak = 3, _currentHit = 0;
    int _coinReward = 0;
    Ref<SceneObject> _coinVisualHolder;
    Ref<class ParticleEffect> _breakVFX;
};
