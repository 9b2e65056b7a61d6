#pragma once
#include "app/Folders.h"
#include "app/Game.h"
#include "battle/GameManager.h"
#include "battle/board/Ball.h"
#include "battle/board/Cell.h"
#include "battle/board/CellBlock.h"
#include "battle/board/GridData.h"
#include "battle/board/GridManager.h"
#include "render/Camera.h"
#include "render/Renderer.h"
#include "save/documents/CloudDataManager.h"
#include "units/PlacableItem.h"

// Knows the phase and does nothing else.
class QuietCoordinator : public GameManager {
    void OnStart() override {}
};

// A board that is drawn in the test, with the shipped templates but balls of known speed: "E" is the entry pipe, "/" a
// bouncer open to the right and up, "T" a piece that throws balls back, "#" a rock, "*" one with a piece in it, "~"
// sand, "1" and "5" give balls that much power.
struct TestBoard : World {
    explicit TestBoard(const std::vector<std::string>& rows) {
        RegisterGame();
        OpenContent();
        CloudDataManager::StartUnsaved();
        Content::Put(
            "battle/BallConfig.json",
            R"({"BallConfig": {"DefaultSpeed": 2, "MaxSpeed": 10, "BounceSpeedMultiplierList": [1, 1.5, 2], "BounceFillValueList": [1, 2, 3]}})");
        Content::Put(
            "Thrower.json",
            R"({"layer": "Placable", "Collider": {}, "PlacableItem": {"blockType": "Unit", "BounceDirection": ["Up", "Right", "Down", "Left"], "CanBeDragged": true, "CanBePlaced": true}})");
        Content::Put(
            "Power1.json",
            R"({"CellBlock": {"MergableItem": "@"}, "MergableItem": {"Level": 1, "CanIncreaseBallPower": true}})");
        Content::Put("Power5.json", R"({"template": "Power1", "MergableItem": {"Level": 5}})");
        Content::Put("Rock3.json", R"({"template": "battle/Rock", "BreakableBlock": {"requiredHitToBreak": 3}})");
        for (const std::string name : {"Thrower", "Power1", "Power5", "Rock3"})
            Content::Put(name + "Design.json",
                         Text(R"({"CellDesignData": {"ItemInfo": {"Type": "Other", "CellBlock": ")", name,
                              R"("}, "IsMovable": )", name == "Thrower", "}}"));
        Content::Put(
            "FullRockDesign.json",
            R"({"IceBlockCellDesignData": {"ItemInfo": {"Type": "Other", "CellBlock": "Rock3"}, "FrozenItemInfo": {"Type": "Unit", "CellBlock": "Thrower"}}})");
        std::string picture;
        for (const std::string& row : rows) picture += Text(picture.empty() ? "\"" : ", \"", row, "\"");
        Content::Put(
            "Drawn.json",
            Text(
                R"({"GridData": {"Pieces": {"E": "layouts/pieces/EntryPipe", "/": "layouts/pieces/BouncerRightUp", "T": "ThrowerDesign", "#": "Rock3Design",
            "*": "FullRockDesign", "~": "layouts/pieces/Sand", "1": "Power1Design", "5": "Power5Design"}, "Picture": [)",
                picture, "]}}"));

        Root().AddChild("camera").Add<Camera>();
        coordinator = Root().AddChild("coordinator").Add<QuietCoordinator>();
        board = Content::Get<TemplateFile>("battle/Board")->Make(Root()).Get<GridManager>();
        board->Init(*Content::Get<GridData>("Drawn"), GameType::Main);
        board->GenerateInitialGrid();
    }

    Cell& At(int row, int column) const { return *board->Grid[static_cast<size_t>(row)][static_cast<size_t>(column)]; }
    void StartWave() {
        coordinator->SetGameState(GameState::Gameplay);
        GameManager::OnWaveStartEvent.Raise(0);
    }
    void EndWave() {
        coordinator->SetGameState(GameState::WaveEnd);
        GameManager::OnWaveEndEvent.Raise(0);
    }

    Ref<GameManager> coordinator;
    Ref<GridManager> board;
};

// Notes what balls do.
class Witness : public Component {
public:
    void Watch(const GridManager& board) {
        for (Cell& cell : Living(board.AllCells)) cell.OnPassthroughEvent.Add<&Witness::OnPass>(this);
    }

    std::string road;           // row and column of each cell that a ball comes to
    std::vector<float> speeds;  // of the hop into it

private:
    void OnPass(Ball& ball) {
        road += Text(road.empty() ? "" : " ", ball.CurrentCell->Row, ball.CurrentCell->Column);
        speeds.push_back(ball.CurrentSpeed());
    }
};
