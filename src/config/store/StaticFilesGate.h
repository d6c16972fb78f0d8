#pragma once

#include "engine/core/Promise.h"

/// Closed while the configuration's files are read: what was downloaded meanwhile waits.
class StaticFilesGate {
public:
    static void LockStaticFiles();
    static void UnlockStaticFiles();
    static Promise<> WaitUnlockStaticFiles();
};
