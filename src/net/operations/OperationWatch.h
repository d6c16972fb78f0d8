#pragma once

#include "engine/core/Event.h"

class Operation;
struct BaseResponse;

/// For tools that watch the whole game. The game itself never listens.
struct OperationWatch {
    /// It is handed to the gateway.
    static inline Event<const Operation&> Asked;
    /// By the device or by the server; the answer is not applied yet.
    static inline Event<const Operation&, const BaseResponse&> Answered;
};
