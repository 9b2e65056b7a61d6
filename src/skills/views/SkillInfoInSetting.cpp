#include "skills/views/SkillInfoInSetting.h"
#include "battle/GameManager.h"
#include "skills/SkillChoiceManager.h"
#include "skills/SuperChestManager.h"
#include "toolkit/screen/Rows.h"
#include "ui/Widgets.h"

void SkillInfoInSetting::Describe(Description& list) {
    using List = SkillInfoInSetting;
    list.Required<&List::SkillItemRoot>();
    list.Fields<&List::_shownWhenEmpty, &List::_shownWhenFilled, &List::_mostTiles, &List::_followsRun>();
}

void SkillInfoInSetting::OnStart() {
    if (!_followsRun) return;
    SkillChoiceManager::Instance()->OnCardChooseEvent.Add<&SkillInfoInSetting::UpdateShow>(this);
    SuperChestManager::Instance().SpawnSuperChestEvent.Add<&SkillInfoInSetting::UpdateShow>(this);
    GameManager::OnShopHideEvent.Add<&SkillInfoInSetting::UpdateShow>(this);  // a resumed run has its skills by then
    UpdateShow();
}

void SkillInfoInSetting::UpdateShow() {
    std::vector<SkillLook> looks = SkillLook::OfChosenSkills();
    if (_mostTiles > 0 && looks.size() > _mostTiles)
        looks.erase(looks.begin(), looks.end() - static_cast<std::ptrdiff_t>(_mostTiles));
    SkillItemRoot->Show<SkillFace>(looks, [](SkillFace& tile, const SkillLook& look) { tile.Show(look); });
    for (; _wiredTiles < looks.size(); ++_wiredTiles)
        if (Button* button = SkillItemRoot->At(_wiredTiles).Get<Button>())
            button->OnClickEvent.Add<&SkillInfoInSetting::OnTap>(this, _wiredTiles);
    if (_shownWhenEmpty) _shownWhenEmpty->SetActive(looks.empty());
    if (_shownWhenFilled) _shownWhenFilled->SetActive(!looks.empty());
}

void SkillInfoInSetting::OnTap(size_t place) { OnSkillTapEvent.Raise(SkillItemRoot->At<SkillFace>(place).Look()); }
