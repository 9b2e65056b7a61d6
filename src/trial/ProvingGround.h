#pragma once

class Ball;
class EnemyEntity;
class UnitBase;

// A battle of the shipped game in which towers are tried out, for tests, the bench and whoever balances them. Its board
// is empty, no enemy comes by itself, no card is offered, the wall holds, and a wave lasts until it is ended. The
// tables must be loaded.
class ProvingGround : public World {
public:
    static constexpr int Rows = 6, Columns = 7;  // within the ring, each counted from 1
    static constexpr float FrameSeconds = 0.02f;

    explicit ProvingGround(int unitLevel = 1, uint64_t seed = 1);  // of all kinds; it comes back in its first wave
    ~ProvingGround();

    // "Turret". It has no tails, so only Charge fills it. One that is given no cell is bought, but stands nowhere.
    static UnitBase& Buy(std::string_view kind);
    static UnitBase& Buy(std::string_view kind, int row, int column);
    std::vector<Ref<UnitBase>> BuyAllKinds();
    static void Merge(UnitBase& tower);  // with another one of its level
    static void Sell(UnitBase& tower);
    void Charge(UnitBase& tower, int passes = 1);  // of a ball that counts once
    void Fill(UnitBase& tower);

    EnemyEntity& Send(Vector place, float health, std::string_view kind = "Melee");  // it walks from there
    EnemyEntity& Put(Vector place, float health, std::string_view kind = "Melee");   // it stays there
    void Play(float seconds) { Run(seconds, FrameSeconds); }
    void EndWave();  // its enemies fall, and the shop opens
    void StartWave();

private:
    void DrawBoard();
    void WaitForShop();

    std::string _layout;
    Ref<Ball> _ball;
};
