/*
 * A RulesWindow with the album texts, opened through Of as a lesson or plainly.
 */
#pragma once

#include "ui/windows/events/common/RulesWindow.h"

/// Explains the albums.
class CardCollectionInfoWindow final : public RulesWindow {
    COMPONENT(CardCollectionInfoWindow, RulesWindow)

public:
    static CardCollectionInfoWindow* Of(bool withAnimation);

private:
    void Init(bool withAnimation);
};
