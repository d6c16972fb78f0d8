#pragma once

#include "ui/windows/events/common/RulesWindow.h"

class Image;
class UserPassCafe;

/// The rules of the pass; a lesson while its tutorial runs.
class CafePassInfoWindow final : public RulesWindow {
    COMPONENT(CafePassInfoWindow, RulesWindow)

public:
    static constexpr const char* TICKET_PATH = "img/passes/ticket_gold_";

    static CafePassInfoWindow* Of(const UserPassCafe* pass);

private:
    void Init(const UserPassCafe& pass);

    Ref<Image> _ticket;
};
