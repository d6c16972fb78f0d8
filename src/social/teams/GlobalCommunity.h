#pragma once

#include "net/records/ServerChat.h"
#include "net/records/ServerSocketChannel.h"
#include "social/teams/CommunityEmblem.h"
#include "social/teams/CommunityParticipant.h"

struct CommunityParticipantServerData;
struct ServerCommunity;
struct ServerCommunityData;

/// A team. Only that of the current player is kept up to date. Players have written the team's name and
/// description, so show them by `ForeignText`.
class GlobalCommunity : public Counted {
public:
    static constexpr int COMMUNITY_TYPE_EVERYONE = 1, COMMUNITY_TYPE_REQUEST = 2, COMMUNITY_TYPE_INVITE = 3;
    struct NamedType {
        int Value;
        const char* Key;
    };
    /// The types that players can choose for a new team, and the keys of their names.
    static constexpr NamedType COMMUNITY_TYPES[] = {{COMMUNITY_TYPE_EVERYONE, "cmnt_type_everyone"},
                                                    {COMMUNITY_TYPE_REQUEST, "cmnt_type_request"}};
    enum class CommunityActivity { Low = 0, Middle = 1, High = 2 };

    int Id = 0;
    std::string Name, Description, Lang;
    int Type = 0;
    int MinLevel = 0;
    int Count = 0; ///< the number of members, as the server has sent it
    CommunityActivity Activity = CommunityActivity::High;
    std::optional<CommunityEmblem> Emblem;
    Maybe<ServerSocketChannel> Channel;
    bool IsInfo = false; ///< true if `OfInfo` has made this object

    /// The members, and the players who ask to join. The next record may replace the whole list, so don't
    /// keep pointers to its elements.
    std::vector<CommunityParticipant> Participants;
    OrderedMap<std::string, Keep<UserData>> Users;
    /// The time stamp until which a player's request to join is valid, by uid.
    OrderedMap<std::string, int> UserTTLs;
    std::vector<int> Order;

    static Keep<GlobalCommunity> OfInfo(const ServerCommunity& community);
    /// Creates a team with default settings and a random emblem.
    static Keep<GlobalCommunity> GetRandom(bool needEmptyName);
    /// Copies the team's settings, but not its members. The player can edit the copy.
    Keep<GlobalCommunity> Clone() const;
    /// The short record of the team, as in search results and rankings.
    ServerCommunityBySearch Summary() const;

    /// Takes over the values that the record contains.
    void Update(const ServerCommunity& community, bool byServer);
    void Free(bool forceCurrent);

    bool IsCurrentUserCommunity() const;
    /// True if the team has room for another member. Players who ask to join count like members.
    bool HaveSlotsToEnter() const;
    int Score() const;

    // --- Searches for a player; null if the team doesn't know them ---

    const CommunityParticipant* GetParticipantByUid(const std::string& uid) const;
    const CommunityParticipant* GetMe() const;
    /// The player with this uid. Finds the current player even if they aren't in the team.
    UserData* GetUserData(const std::string& uid) const;
    UserData* GetUserByUid(const std::string& uid) const { return Users.Get(uid); }

    std::int64_t GetTtlForUid(const std::string& uid) const { return UserTTLs.Get(uid); }
    /// Sorts members by the server's list `Order`. Those who aren't in that list come last, in the order that
    /// they have now.
    void SortParticipantsByOrder(std::vector<CommunityParticipant>& activePlayers) const;

    /// The path of the team's picture, or "" if the team has none.
    std::string EmblemPath() const { return Emblem ? Emblem->Path() : ""; }
    std::string TypeName() const;
    std::string LanguageName() const;
    std::string ActivityName() const;

private:
    void UpdateUsers(const OrderedMap<std::string, ServerUser>& users, bool byServer);
    void UpdateSettings(const ServerCommunityData& data);
    void UpdateParticipants(const OrderedMap<std::string, CommunityParticipantServerData>& entries);
    void AddParticipant(const std::string& uid, const CommunityParticipantServerData& entry);
};
