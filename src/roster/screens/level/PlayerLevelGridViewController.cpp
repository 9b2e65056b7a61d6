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

// That level and its stretch come to the middle, as far as the ends of the road allow.
void PlayerLevelGridViewController::ScrollToLevel(int level, float seconds) {
    const float window = _gridView->viewport->Size().y, way = _gridView->content->Size().y - window;
    const float middle = (static_cast<float>(level) - 0.5f) * _gridView->ItemSize().y;
    const Vector position{0, way > 0 ? std::clamp((middle - window / 2) / way, 0.f, 1.f) : 0};
    _scrolling.Kill();
    _gridView->StopMovement();
    if (seconds <= 0) return _gridView->SetPosition(position);
    _scrolling = Tween::To<&ScrollView::Position, &ScrollView::SetPosition>(*_gridView, position, seconds).InRealTime();
}
