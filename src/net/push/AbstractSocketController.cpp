/*
 * Screens channel names before a subscription: refused names are logged and dropped, and the rest
 * go to the subclass's Add in one call, which is skipped if none remain.
 */
#include "net/push/AbstractSocketController.h"

#include "engine/core/Log.h"
#include "engine/data/Encoding.h"

namespace {
bool IsPlainName(std::string_view name) {
    constexpr std::string_view delimiters = "\"#%&+,/;<=>?\\";
    // Accepts '!' to '~' except the delimiters: "news-1" passes, "a b" and "a/b" don't.
    return !name.empty() && std::ranges::all_of(name, [&](unsigned char letter) {
        return letter > ' ' && letter < 0x7f && delimiters.find(static_cast<char>(letter)) == delimiters.npos;
    });
}
} // namespace

void AbstractSocketController::Subscribe(Names channelNames, const std::string& pool) {
    std::erase_if(channelNames, [](const std::string& name) {
        if (IsPlainName(name)) return false;
        LogWarning("No push channel can have the name " + EscapeAddress(name));
        return true;
    });
    if (!channelNames.empty()) Add(channelNames, pool);
}
