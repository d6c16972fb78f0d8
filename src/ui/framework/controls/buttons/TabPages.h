#pragma once

#include "engine/core/FieldTable.h"
#include "engine/scene/Object.h"

#include <functional>
#include <vector>

class BasicButton;

/// A row of buttons with a page for each, of which one is shown. A field of the window that has them; what is
/// selected stands nowhere but in the buttons and pages.
class TabPages {
public:
    struct Tab {
        Ref<BasicButton> Button;
        Ref<Object> Page;
        RECORD(Tab);
    };
    /// Called for every tab on every selection, with its place in the row.
    using ButtonSelectFunction = std::function<void(BasicButton*, bool isSelected, int index)>;
    using PageSelectFunction = std::function<void(Object*, bool isSelected, int index)>;

    /// `owner` is the window. Without functions of its own the selected button is locked and grey, and only
    /// its page is active.
    void Init(Counted* owner, ButtonSelectFunction buttonSelect = {}, PageSelectFunction pageSelect = {},
              bool needSelect = true);
    /// A place outside the row selects none.
    void SelectTab(int index);

    /// One more at the end; templates say theirs themselves.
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
