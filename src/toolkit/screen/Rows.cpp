/*
 * Makes rows only when more are asked for than ever before, and switches spare ones off.
 */
#include "toolkit/screen/Rows.h"

void Rows::Describe(Description& rows) { rows.Required<&Rows::_row>(); }

void Rows::Resize(size_t count) {
    _count = count;
    while (_rows.size() < count) _rows.emplace_back(_row->Make(Object()));
    for (size_t i = 0; i < _rows.size(); ++i) _rows[i]->SetActive(i < count);
}
