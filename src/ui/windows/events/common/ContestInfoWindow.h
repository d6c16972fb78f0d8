#pragma once

#include "ui/windows/events/common/RulesWindow.h"

class UserEvent;

/// The window with the rules of a contest. While the contest's tutorial runs, the rules appear one by one
/// (RulesWindow::ShowAsLesson).
class ContestInfoWindow final : public RulesWindow {
    COMPONENT(ContestInfoWindow, RulesWindow)
public:
    static ContestInfoWindow* Of(const UserEvent* contest);

private:
    void Init(const UserEvent& contest);
};
