#pragma once

#include "ui/windows/events/common/RulesWindow.h"

class Image;
class UserPassCafe;

/// The window with the rules of the café pass. While the pass's tutorial runs, the rules appear one by one.
class CafePassInfoWindow final : public RulesWindow {
    COMPONENT(CafePassInfoWindow, RulesWindow)

public:
    static constexpr const char* TICKET_PATH = "img/passes/ticket_gold_";

    static CafePassInfoWindow* Of(const UserPassCafe* pass);

private:
    void Init(const UserPassCafe& pass);

    Ref<Image> _ticket;
};
