#pragma once

#include "ui/hud/counters/ResourcePanel.h"

/// The stars. A tap tells how to get more.
class StarsPanel : public ResourcePanel {
    COMPONENT(StarsPanel, ResourcePanel)
protected:
    Observable<std::int64_t>* Property() const override;
    void OnAddClick() override;

private:
    bool _fromWindow = false; ///< it lies on a window, which stays open
};
