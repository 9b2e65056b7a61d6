#include "toolkit/studio/StudioHelper.h"
#include "base/Description.h"

void StartedWave::Describe(Description& wave) {
    wave.FieldNamed<&StartedWave::level>("macro_level");
    wave.Fields<&StartedWave::stage, &StartedWave::wave>();
    wave.FieldNamed<&StartedWave::attemptCount>("attempt_count");
    wave.FieldNamed<&StartedWave::isLastWave>("is_last_wave");
}

void FinishedWave::Describe(Description& wave) {
    wave.FieldNamed<&FinishedWave::level>("macro_level");
    wave.Fields<&FinishedWave::stage, &FinishedWave::wave>();
    wave.FieldNamed<&FinishedWave::isLastWave>("is_last_wave");
    wave.FieldNamed<&FinishedWave::rerollCount>("nb_refresh");
    wave.FieldNamed<&FinishedWave::damagePerSecond>("dmg_level");
    wave.FieldNamed<&FinishedWave::attemptCount>("attempt_count");
    wave.FieldNamed<&FinishedWave::inGameCoinAmount>("in_game_currency_unit");
    wave.FieldNamed<&FinishedWave::inGameCoinSpend>("in_game_currency_used");
    wave.FieldNamed<&FinishedWave::commanderUseCount>("nb_click");
    wave.FieldNamed<&FinishedWave::gameSkillInfo>("game_skill");
    wave.FieldNamed<&FinishedWave::superChestInfo>("super_chest");
}

template <class Value>
static void Put(Node& record, std::string name, const Value& value) {
    record.kind = Node::Kind::Record;
    WriteValue(value, record.Add(std::move(name)), {});
}

// {"unlocked_towers": 9, "key_a": {"id": "turret", "level": "3"}, "key_b": ...}
static std::string LoadoutOf(const FinishedWave& wave) {
    Node loadout;
    Put(loadout, "unlocked_towers", wave.unlockedTowerCount);
    for (char letter = 'a'; const auto& [name, level] : wave.towers) {
        Node& tower = loadout.Add(Text("key_", letter++));
        Put(tower, "id", name);
        Put(tower, "level", Text(level));
    }
    return ToJson(loadout);
}

static std::string CommanderOf(const FinishedWave& wave) {
    Node commander;
    Put(commander, "name", wave.commanderName);
    Put(commander, "level", wave.commanderLevel);
    return ToJson(commander);
}

void StudioHelper::OnGameStarted(const StartedWave& wave) {
    LevelProgression(LevelProgressionType::GameStart, {.level = Text(wave.level), .eventProperties = ToNode(wave)});
}

void StudioHelper::OnGameFinished(const FinishedWave& wave) {
    Node properties = ToNode(wave);
    Put(properties, "loadout", LoadoutOf(wave));
    Put(properties, "commander", CommanderOf(wave));
    LevelProgression(LevelProgressionType::GameFinished,
                     {.level = Text(wave.level), .isComplete = wave.isWin, .eventProperties = std::move(properties)});
}

static Node DataRecord(const std::string& data) {
    Node record;
    Put(record, "data", LowerCase(data));
    return record;
}
void StudioHelper::DesignEvent(const std::string& eventName, const std::string& data) {
    LogEvent(LowerCase(eventName), DataRecord(data));
}
void StudioHelper::AuxLogEvent(const std::string& eventName, const std::string& data) {
    AuxLogEvent(LowerCase(eventName), DataRecord(data));
}

void StudioHelper::ShowAds(AdType adType, const Callback<bool>& onComplete, const std::string& adsPlacement) {
    if (ShouldSkipRV) return onComplete(true);
    if (!OnRequestAd.Count()) return onComplete(false);
    OnRequestAd.Raise(adType, adsPlacement, [=](bool isSuccess) {
        if (isSuccess) AdsEventLog(adType, LowerCase(adsPlacement));
        onComplete(isSuccess);
    });
}

void StudioHelper::AdsEventLog(AdType adType, const std::string& adsPlacement) {
    if (adType == AdType::INTERSTITIAL || adType == AdType::BANNER) return;
    Node data;
    Put(data, "placement", adsPlacement);
    Put(data, "ad_type", adType);
    LogEvent("ad_rv_show_complete", data);
    DesignEvent("reward_received:" + adsPlacement, "");
}

std::string StudioHelper::GetTranslation(std::string_view key) {
    std::string text;
    RequestLocalizationText.Raise(key, text);
    return text;
}

std::vector<std::string> StudioHelper::GetTranslationKeys() {
    std::vector<std::string> keys;
    RequestTranslationKeys.Raise(keys);
    return keys;
}
