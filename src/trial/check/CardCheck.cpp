#include "trial/check/CardCheck.h"
#include "assets/Content.h"
#include "skills/cards/SkillDataBase.h"

void CheckCards() {
    std::map<int, std::string> owners;  // by UniqueKey
    for (const SkillDataBase* card : Content::All<SkillDataBase>("")) {
        const auto [owner, isFree] = owners.emplace(card->UniqueKey, card->path);
        if (isFree) continue;
        const Node file = Content::Read(card->path);
        const Node* key = file.items.at(0).Find("UniqueKey");
        Mistake(key ? *key : file, Text("'", owner->second, "' has the UniqueKey ", card->UniqueKey, " already"));
    }
}
