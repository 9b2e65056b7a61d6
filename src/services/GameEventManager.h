#pragma once

class UnitData;
enum class ResourceType;

// The words in which analytics learns what the player does. How waves begin and end is told by the battle's RunReport.
struct GameEventManager {
    static void OnSelectRVSkill(std::string skillTitle);  // a card that cost an ad
    static void OnSpeedStateChange(bool active);
    static void OnSpeedPanelShow();
    static void OnBuyNewBall(int ballCount, ResourceType resourceType);
    static void OnUnitPlaceWithGem(const UnitData& unitData);
    static void OnUnitUpgrade(const UnitData& unitData, int unitLevel);
    static void OnDailyTaskStart(const std::string& taskID);
    static void OnDailyTaskComplete(const std::string& taskID, const std::string& reward);
    static void FundCollect(int chapter, const std::string& type);
    static void FundMenuShow();
    static void InGameGemShopTrigger();
    static void OnBaseHPUpgrade(int upgradeLevel);
    static void OnReroll(int waveIndex, int rerollCount);
    static void OnMergePlacableItem(int level);
    static void OnUseCommanderFreeTrial();
    static std::string NameOf(std::string title);  // "Big Hello" is "big_hello"

    // Events.
    static constexpr const char* _baseHPUpgrade = "base_hp_upgrade";
    static constexpr const char* _reroll = "reroll";
    static constexpr const char* _buyNewBall = "buy_new_ball";
    static constexpr const char* _merge = "merge";
    static constexpr const char* _rvSkillSelect = "rv_skill_select";
    static constexpr const char* _place_item_with_gem = "place_item_with_gem";
    static constexpr const char* _speed_up_state = "speed_up_state";
    static constexpr const char* _speed_up_panel_show = "speed_up_panel_show";
    static constexpr const char* _resume_game = "resume_game";
    static constexpr const char* _fund = "fund";
    static constexpr const char* _commanderFreeTrial = "_commanderFreeTrial";
    static constexpr const char* _ingameGemShopTrigger = "ingame_gem_shop_trigger";

    // What ads are offered for.
    static constexpr const char* _skill_claim_all = "skill_claim_all";
    static constexpr const char* _skill_refresh_all = "skill_refresh_all";
    static constexpr const char* _skill_select = "skill_choice";
    static constexpr const char* _lock_with_rv = "lock_with_rv";
    static constexpr const char* _shop_ad = "shop_ad_";
    static constexpr const char* _shop_supplies_chest = "shop_ads_supplies_chest_box";
    static constexpr const char* _win_reward_multiply = "win_reward_multiply";
    static constexpr const char* _revive = "revive";
    static constexpr const char* _place_item_with_rv = "place_item_with_rv";
    static constexpr const char* _extra_ball_with_rx = "extra_ball_with_rv";
    static constexpr const char* _shop_daily_offer_refresh = "shop_daily_offer_refresh";
    static constexpr const char* _speed_up_with_rv = "speed_up_with_rv";
    static constexpr const char* _mission_with_rv = "mission_with_rv";
    static constexpr const char* _daily_login_reward_with_rv = "daily_login_reward_with_rv";
};
