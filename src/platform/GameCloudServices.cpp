/*
 * Starts the dependency check on the first Init() and gives the same promise to later callers, so
 * a failed check isn't repeated.
 */
#include "platform/GameCloudServices.h"

#include "engine/core/Log.h"
#include "engine/device/Analytics.h"
#include "engine/device/OutsideServices.h"

namespace {
Promise<> CheckDependencies() {
    const std::string status = co_await OutsideServices::All().analytics->Check();
    if (status == Analytics::Available) co_return;
    const std::string text = "The cloud services are not available: " + status;
    LogMessage(text);
    throw ExpectedError(text);
}
} // namespace

Promise<> GameCloudServices::Init() {
    if (!_initPromise) _initPromise = CheckDependencies();
    return _initPromise;
}
