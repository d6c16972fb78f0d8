#pragma once

#include "engine/core/Promise.h"

/// Locks the configuration files while they are read. A download that ends meanwhile waits before it
/// overwrites them.
class StaticFilesGate {
public:
    static void LockStaticFiles();
    static void UnlockStaticFiles();
    static Promise<> WaitUnlockStaticFiles();
};
