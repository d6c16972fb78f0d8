#pragma once

#include "standin/teams/SavedTeams.h"

#include <span>

struct InventedWords;
class StandInServer;
class StandInTeams;
class TeamChanges;

/// Lets invented players act in the teams that real players join. The invented players plan answers to what
/// happens there, and every hour or two something unasked, a "whim". Invented players act through
/// TeamChanges, as real players do. A plan that is refused there is dropped.
class InventedTeams {
public:
    using Uid = const std::string&;

    /// Founds the teams of invented players that exist from the start.
    static void Found(const StandInTeams& teams, std::int64_t firstStart);
    /// Translates the team's name and description, and the invented players' lines in its chat, into the
    /// language `InventedWords::Spoken`. Does nothing if a real player has chosen the name or the
    /// description.
    static void Translate(SavedTeam& team);
    /// Carries out all plans of invented players that are due, and removes from the teams what is out of
    /// date.
    static void CatchUp(StandInServer& server);

    explicit InventedTeams(TeamChanges& life)
        : _life(life) {}

    /// Called before the team hears of a new member. If that is the first real one, the invented members
    /// first write what they would have written in the last days, so that the chat isn't empty.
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
    /// Lets a player write at most once a day: about what has happened to them today, or else about anything
    /// that fits now.
    void Chat(Uid uid, Uid listener);
    /// Writes a sentence that isn't in the chat yet. If none is left and `reason` is `Answering`, repeats one
    /// that another player wrote days ago. False if nothing was written.
    bool SayAnew(Uid uid, Sentences choice, Uid filling, Reason reason = Chatting);
    bool IsLastWord(Uid uid) const;
    bool IsQuiet() const; ///< no invented player has written for a day
    const InventedWords& Words() const;
    std::string NameOf(Uid uid) const;

    /// A pseudo-random number from 0 to below `sides`.
    int Throw(int sides);
    /// The team's invented members. Those who play now come first, in random order, and then the others in
    /// the order in which they will play next.
    std::vector<std::string> Cast();
    std::vector<std::string> WhoPlaysNow();
    bool HasRealMember() const;

    TeamChanges& _life;
};
