#pragma once

#include "engine/core/Failure.h"
#include "engine/core/Log.h"

/// Applies one piece of an answer. If that throws, it is logged and the rest of the answer goes on.
template <class F>
void Guarded(std::string_view piece, F&& apply) {
    try {
        apply();
    } catch (...) {
        LogException("Skipped in an answer: " + std::string(piece), Failure::Current());
    }
}
