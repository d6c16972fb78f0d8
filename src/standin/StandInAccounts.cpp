#include "standin/StandInAccounts.h"

#include "engine/data/Digest.h"
#include "engine/data/Unicode.h"
#include "standin/StandInServer.h"

#include <random>

RECORD_FIELDS(StandInAccount, KEY("uid", Uid), KEY("auth_key", AuthKey), KEY("ssk", SessionKey),
              KEY("registered", RegisterTime), KEY("seen", LastSeen), KEY("level", Level), KEY("name", Name),
              KEY("avatar", AvatarId), KEY("frame", FrameId), KEY("profile", Profile), KEY("global", Global),
              KEY("profile_holders", ProfileHolders), KEY("figures", Figures), KEY("saved", Saved));
RECORD_FIELDS(StandInInstall, KEY("mauth_key", AuthKey), KEY("uid", Uid), KEY("seq", LastSequence));
RECORD_FIELDS(StandInAccounts, KEY("all", All), KEY("installs", Installs), KEY("social", SocialAccounts));

namespace {
constexpr int FirstUid = 100001, FirstMuid = 500001;

std::string NewKey() {
    std::random_device source;
    std::string noise;
    for (int i = 0; i < 4; ++i) noise += std::to_string(source()) + " ";
    return Md5Text(noise);
}
} // namespace

std::string Trimmed(std::string_view text, std::size_t letters) {
    if (IsBlank(text)) return "";
    text.remove_prefix(std::min(text.size(), text.find_first_not_of(" \t\r\n")));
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
    return card;
}

bool StandInAccount::HasProfileOfAnotherThan(std::string_view muid) const {
    return Profile && !muid.empty() && !ProfileHolders.empty() && !std::ranges::count(ProfileHolders, muid);
}

void StandInAccount::AddProfileHolder(const std::string& muid) {
    if (!std::ranges::count(ProfileHolders, muid)) ProfileHolders.push_back(muid);
}

int StandInAccount::Money(const Items& items) const {
    return Profile && Profile->Items ? Profile->Items->GetCount(items.Money1()) : 0;
}

void StandInAccount::Learn(const ServerUser& user) {
    if (user.LevelData && user.LevelData->LevelId > 0) Level = user.LevelData->LevelId;
    if (!user.Info) return;
    if (user.Info->FirstName) Rename(*user.Info->FirstName);
    if (user.Info->AvatarId) AvatarId = user.Info->AvatarId;
    if (user.Info->AvatarFrameId) FrameId = user.Info->AvatarFrameId;
}

StandInAccount* StandInAccounts::Find(std::string_view uid) {
    const auto found = std::ranges::find(All, uid, &StandInAccount::Uid);
    return uid.empty() || found == All.end() ? nullptr : &*found;
}

StandInAccount& StandInAccounts::Require(std::string_view uid, std::string_view authKey) {
    StandInAccount* account = Find(uid);
    if (!account || account->AuthKey != authKey) throw StandInRefusal("Wrong uid or key");
    return *account;
}

StandInInstall& StandInAccounts::RequireInstall(std::string_view muid, std::string_view authKey) {
    StandInInstall* install = Installs.Find(muid);
    if (!install || install->AuthKey != authKey) throw StandInRefusal("Wrong muid or key");
    return *install;
}

StandInAccount& StandInAccounts::Create() {
    All.push_back({.Uid = std::to_string(FirstUid + All.size()),
                   .AuthKey = NewKey(),
                   .RegisterTime = StandInServer::Now(),
                   .LastSeen = StandInServer::Now()});
    return All.back();
}

std::string StandInAccounts::CreateInstall() {
    const std::string muid = std::to_string(FirstMuid + Installs.Count());
    Installs[muid].AuthKey = NewKey();
    return muid;
}

void StandInAccounts::Delete(StandInAccount& account) {
    account = {};
}
