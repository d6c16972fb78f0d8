#pragma once

#include "ui/framework/controls/buttons/TabPages.h"
#include "ui/framework/windows/AbstractWindow.h"

class ResourcePanel;
class TasksNewPage;
class Text;

/// Where stars are spent: the tasks of the current location on one page, all locations on the other.
class TasksNewWindow : public AbstractWindow {
    COMPONENT(TasksNewWindow, AbstractWindow)
public:
    static TasksNewWindow* Of();

    TasksNewPage* PageTasks() const;
    /// The window's own counter.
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
