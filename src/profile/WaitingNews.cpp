/*
 * Puts news from server answers on the disk and hands it out later. `TakeFrom` splits an answer:
 * payments become saved gifts, a drop goes to the user object, and offers or a profile are saved
 * as a reduced answer. `Apply` replays those answers through the updater, while gifts stay until
 * they are removed by id. Each operation loads the whole list through `StoredList`, changes it and
 * saves it back.
 */
#include "profile/WaitingNews.h"

#include "core/Game.h"
#include "engine/data/Preferences.h"
#include "engine/time/Clock.h"
#include "foundation/Format.h"
#include "profile/ServerDataUpdater.h"
#include "profile/UserData.h"

// These names are part of the saved format, so renaming one makes gifts already on the disk
// unreadable.
RECORD_FIELDS(WaitingNews::Gift, KEY("id", Id), KEY("gift", Drop));

namespace {
/// A list that is saved in the preferences, separately for each account.
template <class Entry>
struct StoredList {
    // The key is fixed here, so `Save` writes to the account that was read, even if the current
    // uid changes in between.
    explicit StoredList(const char* name)
        : key(name + CurrentUid()) {
        if (std::string error; !ReadJson(Preferences::GetText(key, "[]"), entries, error))
            LogWarning(key + " can't be read: " + error);
    }

    void Save() const {
        entries.empty() ? Preferences::Delete(key) : Preferences::SetText(key, WriteJson(entries));
        Preferences::Flush();
    }

    const std::string key;
    std::vector<Entry> entries;
};

auto StoredGifts() {
    return StoredList<WaitingNews::Gift>("waiting_gifts_");
}
auto StoredAnswers() {
    return StoredList<BaseApiResponse>("waiting_answers_");
}

/// Makes an id for a gift from the time and a counter. The counter alone isn't enough, because another device
/// of the player may have used the same number.
std::string NewGiftId() {
    constexpr const char* counter = "gifts_counted";
    // The new number is stored before it is used: a counter at 4 becomes 5, and the id ends in
    // "-5". The key has no uid, so the accounts on this device share the count.
    Preferences::SetNumber(counter, Preferences::GetNumber(counter) + 1);
    return Format("{}-{}", Clock::Utc(), Preferences::GetNumber(counter));
}
} // namespace

ServerDrop WaitingNews::OfPayment(std::vector<ItemCount> items) {
    return {.Action = "payment", .Items = std::move(items), .IsHidden = true, .NeedAddToUserItems = true};
}

void WaitingNews::TakeFrom(BaseApiResponse& answer) {
    if (answer.Payment) AddGifts({OfPayment(std::exchange(answer.Payment, {}))});
    ServerServer* own = answer.GetServerForUserOrDefault();
    if (!own) return;
    if (own->Drop) Game::User->OnServerDrop(std::exchange(own->Drop, {}));
    if (!own->Offers && !own->Profile) return;

    auto answers = StoredAnswers();
    BaseApiResponse& rest = answers.entries.emplace_back();
    rest.isSync = answer.isSync;
    // Moves the whole part out and leaves an empty one, so that whoever handles the answer next
    // doesn't apply the same news again.
    rest.GetServerForUser() = std::exchange(*own, {});
    answers.Save();
}

void WaitingNews::Apply() {
    auto answers = StoredAnswers();
    if (answers.entries.empty()) return;
    // Empties only the list in memory. The disk keeps the answers until `Save` below deletes the
    // key, so if the program ends during the loop, they are applied again next time.
    for (const BaseApiResponse& answer : std::exchange(answers.entries, {}))
        Game::ServerDataUpdater->Update(answer);
    answers.Save();
}

void WaitingNews::AddGifts(const std::vector<ServerDrop>& drops) {
    auto gifts = StoredGifts();
    // Each drop gets an id of its own, and the batch is saved once at the end.
    for (const ServerDrop& drop : drops) gifts.entries.push_back({NewGiftId(), drop});
    gifts.Save();
}

std::vector<WaitingNews::Gift> WaitingNews::Gifts() {
    return StoredGifts().entries;
}

void WaitingNews::RemoveGift(const std::string& id) {
    auto gifts = StoredGifts();
    // An id that isn't in the list removes nothing.
    std::erase_if(gifts.entries, [&](const Gift& gift) { return gift.Id == id; });
    gifts.Save();
}
