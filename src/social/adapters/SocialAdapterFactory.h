#pragma once

#include "social/adapters/AbstractSocialAdapter.h"

/// Knows which adapter serves which network.
class SocialAdapterFactory {
public:
    /// Null, with a warning, for a network that has none. The adapter has yet to be started.
    static Keep<AbstractSocialAdapter> Create(const std::string& sn, const SocialAdapterParams& parameters);
};
