#pragma once

#include "engine/core/FieldTable.h"

/// Writes a flag to JSON as 1 or 0. Reads 1 as true, but the JSON word `true` as false.
extern const Converter BoolConverter;
