#pragma once

#include "ui/windows/events/common/RulesWindow.h"

class UserEvent;

/// The rules of the island party; a lesson the first time.
class CaribbeanPartyInfoWindow final : public RulesWindow {
    COMPONENT(CaribbeanPartyInfoWindow, RulesWindow)
public:
    static CaribbeanPartyInfoWindow* Of(const UserEvent* temple);

protected:
    void OnClose() override;

private:
    void Init(const UserEvent& temple);
};
