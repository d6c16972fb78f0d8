#pragma once

#include "ui/windows/events/common/RulesWindow.h"

class UserEvent;

/// The window with the rules of the island party. The first time, the rules appear one by one, as a tutorial.
class CaribbeanPartyInfoWindow final : public RulesWindow {
    COMPONENT(CaribbeanPartyInfoWindow, RulesWindow)
public:
    static CaribbeanPartyInfoWindow* Of(const UserEvent* temple);

protected:
    void OnClose() override;

private:
    void Init(const UserEvent& temple);
};
