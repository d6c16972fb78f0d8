#pragma once

#include "ui/hud/counters/ResourcePanel.h"

/// The counter of stars. A tap tells the player how to get more stars, if any are needed.
class StarsPanel : public ResourcePanel {
    COMPONENT(StarsPanel, ResourcePanel)
protected:
    Observable<std::int64_t>* Property() const override;
    void OnAddClick() override;

private:
    bool _fromWindow = false; ///< true for the counter in a window, which stays open after a tap
};
