#pragma once

#include "standin/teams/SavedTeams.h"

#include <span>

struct InventedWords;
class StandInServer;
class StandInTeams;
class TeamChanges;

/// What the invented players do in a team with a real member. They plan an answer to each thing that happens,
/// for a few seconds or minutes later, and now and then act on a whim. A player who isn't at play when a plan
/// is due carries it out at the next visit; to help, it is enough to be awake. All of them act through
/// TeamChanges, as real players do, so a plan that makes no sense any more is refused and dropped.
class InventedTeams {
public:
    using Uid = const std::string&;

    /// The teams that are there from the start.
    static void Found(const StandInTeams& teams, std::int64_t firstStart);
    /// Follows the player's language, unless somebody real has given the team a name of its own.
    static void Translate(SavedTeam& team);
    /// Carries out what is due, each deed at its own time.
    static void CatchUp(StandInServer& server);

    explicit InventedTeams(TeamChanges& life)
        : _life(life) {}

    /// Before the others hear of a new member. The first real one finds that there was life before.
    void OnComing(Uid uid);
    void OnJoined(Uid uid);
    void OnTurnedAway(Uid uid);
    void OnApplied(Uid uid);
    void OnInvited(Uid guest, Uid member);
    void OnSaid(Uid uid);
    void OnAsked(Uid uid, int requestId);
    void OnHelped(Uid helper, Uid asker);

private:
    using What = PlannedDeed::What;
    using Sentences = std::span<const char* const>;
    enum Reason { Chatting, Answering };

    static void CatchUp(StandInServer& server, SavedTeam& team, std::int64_t now);
    void Do(const PlannedDeed& plan);
    void FollowWhim();
    void FollowWish();
    void ComeToTheDoor();
    void Plan(What deed, int earliest, int latest, Uid actor = "", Uid about = "", int requestId = 0);
    bool IsPlanned(What deed) const;

    void Greet(Uid uid, Uid other);
    void Answer(Uid uid, Uid other);
    /// What the day has brought, or just something.
    void Chat(Uid uid, Uid listener);
    /// Says a sentence that isn't in the chat yet. To answer somebody, a player may also repeat what another
    /// has said days ago. Gives false, and says nothing, when no sentence is left or the player had the last
    /// word.
    bool SayAnew(Uid uid, Sentences choice, Uid filling, Reason reason = Chatting);
    bool IsLastWord(Uid uid) const;
    bool IsQuiet() const; ///< none of them has spoken for a day
    const InventedWords& Words() const;
    std::string NameOf(Uid uid) const;

    /// From 0 to below `sides`.
    int Throw(int sides);
    /// The invented members: first those who play now, in another order each time, then the others as they
    /// will.
    std::vector<std::string> Cast();
    std::vector<std::string> WhoPlaysNow();
    bool HasRealMember() const;

    TeamChanges& _life;
};
