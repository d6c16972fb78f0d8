#pragma once

#include "standin/teams/SavedTeams.h"

#include <span>

struct InventedWords;
class StandInServer;
class StandInTeams;
class TeamLife;

/// What the invented players do in a team where somebody real can see it. Each thing that happens makes
/// plans, a few seconds or minutes ahead, and between those they have whims. Whoever sleeps or is out just
/// then does theirs when they play the next time; only to help they need but be awake. They go through
/// TeamLife like anybody, so a plan that has lost its sense is refused and forgotten.
class InventedTeams {
public:
    using Uid = const std::string&;

    /// The teams that are there from the start.
    static void Found(const StandInTeams& teams, std::int64_t firstStart);
    /// Follows the player's language, unless somebody real has given the team a name of its own.
    static void Translate(SavedTeam& team);
    /// Carries out what is due, each deed at its own time.
    static void CatchUp(StandInServer& server);

    explicit InventedTeams(TeamLife& life)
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
    /// What comes to their mind and nobody has said as far back as the chat goes: who has nothing new to say
    /// says nothing, nor does who had the last word. But who waits for an answer gets one: when all were
    /// given before, it is the one that was given longest ago, though never by the same player.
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

    TeamLife& _life;
};
