#pragma once

#include "engine/core/Promise.h"

/// The start of the service that counts events and sends push messages. It is checked once in a run, and all
/// who use it wait for the same answer; after a "no" nothing of it is called.
class GameCloudServices : public Counted {
public:
    Promise<> Init();
    bool IsInitialized() const { return _initPromise.IsResolved(); }

private:
    Promise<> _initPromise;
};
