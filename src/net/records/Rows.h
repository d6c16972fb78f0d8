#pragma once

#include "engine/data/Records.h"

/// Declares a record's member that is left out of the JSON while it has its default value. An optional with
/// the value 0 is written, a plain 0 isn't.
#define IF_SET(key, member) KEY(key, member).OmitDefault()
