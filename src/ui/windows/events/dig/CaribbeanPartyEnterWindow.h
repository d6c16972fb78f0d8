#pragma once

#include "ui/windows/events/common/EventEnterWindow.h"

class UserTempleBase;

/// The invitation to the island party; it leads straight on to the first field.
class CaribbeanPartyEnterWindow final : public EventEnterWindow {
    COMPONENT(CaribbeanPartyEnterWindow, EventEnterWindow)
public:
    static CaribbeanPartyEnterWindow* Of(UserTempleBase* dig);

protected:
    void OnPlayButtonClicked() override;
};
