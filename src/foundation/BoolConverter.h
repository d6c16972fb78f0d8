#pragma once

#include "engine/core/FieldTable.h"

/// Flags that travel as numbers: written as 1 or 0, and true only when 1 (or "1") arrives. Those that the
/// profile saves are a NumberFlag, which is written as true or false, and so reads these too.
///
/// Members that logs must leave out say HiddenInLogs in their row; Utils::ToJTokenForLogs heeds it.
extern const Converter BoolConverter;
