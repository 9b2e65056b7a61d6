#pragma once

// What designers ask about the campaign, for tools/campaign. The tables must be loaded.

std::string CampaignTable();    // stage by stage: waves, enemies, income, experience, power, and who is new
std::string CampaignOutline();  // chapters and stages for a spreadsheet
std::string WaveEarnings();     // wave by wave: how long its enemies take to come, and what they pay
std::string EnemyCensus();      // kind by kind: where it is first met, and how many the campaign sends

// For balancing outside the game.
struct LevelDataJson {
    static std::string ToJson();  // all enemies of all waves
};
struct RewardJsonData {
    static std::string ToJson();  // what all stages pay, and the power that should follow from it
};

// How many with this key have come up to and with that wave. 0 outside the chapters.
int GetEnemyCount(int uniqueId, int chapterIndex, int stageIndex, int waveIndex);

// Reports stages that disagree with the tables, enemies that are missing or can't be hit, and boards that no ball can
// enter.
void SafetyCheck();
