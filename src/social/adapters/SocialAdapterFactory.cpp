/*
 * Looks up a network's code in a table and calls the function stored beside it to build the
 * adapter. The code itself isn't passed on, so a class that serves several codes, such as
 * MobileAdapter, receives only the parameters.
 */
#include "social/adapters/SocialAdapterFactory.h"

#include "engine/core/Log.h"
#include "social/SocialNetwork.h"
#include "social/adapters/LocalAdapter.h"
#include "social/adapters/WNDSAdapter.h"
#include "social/adapters/mobile/MobileAdapter.h"
#include "social/adapters/page/FBSocialAdapter.h"
#include "social/adapters/page/MMSocialAdapter.h"
#include "social/adapters/page/OKSocialAdapter.h"
#include "social/adapters/page/VKSocialAdapter.h"

namespace {
// A constructor has no address, so this wrapper gives the table a function pointer for each class,
// with the result converted to the base class.
template <class Adapter>
Keep<AbstractSocialAdapter> New(const SocialAdapterParams& parameters) {
    return Make<Adapter>(parameters);
}

constexpr std::pair<const char*, Keep<AbstractSocialAdapter> (*)(const SocialAdapterParams&)> CREATORS[] = {
    {SocialNetwork::VKONTAKTE, New<VKSocialAdapter>},  {SocialNetwork::ODNOKLASSNIKI, New<OKSocialAdapter>},
    {SocialNetwork::FACEBOOK, New<FBSocialAdapter>},   {SocialNetwork::FACEBOOK_2, New<FBSocialAdapter>},
    {SocialNetwork::MOJMIR, New<MMSocialAdapter>},     {SocialNetwork::AND_AMZ, New<MobileAdapter>},
    {SocialNetwork::AND_HW, New<MobileAdapter>},       {SocialNetwork::AND_RU, New<MobileAdapter>},
    {SocialNetwork::IOS, New<MobileAdapter>},          {SocialNetwork::WINDOWS_STORE, New<WNDSAdapter>},
    {SocialNetwork::NONE, New<AbstractSocialAdapter>}, {SocialNetwork::LOCAL, New<LocalAdapter>},
};
} // namespace

Keep<AbstractSocialAdapter> SocialAdapterFactory::Create(const std::string& sn,
                                                         const SocialAdapterParams& parameters) {
    // The flag wins over sn, even if sn is an unknown code.
    const std::string wanted = parameters.IframeVars["isLocal"].Flag() ? SocialNetwork::LOCAL : sn;
    for (const auto& [code, create] : CREATORS)
        if (wanted == code) return create(parameters);
    // Only an unknown sn gets here, because LOCAL is in the table. NONE is there too, and yields
    // the plain base class instead of null.
    LogWarning("No adapter for sn " + sn);
    return nullptr;
}
