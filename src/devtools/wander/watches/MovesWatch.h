#pragma once

#include "devtools/wander/watches/Watch.h"

class GameStats;
class Operation;
struct BaseResponse;

/// Moves that are bought, for money or for coins, reach the board, and once. They are no item: they are only
/// owed while the attempt that they were bought in is neither won nor given up.
class MovesWatch : public Watch {
public:
    explicit MovesWatch(Walk& walk);

    void AfterStep() override;

private:
    struct Debt {
        std::string product; ///< none for coins and adverts
        int moves;
        Ref<GameStats> attempt;
    };

    /// Their moves are given together, when the player has seen enough.
    static bool IsOfAdvertsInRow(const Debt& debt);
    void FollowAttempt();
    /// The store's moves are owed from when the payment is credited until it has had its follow-up.
    void OnCredited(int position);
    static bool IsUnderWay(const std::string& product);
    void OnAnswered(const Operation& operation, const BaseResponse& answer);
    void OnMoves(int moves);

    std::vector<Debt> _debts;
    Ref<GameStats> _attempt, _ended; ///< the latter was won or given up, and may still be shown
    int _moves = 0, _timesGiven = 0; ///< as last seen in it
};
