#pragma once

#include "engine/scene/ClassInfo.h"
#include "engine/scene/Object.h"

/// One of several panels that take turns in a window. It is set up once, and brought up to date each time it
/// is shown.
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
