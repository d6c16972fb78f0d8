#pragma once

#include "net/operations/Operation.h"

/// True if the text `action` stands for this kind of operation. Don't compare it with
/// `OperationKind::Action`, because the end of a level has two texts.
bool IsActionOf(const OperationKind& kind, std::string_view action);

template <class Op>
bool IsActionOf(std::string_view action) {
    return IsActionOf(Op::Kind, action);
}
