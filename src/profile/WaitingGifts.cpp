/*
 * Keeps a JSON list of gifts for each uid in the preferences, flushing after each change. `Add`
 * rewrites the whole list with the new gifts at its end.
 */
#include "profile/WaitingGifts.h"

#include "engine/data/Preferences.h"
#include "net/records/ServerUser.h"

static std::string KeyOf(const std::string& uid) {
    return "waiting_gifts_" + uid;
}

static std::vector<ServerDrop> Read(const std::string& uid) {
    std::vector<ServerDrop> gifts;
    if (std::string error; !ReadJson(Preferences::GetText(KeyOf(uid), "[]"), gifts, error))
        LogWarning("The waiting gifts can't be read: " + error);
    return gifts;
}

void WaitingGifts::Add(const std::string& uid, const std::vector<ServerDrop>& gifts) {
    std::vector<ServerDrop> all = Read(uid);
    all.insert(all.end(), gifts.begin(), gifts.end());
    Preferences::SetText(KeyOf(uid), WriteJson(all));
    Preferences::Flush();
}

// Reads the list before deleting its key, so afterwards the returned vector holds the only copy
// and the caller must credit it.
std::vector<ServerDrop> WaitingGifts::Take(const std::string& uid) {
    if (!Preferences::Has(KeyOf(uid))) return {};
    std::vector<ServerDrop> gifts = Read(uid);
    Preferences::Delete(KeyOf(uid));
    Preferences::Flush();
    return gifts;
}
