#pragma once
#include "battle/TestBoard.h"
#include "battle/campaign/LevelProgressManager.h"
#include "config/ConfigManager.h"
#include "config/tables/UnitTables.h"
#include "skills/SkillChoiceManager.h"
#include "toolkit/KTimer.h"
#include "toolkit/UniqueKey.h"
#include "units/MergableItem.h"
#include "units/UnitBase.h"
#include "units/UnitCommon.h"
#include "units/UnitTail.h"

// Counts how often it was asked to fire, and does so while it may.
class PatientUnit : public UnitBase {
public:
    int asked = 0;
    bool fires = true;

private:
    void OnReadyFill() override {
        ++asked;
        if (fires) OnActivate(nullptr);
    }
};

// A running wave over an empty board. All units take 3 balls and do 10 damage, whatever the shipped table says.
// "PatientUnit" is of kind 1, whose shots may echo; "ShyUnit" is the same, but takes no help from neighbours.
struct Battlefield : TestBoard {
    Battlefield() : TestBoard({"..E..", ".....", ".....", ".....", "....."}) {
        Content::Register<PatientUnit>();
        Content::Put("ShyData.json",
                     R"({"UnitData": {"ConfigId": 99, "statInfos": [{"statData": "roster/stats/Strength"}]}})");
        Content::Put("PatientUnit.json",
                     R"({"template": "units/Unit",
            "UnitCommon": {"UnitData": "units/data/Turret"}, "PatientUnit": {"UnitCommon": "@"}})");
        Content::Put("ShyUnit.json", R"({"template": "PatientUnit", "UnitCommon": {"UnitData": "ShyData"}})");
        ConfigManager::LoadAll();
        std::string heroes;
        for (const int id : {1, 2, 3, 4, 5, 7, 9, 23, 24, 99})
            heroes += Text(id, ",,0,1,0,-1,1,1,False,", id == 1 ? "True" : "False", ",False,",
                           id == 99 ? "False" : "True", ",True,20,3,10,,1,", id, "\n");
        ConfigManager::GetConfig<HeroConfigTable>()->ParseConfigure(heroes);

        SceneObject& services = Root().AddChild("services");
        skills = Content::Get<TemplateFile>("skills/Skills")->Make(Root()).Get<SkillChoiceManager>();
        services.Add<LevelProgressManager>();
        Content::Get<TemplateFile>("combat/Handlers")->Make(Root());
        ball = Root().AddChild("ball").Add<Ball>();
        StartWave();
        Run(0.5f);
    }

    // As if the player had bought it.
    template <class T = PatientUnit> T& Place(std::string_view name, int row, int column,
                                              std::initializer_list<Direction> tails = {}) {
        T& unit = *Content::Get<TemplateFile>(name)->Make(Root()).template Get<T>();
        unit.InitializePriceAndDamage(false);
        for (const Direction tail : tails) unit.AddTailInDirection(tail);
        PlacableItem& piece = *unit.UnitCommon->PlacableItem;
        piece.OnPurchase();
        At(row, column).AddPlacalbeItem(piece);
        piece.OnPlaceOnCell(At(row, column));
        Run(0.3f);  // until the board has looked at its tails
        return unit;
    }
    void Charge(UnitBase& unit, int balls) const {
        for (int i = 0; i < balls; ++i) unit.OnPassthrough(*ball);
    }

    Ref<SkillChoiceManager> skills;
    Ref<Ball> ball;  // of power 0: it counts once
};
