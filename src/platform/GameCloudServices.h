#pragma once

#include "engine/core/Promise.h"

/// Checks whether the service that counts events and sends push messages can be used. The check is made once
/// in a run, and all callers of Init() wait for the same result. If it fails, Init() is rejected, and the
/// service isn't used.
class GameCloudServices : public Counted {
public:
    Promise<> Init();
    bool IsInitialized() const { return _initPromise.IsResolved(); }

private:
    Promise<> _initPromise;
};
