#include "platform/MobileShare.h"

#include "engine/core/Log.h"
#include "engine/device/OutsideServices.h"

Promise<ShareResult> MobileShare::ShareText(std::string title, std::string text, Sharing::Picture picture) {
    static constexpr const char* Names[] = {"Unknown", "Shared", "NotShared"};
    if (std::exchange(_isProcessing, true)) co_return ShareResult::NotShared;
    const ShareResult result = co_await OutsideServices::All().sharing->Share(title, text, picture);
    _isProcessing = false;
    LogMessage(std::string("Share result: ") + Names[static_cast<int>(result)]);
    co_return result;
}
