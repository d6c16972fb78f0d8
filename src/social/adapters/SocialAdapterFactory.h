#pragma once

#include "social/adapters/AbstractSocialAdapter.h"

/// Creates the adapter for a social network or app store.
class SocialAdapterFactory {
public:
    /// The adapter for the network `sn`, which the caller must start. If there is none, logs a warning and
    /// returns null.
    static Keep<AbstractSocialAdapter> Create(const std::string& sn, const SocialAdapterParams& parameters);
};
