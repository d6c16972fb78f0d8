#pragma once

#include "ui/framework/controls/buttons/TabPages.h"
#include "ui/framework/windows/AbstractWindow.h"

class ResourcePanel;
class TasksNewPage;
class Text;

/// The window in which the player spends stars. One page has open tasks of the current location, and the
/// other shows the locations.
class TasksNewWindow : public AbstractWindow {
    COMPONENT(TasksNewWindow, AbstractWindow)
public:
    static TasksNewWindow* Of();

    TasksNewPage* PageTasks() const;
    /// The counter of stars that belongs to this window.
    ResourcePanel* StarsPanel() const;
    TabPages& Pages() { return _pages; }

private:
    void Init();

    Ref<Text> _title;
    Ref<Text> _tabTasks;
    Ref<Text> _tabCafes;
    Ref<BasicButton> _closeButton;
    Ref<TasksNewPage> _pageTasks;
    Ref<ResourcePanel> _starsPanel;
    TabPages _pages;
};
