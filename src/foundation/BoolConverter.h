#pragma once

#include "engine/core/FieldTable.h"

/// Writes a flag to JSON as 1 or 0. Reads only 1 and "1" as true, but not the JSON word `true`. `NumberFlag`
/// writes true or false, and reads both forms.
extern const Converter BoolConverter;
