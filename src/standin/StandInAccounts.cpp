/*
 * Lets players into their accounts, finds places for new accounts, and keeps what the server knows
 * of each player's progress and look. A request goes through Require, which finds the account by
 * uid and checks its key, or calls Create for a lost one; Create takes its place from FreePlace. A
 * deleted account leaves an element with an empty uid, which searches must skip and FreePlace
 * reuses. Installs and social links refer to accounts by uid only, so they can outlast them; Bind
 * and Link remove the oldest when there are too many.
 */
#include "standin/StandInAccounts.h"

#include "engine/data/Unicode.h"
#include "foundation/Format.h"
#include "net/rules/SaveHistory.h"
#include "profile/UserSettings.h"
#include "standin/InventedPlayers.h"
#include "standin/StandInServer.h"

RECORD_FIELDS(StandInAccount, KEY("uid", Uid), KEY("auth_key", AuthKey), KEY("ssk", SessionKey),
              KEY("registered", RegisterTime), KEY("seen", LastSeen), KEY("level", Level), KEY("name", Name),
              KEY("avatar", AvatarId), KEY("frame", FrameId), KEY("switches", Switches).OmitDefault(),
              KEY("profile", Profile), KEY("global", Global), KEY("has_sign_in", HasSignIn).OmitDefault(),
              KEY("sequences", LastSequences), KEY("figures", Figures), KEY("saved", Saved),
              KEY("channel", ChannelKey));
RECORD_FIELDS(StandInInstall, KEY("mauth_key", AuthKey), KEY("uid", Uid));
RECORD_FIELDS(StandInAccounts, KEY("installs", Installs), KEY("links", SocialAccounts),
              KEY("deleted", Deleted), KEY("newest_uid", NewestUid).OmitDefault());

namespace {
constexpr std::int64_t FirstUid = 100001;
/// A new uid is at least the number of seconds since this time. So a uid is hardly ever given out twice, even
/// if the server's files were lost in between.
constexpr std::int64_t SecondOfUidZero = 1'500'000'000;
/// The most entries that each list of StandInAccounts keeps about accounts that don't exist any more.
constexpr std::size_t MostOfGone = 1000;
/// The most installs, and the most linked social accounts, of one account.
constexpr std::size_t MostOfEach = 10;

/// Compares two keys. The time that this takes doesn't tell a stranger how many letters were right.
bool IsSame(std::string_view key, std::string_view other) {
    // An empty key matches nothing, not even another empty key.
    unsigned difference = key.size() != other.size() || key.empty();
    for (std::size_t i = 0; i < std::min(key.size(), other.size()); ++i)
        difference |= static_cast<unsigned char>(key[i] ^ other[i]);
    return difference == 0;
}

/// Removes the oldest entries of a kind until there are fewer than `most`, so that one more can be added.
template <class Map, class IsOfThem>
void MakeRoom(Map& map, std::size_t most, IsOfThem isOfThem) {
    while (static_cast<std::size_t>(std::ranges::count_if(map, isOfThem)) >= most) {
        // This is a copy, because Remove destroys the entry that holds the key.
        const std::string oldest = std::ranges::find_if(map, isOfThem)->first;
        map.Remove(oldest);
    }
}

std::string LinkOf(const std::string& network, const std::string& token) {
    return Md5Text(network + " " + token);
}
} // namespace

std::string Trimmed(std::string_view text, std::size_t letters) {
    if (IsBlank(text)) return "";
    text.remove_prefix(std::min(text.size(), text.find_first_not_of(" \t\r\n")));
    // The cut comes before the blanks at the end are removed, because it can leave a new one
    // there: "  ab cd" with 3 letters becomes "ab " and then "ab".
    text = text.substr(0, BytesOfUtf16(text, letters));
    return std::string(text.substr(0, text.find_last_not_of(" \t\r\n") + 1));
}

ServerUserInfo StandInAccount::Statistics() const {
    ServerUserInfo info = Figures;
    info.Uid = Uid;
    info.UserRegistrationDate = RegisterTime;
    return info;
}

ServerUser StandInAccount::Card() const {
    ServerUser card;
    card.Info = Statistics();
    card.Info->AvatarId = AvatarId;
    card.Info->AvatarFrameId = FrameId;
    card.Info->LastWasOnline = LastSeen;
    if (!Name.empty()) card.Info->FirstName = Name;
    card.LevelData.Make().LevelId = Level;
    if (!Figures.league_all_score) return card;
    card.RoyalScore = Figures.league_all_score;
    card.Leagues = ServerLeaguesInfo{*card.RoyalScore};
    return card;
}

