#pragma once

#include "engine/core/FieldTable.h"

/// A flag that is written as 1 or 0. Only 1 (or "1") is read as true, a JSON `true` isn't. Flags that the
/// profile saves are a NumberFlag instead, which writes true or false and reads both forms.
///
/// Members that logs must leave out say HiddenInLogs in their row; Utils::ToJTokenForLogs heeds it.
extern const Converter BoolConverter;
