#include "roster/screens/level/PlayerLevelGridViewController.h"
#include "config/ConfigManager.h"
#include "config/tables/ProgressTables.h"
#include "roster/screens/level/PlayerLevelItem.h"

void PlayerLevelGridViewController::Describe(Description& road) {
    road.Required<&PlayerLevelGridViewController::_itemPrefab, &PlayerLevelGridViewController::_gridView>();
}

void PlayerLevelGridViewController::Reload() { _gridView->SetController(*this); }

int PlayerLevelGridViewController::GetItemCount() const {
    return ConfigManager::GetConfig<PlayerLevelConfigTable>()->GetRowCount();
}

Routine PlayerLevelGridViewController::OnItemShown(SceneObject& cell, int index) {
    auto& row = *cell.Get<PlayerLevelItem>();
    row.SetInfo(index + 1);
    row.SetProgress(_level, _ratio);
    return {};
}

void PlayerLevelGridViewController::SetLevelProgress(int level, float ratio) {
    _level = level;
    _ratio = ratio;
    for (int index = 0; index < GetItemCount(); ++index)
        if (SceneObject* cell = _gridView->ItemAt(index)) cell->Get<PlayerLevelItem>()->SetProgress(level, ratio);
}

// The first level lies at the foot of the list, the last at its top.
void PlayerLevelGridViewController::ScrollToLevel(int level, float seconds) {
    const Vector position{0, static_cast<float>(level - 1) / static_cast<float>(std::max(GetItemCount() - 1, 1))};
    _scrolling.Kill();
    _gridView->StopMovement();
    if (seconds <= 0) return _gridView->SetPosition(position);
    _scrolling = Tween::To<&ScrollView::Position, &ScrollView::SetPosition>(*_gridView, position, seconds).InRealTime();
}