bool StandInAccount::HasNewerProfileThan(const std::vector<std::string>& saves) const {
    if (!Profile) return false;
    const std::string newest = SaveHistory::Of(*Profile).Newest();
    // Without a newest id, nothing holds an upload back. If the newest id is b, a device that has
    // only a is behind, and one that has a, b and c isn't.
    return !newest.empty() && !std::ranges::count(saves, newest);
}

void StandInAccount::AddSaveId() {
    SaveHistory history = SaveHistory::Of(*Profile);
    history.PlayedSave.clear();
    history.Add(NewSecret());
    history.WriteTo(*Profile);
}

int StandInAccount::Money(const Items& items) const {
    return Profile && Profile->Items ? Profile->Items->GetCount(items.Money1()) : 0;
}

void StandInAccount::Learn(const ServerUser& user) {
    // This can also lower the level. TakeJournal restores the higher one afterwards, because
    // journals may be old.
    if (user.LevelData && user.LevelData->LevelId > 0) Level = user.LevelData->LevelId;
    if (!user.Info) return;
    if (Name.empty() && user.Info->FirstName) Rename(*user.Info->FirstName);
    if (!AvatarId) AvatarId = user.Info->AvatarId;
    if (!FrameId) FrameId = user.Info->AvatarFrameId;
}

void StandInAccount::Rename(std::string_view name) {
    constexpr std::size_t mostLetters = 20;
    if (!IsBlank(name)) Name = name.substr(0, BytesOfUtf16(name, mostLetters));
}

void StandInAccount::SaveLook() {
    if (!Profile) return;
    ServerUserInfo& info = Profile->Info.Make();
    // Only known values are written, so the saved game keeps its own where the server has none.
    if (!Name.empty()) info.FirstName = Name;
    if (AvatarId) info.AvatarId = AvatarId;
    if (FrameId) info.AvatarFrameId = FrameId;
    for (const auto& [key, isOn] : Switches) Profile->Settings[key] = isOn;
}

StandInAccount* StandInAccounts::Find(std::string_view uid) {
    // The search itself goes through the const overload, which marks nothing. Const methods such
    // as MayBeNew and Knows use that one directly.
    auto* const account = const_cast<StandInAccount*>(std::as_const(*this).Find(uid));
    if (account) account->IsTouched = true;
    return account;
}

const StandInAccount* StandInAccounts::Find(std::string_view uid) const {
    const auto found = std::ranges::find(All, uid, &StandInAccount::Uid);
    // Deleted accounts have an empty uid, so a search for an empty uid would find one of them.
    return uid.empty() || found == All.end() ? nullptr : &*found;
}

StandInAccount& StandInAccounts::Require(const std::string& uid, const std::string& authKey,
                                         std::string_view muid) {
    StandInAccount* account = Find(uid);
    if (account && IsSame(account->AuthKey, authKey)) return *account;
    // In the game's own process, any key that isn't empty will do, except for a browser page that
    // asks for an existing account.
    const bool isOwn = IsOwnGame && !authKey.empty() && !(account && muid.empty());
    // The calculated key also opens an account that stores another key. For a uid in Deleted the
    // calculated key still matches, but MayBeNew rejects the uid.
    if (!(isOwn || IsSame(KeyOf(uid), authKey)) || !(account || MayBeNew(uid)))
        throw StandInRefusal("Wrong uid or key");
    if (!account) account = &Create(uid);
    account->AuthKey = authKey;
    return *account;
}

bool StandInAccounts::MayBeNew(std::string_view uid) const {
    std::int64_t number = 0;
    return ParseInteger(uid, number) && number > 0 && std::in_range<std::int32_t>(number) &&
           !InventedPlayer::Find(uid) && !Find(uid) && !std::ranges::count(Deleted, uid);
}

