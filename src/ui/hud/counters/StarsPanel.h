#pragma once

#include "ui/hud/counters/ResourcePanel.h"

/// The counter of stars. While something is left to rebuild, a tap tells the player how to get more stars.
class StarsPanel : public ResourcePanel {
    COMPONENT(StarsPanel, ResourcePanel)
protected:
    Observable<std::int64_t>* Property() const override;
    void OnAddClick() override;

private:
    bool _fromWindow = false; ///< true for a counter in a window; a tap doesn't close that window
};
