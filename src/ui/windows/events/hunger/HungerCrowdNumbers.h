#pragma once

class UserHungerBase;

/// Chooses at random how many players' pictures the hot kitchen's window shows, and how many of them fall
/// after a level.
class HungerCrowdNumbers {
public:
    static constexpr int START_USERS_AMOUNT = 11, JUMP_ROUND_USERS_COUNT = 3;

    /// How many pictures of other players the window shows when it opens.
    static int Standing(const UserHungerBase& hunger);
    /// How many of the `standing` pictures of players fall after a level.
    static int Falling(const UserHungerBase& hunger, int standing);
};
