#pragma once

#include "devtools/wander/watches/Watch.h"

class GameStats;
class Operation;
struct BaseResponse;

/// Checks that the moves which a player buys in a level, or gets for an advert, are added to the level
/// exactly once. They are due only until the attempt at the level is won or given up.
class MovesWatch : public Watch {
public:
    explicit MovesWatch(Walk& walk);

    void AfterStep() override;

private:
    struct Debt {
        std::string product; ///< empty if the moves were paid for by coins or an advert
        int moves;
        Ref<GameStats> attempt;
    };

    /// True if these moves are from adverts and may still have to wait. The moves of adverts in a row are
    /// added to the level together, after the last one.
    static bool IsOfAdvertsInRow(const Debt& debt);
    void FollowAttempt();
    /// Called when a payment is credited. Notes the moves that the player has paid for, if any.
    void OnCredited(int position);
    static bool IsUnderWay(const std::string& product);
    void OnAnswered(const Operation& operation, const BaseResponse& answer);
    void OnMoves(int moves);

    std::vector<Debt> _debts;
    /// The attempt at a level on the screen, and the last one that was won or given up. Both can be the same.
    Ref<GameStats> _attempt, _ended;
    int _moves = 0, _timesGiven = 0; ///< the last known values of the running attempt
};