StandInAccount& StandInAccounts::Create(const std::string& wantedUid) {
    std::string uid = wantedUid;
    // With the clock at 1'700'000'000 and NewestUid at 200'000'005, the candidates are 100001,
    // 200'000'000 and 200'000'006, so the search begins at 200'000'006.
    std::int64_t next = std::max({FirstUid, StandInServer::Now() - SecondOfUidZero, NewestUid + 1});
    while (!MayBeNew(uid)) uid = std::to_string(next++);
    // This may throw, so it comes before NewestUid changes.
    StandInAccount& account = FreePlace();
    if (uid != wantedUid) NewestUid = next - 1;
    // Overwrites everything that a former player left in this place. Members that aren't named
    // here get their defaults, such as a new ChannelKey.
    account = {.Uid = uid,
               .AuthKey = KeyOf(uid),
               .RegisterTime = StandInServer::Now(),
               .LastSeen = StandInServer::Now(),
               .IsTouched = true};
    return account;
}

/// Ranks an account: to make room for a new player, an account with a low rank is replaced before one with a
/// high rank. Accounts without a rank aren't replaced.
static std::optional<std::pair<int, std::int64_t>> Dispensable(const StandInAccount& account) {
    constexpr std::int64_t FastestWin = 15, Minute = 60, Day = 86400, Year = 365 * Day;
    if (account.Level <= 1) return std::pair(1, account.LastSeen);
    const std::int64_t stay = account.LastSeen - account.RegisterTime;
    const std::int64_t absence = StandInServer::Now() - account.LastSeen;
    // Nobody wins so many levels in so little time. A program may have invented this account, or a real
    // player had won the levels before the server knew the account.
    const bool isTooFast = stay < (account.Level - 1) * FastestWin;
    // Level 5 takes at least 4 * 15 = 60 seconds, so after a stay of 45 seconds the account can go
    // at once. Level 41 after 300 seconds is too fast as well, but that account must first be
    // absent for more than a day.
    if (isTooFast && (stay < Minute || absence > Day)) return std::pair(2, stay);
    if (absence > Year) return std::pair(3, account.LastSeen);
    return {};
}

StandInAccount& StandInAccounts::FreePlace() {
    const auto left = std::ranges::find(All, "", &StandInAccount::Uid);
    if (left != All.end()) return *left;
    if (All.size() < MostPlayers || IsOwnGame) return All.emplace_back();
    StandInAccount* idle = nullptr;
    // Finds the lowest rank; among equals, the first one stays chosen. An account whose key isn't
    // the calculated one is spared, because its player couldn't get back in with that key once the
    // account is gone.
    for (StandInAccount& account : All)
        if (const auto rank = Dispensable(account);
            rank && account.AuthKey == KeyOf(account.Uid) && !(idle && *Dispensable(*idle) <= *rank))
            idle = &account;
    if (!idle) throw StandInRefusal("There is no room for another player");
    return *idle;
}

void StandInAccounts::Delete(StandInAccount& account) {
    // This comes first, because emptying the account also clears its uid.
    Deleted.push_back(account.Uid);
    if (Deleted.size() > MostOfGone) Deleted.erase(Deleted.begin());
    account = {};
}

void StandInAccounts::RequireInstall(const std::string& muid, const std::string& authKey) const {
    const StandInInstall* install = Installs.Find(muid);
    if (!muid.empty() && ((install && IsSame(install->AuthKey, authKey)) ||
                          IsSame(KeyOfInstall(muid), authKey) || (IsOwnGame && !authKey.empty())))
        return;
    throw StandInRefusal("Wrong muid or key");
}

void StandInAccounts::Bind(const std::string& muid, const std::string& authKey, const std::string& uid) {
    // An install that stays with its account adds no entry, so no room is needed.
    if (Installs.Get(muid).Uid != uid) {
        MakeRoom(Installs, MostOfEach, [&](const auto& install) { return install.second.Uid == uid; });
        MakeRoom(Installs, MostOfGone, [&](const auto& install) { return !Knows(install.second.Uid); });
    }
    Installs[muid] = {authKey, uid};
}

StandInAccount* StandInAccounts::Linked(const std::string& network, const std::string& token) {
    return Find(SocialAccounts.Get(LinkOf(network, token)));
}

void StandInAccounts::Link(const std::string& network, const std::string& token, const std::string& uid) {
    MakeRoom(SocialAccounts, MostOfEach, [&](const auto& link) { return link.second == uid; });
    MakeRoom(SocialAccounts, MostOfGone, [&](const auto& link) { return !Knows(link.second); });
    // If this social account was linked before, the link moves to the new uid.
    SocialAccounts[LinkOf(network, token)] = uid;
}
