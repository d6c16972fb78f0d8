#pragma once

class UserHungerBase;

/// Chooses at random how many players' pictures the hot kitchen's window shows, and how many of them fall
/// after a level. About a dozen pictures stand for a hundred players; there are never more pictures than
/// players.
class HungerCrowdNumbers {
public:
    static constexpr int START_USERS_AMOUNT = 11, JUMP_ROUND_USERS_COUNT = 3;

    /// How many pictures of other players the window shows: for the round as the player last saw it.
    static int Standing(const UserHungerBase& hunger);
    /// How many of the `standing` pictures fall in the step that the player hasn't seen yet.
    static int Falling(const UserHungerBase& hunger, int standing);
};
