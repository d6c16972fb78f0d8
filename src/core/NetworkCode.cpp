#include "core/NetworkCode.h"

#include "engine/time/Engine.h"

static const bool known = RegisterReset([] { NetworkCode::Network = NetworkCode::AND_RU; });
