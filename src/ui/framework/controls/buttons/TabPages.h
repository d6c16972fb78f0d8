#pragma once

#include "engine/core/FieldTable.h"
#include "engine/scene/Object.h"

#include <functional>
#include <vector>

class BasicButton;

/// A row of tabs. Each tab has a button, and can have a page that is visible while the tab is selected.
class TabPages {
public:
    struct Tab {
        Ref<BasicButton> Button;
        Ref<Object> Page;
        RECORD(Tab);
    };
    /// Called for every tab whenever one is selected. `index` is the tab's index in the row, from 0.
    using ButtonSelectFunction = std::function<void(BasicButton*, bool isSelected, int index)>;
    using PageSelectFunction = std::function<void(Object*, bool isSelected, int index)>;

    /// Makes each button select its tab, and selects the default tab if `needSelect` is true. `buttonSelect`
    /// and `pageSelect` replace `SetButtonSelected` and `SetPageSelected`.
    void Init(Counted* owner, ButtonSelectFunction buttonSelect = {}, PageSelectFunction pageSelect = {},
              bool needSelect = true);
    /// Selects the tab with this index, from 0. An index outside the row deselects all tabs.
    void SelectTab(int index);

    /// Adds a tab at the end of the row. Must be called before `Init`.
    void Add(BasicButton* button, Object* page);
    int DefaultIndex() const { return _defaultTabIndex; }
    void SetDefaultIndex(int index) { _defaultTabIndex = index; }
    const std::vector<Tab>& Tabs() const { return _tabs; }

    static void SetButtonSelected(BasicButton* button, bool isSelected, int index);
    static void SetPageSelected(Object* page, bool isSelected, int index);

    RECORD(TabPages);

private:
    std::vector<Tab> _tabs;
    int _defaultTabIndex = 0;
    ButtonSelectFunction _buttonSelect;
    PageSelectFunction _pageSelect;
};
