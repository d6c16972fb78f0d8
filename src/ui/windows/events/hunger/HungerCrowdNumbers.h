#pragma once

class UserHungerBase;

/// A dozen faces stand for a room of a hundred. How many are shown, and how many fall at a step, is drawn
/// anew for each window; but there are never more of them than there are players.
class HungerCrowdNumbers {
public:
    static constexpr int START_USERS_AMOUNT = 11, JUMP_ROUND_USERS_COUNT = 3;

    /// Beside the player, as they last saw the room.
    static int Standing(const UserHungerBase& hunger);
    /// Of those, in the step that the player hasn't seen yet.
    static int Falling(const UserHungerBase& hunger, int standing);
};
