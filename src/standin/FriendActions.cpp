// The stand-in server's answers about friends. Every player has five invented friends, and each friend from a
// social network is shown as an invented player, too.

#include "net/operations/FriendOperations.h"
#include "profile/UserData.h"
#include "standin/InventedPlayers.h"
#include "standin/teams/StandInTeams.h"

namespace {
constexpr std::size_t FriendsEach = 5;

// Turns the text into a seed, so the same text gives the same seed each time. "ab" gives 97 * 131
// + 98 = 12805. Long texts wrap around at 64 bits, which is well defined for unsigned numbers.
std::vector<const InventedPlayer*> PickBy(std::string_view text, std::size_t count) {
    std::uint64_t seed = 0;
    for (const unsigned char letter : text) seed = seed * 131 + letter;
    return InventedPlayer::Pick(count, seed);
}

// Limits how many uids one request can ask for. The result is a view into `uids`, so that list
// must outlive it.
auto FirstOf(const std::vector<std::string>& uids) {
    return std::span(uids).first(std::min(uids.size(), StandInServer::MostAtOnce));
}

// The player's own uid and unknown ones are skipped silently, so an answer may hold fewer users
// than were asked for.
void AddFriend(StandInCall& call, const std::string& uid, BaseApiResponse& answer) {
    if (uid == call.Account.Uid || !call.Server.CardOf(uid)) return;
    answer.Users[uid] = StandInTeams(call.Server).CardOf(uid, &answer.GetGlobal().CommunitiesOfFriends);
}

const bool KNOWN[] = {
    StandInServer::OnInfo([](StandInCall& call, BaseApiResponse& answer) {
        for (const InventedPlayer* player : PickBy(call.Account.Uid, FriendsEach))
            answer.GetUser().FriendsUids.push_back(player->Uid);
    }),
    StandInServer::Answer<GetUidsOperation>([](StandInCall& call, const auto& request, auto& answer) {
        for (const std::string& uid : FirstOf(request.Uids)) AddFriend(call, uid, answer);
    }),
    StandInServer::Answer<GetSnUidsOperation>([](StandInCall& call, const auto& request, auto& answer) {
        // The network is part of the text, so equal uids from two networks are hashed as different
        // texts.
        for (const std::string& uid : FirstOf(request.Uids))
            AddFriend(call, PickBy(request.Network + uid, 1)[0]->Uid, answer);
    }),
    StandInServer::Answer<GetFriendInfoOperation>([](StandInCall& call, const auto& request, auto& answer) {
        AddFriend(call, request.FriendUid, answer);
    }),
};
} // namespace
