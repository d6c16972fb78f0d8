#pragma once

#include "engine/core/FieldTable.h"

/// Writes a flag to JSON as 1 or 0. Reads only 1 and "1" as true, but not the JSON word `true`.
extern const Converter BoolConverter;
