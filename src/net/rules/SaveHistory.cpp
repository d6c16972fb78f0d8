/*
 * Keeps the chain of upload ids that tells whether one saved game has grown from another. Each id
 * is a digest of the game's content and the id before it, so the same content gets a different id
 * at another place in the chain. `Of` reads the list from a game's settings or from the server's
 * record, the other methods change it in memory, and only `WriteTo` puts it back into a game.
 */
#include "net/rules/SaveHistory.h"

#include "engine/data/Digest.h"
#include "net/records/BaseResponse.h"
#include "net/records/ServerUser.h"

namespace {
constexpr const char *SavesKey = "saves", *PlayedSaveKey = "played_save";
/// The entry that `GiveUp` adds to `Saves` in place of an id.
constexpr const char* GivenUp = "given up";

std::string IdOf(const std::string& content, const std::string& former) {
    constexpr std::size_t Length = 16;
    return Md5Text(former + " " + content).substr(0, Length);
}
} // namespace

SaveHistory SaveHistory::Of(const ServerUser& game) {
    SaveHistory history;
    if (const Json* saves = game.Settings.Find(SavesKey))
        for (const Json& save : saves->Elements()) history.Saves.push_back(save.Text());
    if (const Json* played = game.Settings.Find(PlayedSaveKey)) history.PlayedSave = played->Text();
    return history;
}

SaveHistory SaveHistory::Of(const ServerRemoteUser& game) {
    return {.Saves = game.saves, .PlayedSave = game.played_save};
}

void SaveHistory::WriteTo(ServerUser& game) const {
    game.Settings[SavesKey] = Json::List(Saves.begin(), Saves.end());
    game.Settings[PlayedSaveKey] = PlayedSave;
}

// An empty id never counts as found, so no game has grown from one with an empty history.
bool SaveHistory::Has(const std::string& id) const {
    return !id.empty() && std::ranges::count(Saves, id) > 0;
}

void SaveHistory::Add(const std::string& content) {
    // The newest id was made with the entry before it, so the comparison must use that one too.
    // With the list a, b, unchanged content hashed after a gives b again, and nothing is added.
    // Changed content is hashed after b.
    const std::string former = Saves.size() > 1 ? Saves[Saves.size() - 2] : "";
    if (Saves.empty() || IdOf(content, former) != Newest()) Saves.push_back(IdOf(content, Newest()));
    if (PlayedSave.empty()) PlayedSave = Newest();
}

void SaveHistory::Supersede(const SaveHistory& servers) {
    if (servers.Saves.empty() || HasGrownFrom(servers)) return;
    Saves.push_back(servers.Newest());
    // The next `Add` then sets this to the id of the first upload after the replacement.
    PlayedSave.clear();
}

void SaveHistory::GiveUp() {
    if (!IsGivenUp()) Saves.push_back(GivenUp);
}

bool SaveHistory::IsGivenUp() const {
    return Newest() == GivenUp;
}

void SaveHistory::AddFormer(const SaveHistory& devices) {
    std::vector<std::string> all = devices.Saves;
    // Ids that both lists have stay at their place in this one: a, b, c from the device and a, d
    // here become b, c, a, d. The newest id is still d.
    std::erase_if(all, [this](const std::string& id) { return Has(id); });
    all.insert(all.end(), Saves.begin(), Saves.end());
    Saves = std::move(all);
}

void SaveHistory::ForgetOldest() {
    // At 100 entries the list is cut to the newest 50; with 99 it stays whole. So the cut isn't
    // made at each upload.
    if (Saves.size() >= 2 * LeastKept) Saves.erase(Saves.begin(), Saves.end() - LeastKept);
}
