#pragma once

// One child for each item of a list, made from a template and used again the next time. It usually shares its object
// with a LayoutGroup: "Rows": {"row": "lobby/tasks/Row"}.
//     _rows->Show<TaskRow>(tasks, [](TaskRow& row, const Task& task) { row.Show(task); });
class Rows : public Component {
public:
    static void Describe(Description& rows);

    template <class Row, class List, class Fill> void Show(const List& items, Fill fill) {
        Resize(static_cast<size_t>(std::distance(std::begin(items), std::end(items))));
        size_t index = 0;
        for (const auto& item : items) fill(At<Row>(index++), item);
    }
    void Resize(size_t count);  // those beyond it are switched off
    size_t Count() const { return _count; }
    template <class Row = SceneObject> Row& At(size_t index) const {
        if constexpr (std::same_as<Row, SceneObject>) return *_rows.at(index);
        else return *Ref<Row>(_rows.at(index)->template Get<Row>());
    }

private:
    Ref<TemplateFile> _row;
    std::vector<Ref<SceneObject>> _rows;
    size_t _count = 0;
};
