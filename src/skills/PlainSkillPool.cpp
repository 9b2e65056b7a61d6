#include "skills/PlainSkillPool.h"
#include "config/ConfigManager.h"
#include "config/tables/UnitTables.h"
#include "skills/SkillRecords.h"
#include "toolkit/VNTExtension.h"
#include "units/data/UnitData.h"

namespace {

std::optional<SkillAddType> AddTypeOf(const SkillDataBase& skill) {
    const SkillConfig* row = ConfigManager::FindRow<SkillConfigTable>(skill.SkillId);
    return row ? std::optional(static_cast<SkillAddType>(row->SkillAddType)) : std::nullopt;
}

bool CheckAddInRandomPool(const SkillDataBase& skill) { return AddTypeOf(skill) == SkillAddType::Default; }

SkillList Those(const SkillList& skills, const std::function<bool(SkillDataBase&)>& fits) {
    SkillList chosen;
    for (SkillDataBase& skill : Living(skills))
        if (fits(skill)) chosen.emplace_back(skill);
    return chosen;
}

bool Holds(const SkillList& skills, const SkillDataBase& skill) {
    return std::ranges::count(skills, &skill, &Ref<SkillDataBase>::Get) > 0;
}

void RemoveOne(SkillList& skills, const SkillDataBase* skill) {
    const auto found = std::ranges::find(skills, skill, &Ref<SkillDataBase>::Get);
    if (found != skills.end()) skills.erase(found);
}

SkillDataBase& TakeRandom(SkillList& skills) {
    SkillDataBase& skill = *VNTExtension::GetRandom(skills);
    RemoveOne(skills, &skill);
    return skill;
}

void PickRandomUniqueSkills(SkillList source, SkillList& target, size_t targetCount) {
    while (target.size() < targetCount && !source.empty())
        if (SkillDataBase& skill = TakeRandom(source); !Holds(target, skill)) target.emplace_back(skill);
}

// An offer holds at most one skill that costs an ad.
SkillDataBase* DrawBeside(const SkillList& options, const SkillList& source) {
    const bool holdsAd = std::ranges::any_of(options, [](const SkillDataBase* skill) { return skill->IsRewardedAd; });
    return VNTExtension::GetRandom(
        Those(source, [&](SkillDataBase& skill) { return !holdsAd || !skill.IsRewardedAd; }));
}

}

void PlainSkillPool::Build(const SkillList& allSkills) {
    _allSkills = allSkills;
    AvailableSkillForThisRun = Those(_allSkills, [](SkillDataBase& skill) {
        const auto type = AddTypeOf(skill);
        return type == SkillAddType::Default || type == SkillAddType::UnitBasic ||
               (type == SkillAddType::Boss && IsBossLevel());
    });

    SkillList stackable = Those(AvailableSkillForThisRun, &SkillDataBase::IsStackable);
    for (size_t leftOut = 0; leftOut < LeftOutCount && !stackable.empty(); ++leftOut)
        RemoveOne(AvailableSkillForThisRun, &TakeRandom(stackable));

    const std::vector<Ref<UnitData>> deck = DeckUnits();
    for (const UnitData& unit : Living(deck))
        for (const int id : UnlockedSkillIds(unit))
            if (SkillDataBase* skill = FindSkill(allSkills, id)) AvailableSkillForThisRun.emplace_back(skill);
}

SkillList PlainSkillPool::GetSkillOptions(int count) {
    const size_t wanted = static_cast<size_t>(std::max(count, 0));
    SkillList options;
    TakePredefined(options, wanted);
    const bool isPredefined = !options.empty();

    DrawFromPool(options, wanted);
    DrawFallbacks(options, wanted);
    DrawLastResort(options, wanted);
    if (!isPredefined) VNTExtension::Shuffle(options);
    for (SkillDataBase& skill : Living(options)) skill.Initialize();
    return options;
}

bool PlainSkillPool::WasShown(const SkillDataBase& skill) const { return Holds(_previousSkillOptions, skill); }

void PlainSkillPool::TakePredefined(SkillList& options, size_t count) {
    SkillList& predefined = PredefinedSkillsForThisWave;
    while (options.size() < count && !predefined.empty()) {
        if (predefined.front()) options.push_back(predefined.front());
        predefined.erase(predefined.begin());
    }
}

// Two passes, the urgent ones first. Each stops one short of all that are eligible.
void PlainSkillPool::DrawFromPool(SkillList& options, size_t count) const {
    SkillList eligible = Those(AvailableSkillForThisRun, [this](SkillDataBase& skill) {
        return skill.IsAvailable() && !WasShown(skill) && !skill.IsFull();
    });
    const size_t mostDraws = std::max<size_t>(eligible.size(), 1) - 1;
    for (const bool onlyUrgent : {true, false}) {
        for (size_t draws = 0; draws < mostDraws && options.size() < count; ++draws) {
            SkillDataBase* drawn = DrawBeside(
                options, Those(eligible, [&](SkillDataBase& skill) { return !onlyUrgent || skill.HighPriority; }));
            if (!drawn) break;
            options.emplace_back(drawn);
            RemoveOne(eligible, drawn);
        }
    }
}

void PlainSkillPool::DrawFallbacks(SkillList& options, size_t count) const {
    const auto isFallback = [](SkillDataBase& skill) { return skill.ShowIfNothingElseIsAvailable && skill.CanStack(); };
    PickRandomUniqueSkills(Those(_allSkills, isFallback), options, count);
}

void PlainSkillPool::DrawLastResort(SkillList& options, size_t count) const {
    const SkillList open =
        Those(_allSkills, [](SkillDataBase& skill) { return skill.CanStack() && CheckAddInRandomPool(skill); });
    SkillList source = Those(open, [this](SkillDataBase& skill) { return !WasShown(skill) && skill.IsStackable(); });
    if (source.size() <= 2) source = open;
    while (options.size() < count && !source.empty()) {
        options.emplace_back(TakeRandom(source));
        Log::Info("not enough skill!!!! ", options.back()->GetDescription());
    }
}

SkillList PlainSkillPool::GetBonusSkillOptions(int count) const {
    const size_t wanted = static_cast<size_t>(std::max(count, 1));
    const auto grows = [](SkillDataBase& skill) {
        return skill.IsAvailable() && skill.IsStackable() && !skill.IsFull();
    };
    const auto works = [](SkillDataBase& skill) {
        return skill.IsAvailable() && (skill.MaxStackCount == 1 || !skill.IsFull());
    };
    SkillList options;
    PickRandomUniqueSkills(Those(AvailableSkillForThisRun, grows), options, wanted);
    if (options.size() < wanted) PickRandomUniqueSkills(Those(AvailableSkillForThisRun, works), options, wanted);
    if (options.empty()) PickRandomUniqueSkills(Those(_allSkills, &SkillDataBase::IsAvailable), options, 1);
    if (options.empty())
        Log::Error("GetBonusSkillOptions failed: no skill could be selected even from fallback pools.");
    for (SkillDataBase& skill : Living(options)) skill.Initialize();
    return options;
}
