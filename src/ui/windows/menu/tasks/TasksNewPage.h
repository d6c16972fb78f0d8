#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"
#include "engine/time/DelayedCall.h"
#include "engine/ui/PointerHandlers.h"

class LocationProgressBar;
class TaskView;
class TasksChestHint;
class TasksNewWindow;
class UserQuest;

/// Lists open tasks of the current location. When the player buys a task, the window closes, and the location
/// shows the change.
class TasksNewPage : public Component, public ClickHandler {
    COMPONENT(TasksNewPage, Component)
public:
    static constexpr float HINT_CLOSE_TIME = 3;
    static constexpr const char* ANIM_LOCKER = "TasksNewWindow Quests";
    static constexpr const char* PURCHASE_LOCKER = "TasksNewPage";

    const std::vector<Ref<TaskView>>& TaskViews() const { return _taskViews; }
    /// The row of this task, or null if the list has none.
    TaskView* GetViewByTaskID(int taskID) const;
    Vector3 GetChestPos() const;
    void HideChest();
    Promise<> UpdateProgress();

    void OnCreated() override;
    /// Closes the chest's bubble after a click on the page around it.
    void OnPointerClick(const PointerEvent& event) override;

private:
    Promise<> FillRows();
    void ShowHint(bool show);

    void OnBuyClicked(TaskView* view);
    Promise<> Buy(Ref<TaskView> view);
    Promise<> FlyStars(TaskView* view, int cost);

    Ref<TasksNewWindow> _parentWindow;
    Ref<LocationProgressBar> _progress;
    Ref<TaskView> _taskTemplate;
    Ref<TasksChestHint> _hint;

    std::vector<Ref<TaskView>> _taskViews;
    DelayedCall _hintEnd;
};
