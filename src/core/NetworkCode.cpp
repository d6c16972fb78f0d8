/*
 * Registers a reset that sets `NetworkCode::Network` to `AND_RU`.
 */
#include "core/NetworkCode.h"

#include "engine/time/Engine.h"

static const bool KNOWN = RegisterReset([] { NetworkCode::Network = NetworkCode::AND_RU; });
