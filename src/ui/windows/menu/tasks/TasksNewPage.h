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

/// The open tasks of the current location, under its progress and its chest. Buying one flies the stars to
/// it, closes the window, and lets the location show the change.
class TasksNewPage : public Component, public ClickHandler {
    COMPONENT(TasksNewPage, Component)
public:
    static constexpr float HINT_CLOSE_TIME = 3;
    static constexpr const char* ANIM_LOCKER = "TasksNewWindow Quests";
    static constexpr const char* PURCHASE_LOCKER = "TasksNewPage";

    const std::vector<Ref<TaskView>>& TaskViews() const { return _taskViews; }
    /// Null when that quest has no row.
    TaskView* GetViewByTaskID(int taskID) const;
    Vector3 GetChestPos() const;
    void HideChest();
    Promise<> UpdateProgress();

    void OnCreated() override;
    /// A tap beside the chest's bubble closes it.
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
