#pragma once

#include "net/operations/Operation.h"

/// Whether the text of an action, as the journal and the server's lists have it, belongs to this kind of
/// operation. Nobody else compares such texts with a kind's own: an end of a level has two.
bool IsActionOf(const OperationKind& kind, std::string_view action);

template <class Op>
bool IsActionOf(std::string_view action) {
    return IsActionOf(Op::Kind, action);
}
