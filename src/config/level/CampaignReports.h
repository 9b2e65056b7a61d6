#pragma once
#include <string>

// What designers ask about the campaign, for tools/campaign. The tables must be loaded.

std::string CampaignTable();    // stage by stage: waves, enemies, income, experience, power, and who is new
std::string CampaignOutline();  // chapters and stages for a spreadsheet
std::string WavesAsJson();      // all enemies of all waves
std::string StagesAsJson();     // what all stages pay, and the power that should follow from it

void CheckCampaign();  // reports stages that disagree with the tables, and boards that no ball can enter
