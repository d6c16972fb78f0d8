#pragma once

#include "gameplay/level/GameStats.h"
#include "net/operations/LevelOperations.h"

/// Leads the player from the play button into a level, and back to the menu. Code that can't include this
/// header calls it through `Game`, such as `Game::TryStartLevel()`.
class LevelRoad {
public:
    using Boosters = const std::vector<const Item*>&;

    static void TryStartLevel();
    /// Starts the player's next level, unless something prevents it, such as a lack of lives.
    static void StartLevel(Boosters levelBoosts);
    static void RestartLevel(Boosters levelBoosts);
    static void EndLevel(GameStats* stats);
    static void ExitGame(bool needSetMenu);
    /// Removes the board without reporting the level's end. After a reload, `DataLoader` reports the
    /// interrupted level.
    static void DropBoard();

    using EndAnswer = std::shared_ptr<LevelEndOperation::Response>;
    /// Reports the end of a level, and saves all that it brings in a single write, because the player may
    /// close the program at any time.
    static Promise<EndAnswer> ReportEnd(LevelEndOperation end);

    /// Plays a level as a test, whose result isn't counted. `mouseBonus` is the stage of the mouse bonus.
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
