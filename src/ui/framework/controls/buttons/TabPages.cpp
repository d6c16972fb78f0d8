/*
 * Selects a tab by telling every tab in the row whether it is the chosen one. `Init` must run
 * before `SelectTab`, because it sets the two callbacks, which are called without a check.
 */
#include "ui/framework/controls/buttons/TabPages.h"

#include "ui/framework/controls/buttons/BasicToggle.h"

RECORD_FIELDS(TabPages::Tab, FIELD(Button), FIELD(Page).Optional());
RECORD_FIELDS(TabPages, KEY("tabs", _tabs), KEY("defaultTabIndex", _defaultTabIndex));

void TabPages::Init(Counted* owner, ButtonSelectFunction buttonSelect, PageSelectFunction pageSelect,
                    bool needSelect) {
    _buttonSelect = buttonSelect ? std::move(buttonSelect) : SetButtonSelected;
    _pageSelect = pageSelect ? std::move(pageSelect) : SetPageSelected;
    // Each listener keeps `this` and an index, so this object must stay at its address, and the
    // tabs in their order, while the buttons can be clicked.
    for (int i = 0; i < static_cast<int>(_tabs.size()); ++i)
        if (BasicButton* button = _tabs[i].Button) button->SetOnClick(owner, [this, i] { SelectTab(i); });
    if (needSelect) SelectTab(_defaultTabIndex);
}

void TabPages::Add(BasicButton* button, Object* page) {
    _tabs.push_back({button, page});
}

void TabPages::SelectTab(int index) {
    for (int i = 0; i < static_cast<int>(_tabs.size()); ++i) {
        _pageSelect(_tabs[i].Page, i == index, i);
        _buttonSelect(_tabs[i].Button, i == index, i);
    }
}

void TabPages::SetButtonSelected(BasicButton* button, bool isSelected, int) {
    if (auto* tab = dynamic_cast<BasicToggle*>(button)) {
        tab->SetValue(isSelected); // a toggle has a look of its own for the selected tab
        // The selected toggle can't be touched, so a tap can't switch it off.
        tab->SetTouchable(!isSelected);
    } else if (button) {
        // Other buttons are locked to mark them as selected.
        button->SetLock(isSelected, false);
    }
}

void TabPages::SetPageSelected(Object* page, bool isSelected, int) {
    if (page) page->SetActive(isSelected);
}
