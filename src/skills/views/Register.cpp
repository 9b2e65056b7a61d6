#include "skills/views/SkillCard.h"
#include "skills/views/SkillChoseBox.h"
#include "skills/views/SkillFace.h"
#include "skills/views/SkillInfoInSetting.h"
#include "skills/views/SuperChestShowDialog.h"

void RegisterSkillViews() {
    Content::Register<CardUI>();
    Content::Register<SkillCardItem>();
    Content::Register<SkillChoseBox>();
    Content::Register<SkillFace>();
    Content::Register<SkillInfoInSetting>();
    Content::Register<StackUI>();
    Content::Register<SuperChestShowDialog>();
}
