#pragma once

#include "social/adapters/AbstractSocialAdapter.h"

/// Creates the adapter for a social network or app store.
class SocialAdapterFactory {
public:
    /// The adapter for the network `sn`, or a LocalAdapter if the page's value "isLocal" is true. Null if
    /// there is none. The caller must start the adapter.
    static Keep<AbstractSocialAdapter> Create(const std::string& sn, const SocialAdapterParams& parameters);
};
