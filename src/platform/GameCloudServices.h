#pragma once

#include "engine/core/Promise.h"

/// Checks once in a run whether the service that counts events and sends push messages can be used. Init() is
/// rejected if it can't.
class GameCloudServices : public Counted {
public:
    Promise<> Init();
    bool IsInitialized() const { return _initPromise.IsResolved(); }

private:
    Promise<> _initPromise;
};
