#pragma once

#include "engine/core/Event.h"

class Operation;
struct BaseResponse;

/// Events for developers' tools that watch operations. The game itself never listens to them.
struct OperationWatch {
    /// Raised when an operation is handed to the MobileServiceProvider.
    static inline Event<const Operation&> Asked;
    /// Raised with the answer of the device or the server, before the caller gets it. Not raised if the
    /// server has refused the operation.
    static inline Event<const Operation&, const BaseResponse&> Answered;
};
