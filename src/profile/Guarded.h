#pragma once

#include "engine/core/Failure.h"
#include "engine/core/Log.h"

/// Applies one piece of an answer or a push. An exception is only logged, so that the other pieces are still
/// applied.
template <class F>
void Guarded(std::string_view piece, F&& apply) {
    try {
        apply();
    } catch (...) {
        LogException("Skipped in an answer: " + std::string(piece), Failure::Current());
    }
}
