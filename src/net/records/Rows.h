#pragma once

#include "engine/data/Records.h"

/// Most members of the server's records are written only when they hold something: an optional 0 does, a
/// plain 0 doesn't.
#define IF_SET(key, member) KEY(key, member).OmitDefault()
