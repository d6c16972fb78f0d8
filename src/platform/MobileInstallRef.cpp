/*
 * Asks the attribution service for the install source, and keeps a non-empty answer in the current
 * user's registration data.
 */
#include "platform/MobileInstallRef.h"

#include "core/Game.h"
#include "engine/core/Log.h"
#include "engine/device/Analytics.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/ServiceError.h"
#include "profile/UserData.h"
#include "profile/UserRegisterData.h"

Promise<> MobileInstallRef::Init() {
    LogMessage("[MobileInstallRef] init");
    try {
        if (const auto source = co_await OutsideServices::All().attribution->InstallSource())
            UpdateRef(*source);
    } catch (const ServiceError& error) {
        // Init() still resolves after a ServiceError, so callers needn't handle one.
        LogWarning(std::string("[MobileInstallRef] got error: ") + error.what());
    }
}

void MobileInstallRef::UpdateRef(const std::string& newRef) {
    LogMessage("[MobileInstallRef] Received Install Ref: " + newRef);
    // Without a user the link is only logged.
    if (!newRef.empty() && Game::User) Game::User->RegisterData->InstallRef = newRef;
}
