#pragma once

#include "net/records/ServerChat.h"
#include "net/records/ServerSocketChannel.h"
#include "social/teams/CommunityEmblem.h"
#include "social/teams/CommunityParticipant.h"

struct CommunityParticipantServerData;
struct ServerCommunity;
struct ServerCommunityData;

/// One team as the game knows it: the player's own, which answers and pushes keep up to date, or a copy made
/// to show another one. It sends nothing; GlobalCommunities does. Its texts were written by other players.
class GlobalCommunity : public Counted {
public:
    static constexpr int COMMUNITY_TYPE_EVERYONE = 1, COMMUNITY_TYPE_REQUEST = 2, COMMUNITY_TYPE_INVITE = 3;
    struct NamedType {
        int Value;
        const char* Key;
    };
    /// Those that a leader can choose.
    static constexpr NamedType COMMUNITY_TYPES[] = {{COMMUNITY_TYPE_EVERYONE, "cmnt_type_everyone"},
                                                    {COMMUNITY_TYPE_REQUEST, "cmnt_type_request"}};
    enum class CommunityActivity { Low = 0, Middle = 1, High = 2 };

    int Id = 0;
    std::string Name, Description, Lang;
    int Type = 0;
    int MinLevel = 0;
    int Count = 0; ///< of members, as the server tells it
    CommunityActivity Activity = CommunityActivity::High;
    std::optional<CommunityEmblem> Emblem;
    Maybe<ServerSocketChannel> Channel;
    bool IsInfo = false; ///< made only to be shown

    /// Members and applicants. The list is made anew by each record that has one: don't keep pointers into
    /// it.
    std::vector<CommunityParticipant> Participants;
    OrderedMap<std::string, Keep<UserData>> Users;
    OrderedMap<std::string, int> UserTTLs; ///< until when each request to join stands
    std::vector<int> Order;

    static Keep<GlobalCommunity> OfInfo(const ServerCommunity& community);
    /// What the form for a new team begins with.
    static Keep<GlobalCommunity> GetRandom(bool needEmptyName);
    /// The settings alone, to be edited.
    Keep<GlobalCommunity> Clone() const;
    /// As searches and ratings name a team.
    ServerCommunityBySearch Summary() const;

    /// What the record leaves out stays.
    void Update(const ServerCommunity& community, bool byServer);
    void Free(bool forceCurrent);

    bool IsCurrentUserCommunity() const;
    /// Applicants take a place too.
    bool HaveSlotsToEnter() const;
    int Score() const;

    // --- Null for who isn't there ---

    const CommunityParticipant* GetParticipantByUid(const std::string& uid) const;
    const CommunityParticipant* GetMe() const;
    /// Knows the current player in any case.
    UserData* GetUserData(const std::string& uid) const;
    UserData* GetUserByUid(const std::string& uid) const { return Users.Get(uid); }

    std::int64_t GetTtlForUid(const std::string& uid) const { return UserTTLs.Get(uid); }
    /// Those whom Order names come first; the others stay as they were behind them.
    void SortParticipantsByOrder(std::vector<CommunityParticipant>& activePlayers) const;

    /// Empty without one.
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
