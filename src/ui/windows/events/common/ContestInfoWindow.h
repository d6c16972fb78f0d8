#pragma once

#include "ui/windows/events/common/RulesWindow.h"

class UserEvent;

/// The rules of a contest; a lesson while its tutorial runs.
class ContestInfoWindow final : public RulesWindow {
    COMPONENT(ContestInfoWindow, RulesWindow)
public:
    static ContestInfoWindow* Of(const UserEvent* contest);

private:
    void Init(const UserEvent& contest);
};
