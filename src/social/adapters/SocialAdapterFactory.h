#pragma once

#include "social/adapters/AbstractSocialAdapter.h"

/// Creates the adapter for a social network or app store.
class SocialAdapterFactory {
public:
    /// The adapter for the network `sn`, or a LocalAdapter if "isLocal" is true in `parameters.IframeVars`.
    /// Null for an unknown network. The caller must start the adapter.
    static Keep<AbstractSocialAdapter> Create(const std::string& sn, const SocialAdapterParams& parameters);
};
