/*
 * Steps through a list of values with two arrows. Each change of the choice ends in SetIndex(),
 * which keeps the index in range, shows the name and locks the arrow at either end.
 */
#include "ui/windows/teams/team/PropertySelector.h"

#include "engine/ui/Text.h"
#include "ui/framework/controls/buttons/BasicButton.h"

COMPONENT_FIELDS(PropertySelector, FIELD(_leftArrow), FIELD(_rightArrow), FIELD(_chosen));

void PropertySelector::Init(std::vector<IdValue> fields, int index) {
    _fields = std::move(fields);
    for (const auto& [arrow, step] : {std::pair(_leftArrow, -1), std::pair(_rightArrow, 1)}) {
        arrow->Owner()->SetActive(_fields.size() > 1);
        arrow->SetOnClick(this, [this, step] { SetIndex(_index + step); });
    }
    SetIndex(index);
}

void PropertySelector::SetIndex(int index) {
    const int last = static_cast<int>(_fields.size()) - 1;
    // With three fields an index of 3 becomes 2. With none, last is -1 and the outer max still
    // gives 0, so both arrows lock.
    _index = std::max(0, std::min(index, last));
    _chosen->Set(_fields.empty() ? "" : _fields[static_cast<std::size_t>(_index)].Name);
    _leftArrow->SetLock(_index < 1);
    _rightArrow->SetLock(_index >= last);
}

void PropertySelector::SetData(const Value& value) {
    const auto found = std::ranges::find(_fields, value, &IdValue::Value);
    SetIndex(found == _fields.end() ? 0 : static_cast<int>(found - _fields.begin()));
}
