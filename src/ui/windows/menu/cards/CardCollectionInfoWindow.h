#pragma once

#include "ui/windows/events/common/RulesWindow.h"

/// The rules of the albums; a lesson at the first visit.
class CardCollectionInfoWindow final : public RulesWindow {
    COMPONENT(CardCollectionInfoWindow, RulesWindow)

public:
    static CardCollectionInfoWindow* Of(bool withAnimation);

private:
    void Init(bool withAnimation);
};
