#pragma once

#include "engine/data/Records.h"

/// Declares a record's member that is usually left out of the JSON if it is empty, 0 or false. An optional
/// with the value 0 is written.
#define IF_SET(key, member) KEY(key, member).OmitDefault()
