/*
 * Registers a reset that returns `SocialNetworkCode::Network` to `AND_RU`.
 */
#include "core/SocialNetworkCode.h"

#include "engine/time/Engine.h"

static const bool KNOWN = RegisterReset([] { SocialNetworkCode::Network = SocialNetworkCode::AND_RU; });
