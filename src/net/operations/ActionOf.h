#pragma once

#include "net/operations/Operation.h"

/// True if the text `action` stands for this kind of operation. Comparing the text with
/// `OperationKind::Action` isn't enough, because the end of a level has two such texts.
bool IsActionOf(const OperationKind& kind, std::string_view action);

template <class Op>
bool IsActionOf(std::string_view action) {
    return IsActionOf(Op::Kind, action);
}
