/*
 * Passes a text to the system's dialog for sharing, one request at a time.
 */
#include "platform/MobileShare.h"

#include "engine/core/Log.h"
#include "engine/device/OutsideServices.h"
#include "engine/time/DelayedCall.h"

Promise<ShareResult> MobileShare::ShareText(std::string title, std::string text, Sharing::Picture picture) {
    static constexpr const char* Names[] = {"Unknown", "Shared", "NotShared"};
    if (std::exchange(_isProcessing, true)) co_return ShareResult::NotShared;
    const auto shared = OutsideServices::All().sharing->Share(title, text, picture);
    // Whichever comes first, the result or 10 seconds, allows the next dialog. The caller still
    // waits for the real result.
    Race({shared.WithoutValue(), DelayedCall::UnscaledWait(LongestWait, nullptr)}).Finally(this, [this] {
        _isProcessing = false;
    });
    const ShareResult result = co_await shared;
    LogMessage(std::string("Share result: ") + Names[static_cast<int>(result)]);
    co_return result;
}
