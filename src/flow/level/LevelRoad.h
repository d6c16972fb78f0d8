#pragma once

#include "gameplay/level/GameStats.h"
#include "net/operations/LevelOperations.h"

/// The way from the play button into a level and back to the menu. Those who can't include it call it through
/// Game: Game::TryStartLevel() and the like.
class LevelRoad {
public:
    using Boosters = const std::vector<const Item*>&;

    static void TryStartLevel();
    /// Refused without a life, and while another level runs or starts.
    static void StartLevel(Boosters levelBoosts);
    static void RestartLevel(Boosters levelBoosts);
    static void EndLevel(GameStats* stats);
    static void ExitGame(bool needSetMenu);
    /// For a reload: the level is neither won nor lost.
    static void DropBoard();

    using EndAnswer = std::shared_ptr<LevelEndOperation::Response>;
    /// All that a win brings is saved in one write: the game may end at any time, and many leave it on the
    /// window that follows.
    static Promise<EndAnswer> ReportEnd(LevelEndOperation end);

    /// Costs nothing and gives nothing. `mouseBonus` is the stage of the win bonus.
    static void PlayLevelTest(const LevelData& level, std::optional<int> moves = {},
                              std::optional<float> simplification = {}, std::optional<int> mouseBonus = {});

private:
    static int LevelId();
    static Promise<> Start(Keep<LevelData> level, LevelStart start);
    static Promise<> Prepare(Keep<LevelData> level, Promise<> answered);
    static void MakeBoard();
    static void Play(const Keep<LevelData>& level, const Keep<GameStats>& stats);
    static void BackToMenu(const Failure& why);

    static Promise<EndAnswer> SendLevelEnd(Keep<GameStats> stats);
    static Promise<> Win(Keep<GameStats> stats);
    static Promise<> OfferMoreMoves(Keep<GameStats> stats);
    static Promise<> Lose(Keep<GameStats> stats);
    static Promise<> ShowEventsBeforeClose();
};
