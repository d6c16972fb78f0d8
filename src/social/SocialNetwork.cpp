/*
 * Owns the adapter of the present platform: `Init` replaces it, `Request` passes actions to it,
 * and `Free` ends it. Without an adapter, `Init` still resolves, but `Request` is rejected.
 */
#include "social/SocialNetwork.h"

#include "core/Game.h"
#include "social/adapters/LocalAdapter.h"
#include "social/adapters/SocialAdapterFactory.h"

COMPONENT_FIELDS(SocialNetwork);

AbstractSocialAdapter* SocialNetwork::CurrentAdapter() {
    return Game::Social ? Game::Social->Adapter.Get() : nullptr;
}

bool SocialNetwork::IsLocal() {
    return dynamic_cast<LocalAdapter*>(CurrentAdapter());
}

bool SocialNetwork::IsMobile() {
    const AbstractSocialAdapter* adapter = CurrentAdapter();
    return adapter && adapter->IsMobile();
}

Promise<> SocialNetwork::Init(std::string locale, Json iframeVars) {
    // Ends the adapter of an earlier call.
    Free();
    // Read before `iframeVars` is moved away below; without "sn", the present network stays.
    Network = iframeVars["sn"].Text(Network);
    Adapter = SocialAdapterFactory::Create(Network, {std::move(locale), std::move(iframeVars)});
    return Adapter ? Adapter->Start() : Promise<>::Resolved();
}

Promise<Json> SocialNetwork::Request(const ISocialAction& action) const {
    return Adapter ? Adapter->Request(action) : Promise<Json>::Rejected();
}

void SocialNetwork::Free() {
    if (Adapter) Adapter->Free();
    Adapter = nullptr;
}
