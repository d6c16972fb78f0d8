#pragma once

#include "engine/scene/ClassInfo.h"
#include "engine/scene/Object.h"

/// The base of panels of which a window shows only one at a time. `Refresh` is called each time the panel is
/// shown.
class DisplayPanel : public Component {
    COMPONENT(DisplayPanel, Component)

public:
    void InitOnce();
    virtual void Refresh() {}
    virtual void SetActive(bool active);

protected:
    virtual void OnInit() {}

private:
    bool _inited = false;
};
