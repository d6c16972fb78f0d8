#pragma once

#include "engine/core/Counted.h"

/// Decides when the menu's tutorials run.
class TutorController : public Counted {
public:
    virtual bool IsAnyTutorActive() const { return false; }
};
