#pragma once
#include "base/Colour.h"
#include "toolkit/Singletons.h"
#include "toolkit/UniqueKey.h"

struct DamageFeedback {
    static void Describe(Description& feedback) { feedback.Fields<&DamageFeedback::TextColor>(); }
    Colour TextColor = White;
};

// How each kind of damage is shown, by the number of its key.
class DamageTypeDatabase : public SingletonNonpersistent<DamageTypeDatabase> {
public:
    static void Describe(Description& database) { database.Fields<&DamageTypeDatabase::_damageFeedbacks>(); }
    static bool ContainsId(int id) { return Instance() && Instance()->_damageFeedbacks.ContainsKey(id); }
    static DamageFeedback GetDamageFeedback(int id) {
        return ContainsId(id) ? Instance()->_damageFeedbacks.GetValue(id) : DamageFeedback{};
    }

private:
    UniqueKeyDictionary<DamageFeedback> _damageFeedbacks;
};
