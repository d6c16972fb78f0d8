#pragma once

#include "engine/core/Promise.h"
#include "gameplay/level/GameStats.h"

#include <functional>

class Combination;
class CombinationCandidate;
class PlayfieldView;

enum class BotEnum { Regular = 0, Neural = 1, NeuralMatrix = 2 };

/// The results of the runs of one level.
struct BotGameStats {
    Keep<LevelData> Level;
    std::vector<Keep<GameStats>> Stats;

    /// The share of runs that were won.
    float GetWinRate() const;
    /// What the goals of an attempt still need, as text: "5 COOKIE, 0 RED".
    static std::string GoalsLeft(const GameStats& stats);
};

/// Plays levels without a person: the level on the screen, or many in a row on a board of its own.
class GameBot : public Counted {
public:
    /// The probability, from 0 to 1, that the bot plays the best move that it finds instead of a random one.
    static inline float IQ = 0.7f;
    /// True if the bot chooses its random moves among those that help a goal, as long as there are any.
    static inline bool MindsGoals = false;
    /// Sets how well the bot plays: "careless", "casual", "good" (the default) or "sharp". False for any
    /// other word.
    static bool PlayLike(std::string_view player);
    /// The speed factor at which levels are played in a row. At exactly 100 the board is headless.
    static inline float timeScale = 100;

    /// The name of the folder into which the reports of a run are written.
    static inline std::string LastBotTime = "_";

    /// The kind of bot that plays levels in a row.
    static inline BotEnum BotType = BotEnum::Regular;

    static Keep<GameBot> CreateBot(PlayfieldView* playfieldView, BotEnum type = BotType);
    explicit GameBot(PlayfieldView* playfieldView);
    virtual BotEnum Type() const { return BotEnum::Regular; }

    /// The move that the bot has chosen, or null if it has found none.
    using Candidate = std::shared_ptr<CombinationCandidate>;
    virtual Promise<Candidate> GetBestMoveCandidate();

    /// A callback after each move. It gets the board as a level that begins in this state, and the number of
    /// moves spent.
    using Told = std::function<void(const LevelData&, int)>;
    /// Plays until the level is won or lost. Rejected if a prediction service gives no readable answer. In a
    /// level against the clock, the bot waits a few seconds before each move.
    Promise<> Play(Told onEveryStep = nullptr);
    /// Plays a single move. If the bot finds none, the level's result becomes LOSE.
    Promise<> UserMove(Told onEveryStep = nullptr);

    /// Lets chips fall and takes matches, until nothing changes any more. Needed on a headless board, where
    /// chips don't fall by themselves.
    void Tick();

    // --- Levels in a row, each on a board of its own ---

    /// Copies the level. If it is played against the clock, the copy has a number of moves instead.
    static Keep<LevelData> WithoutClock(const LevelData& level);

    static Promise<Keep<GameStats>> Play(Keep<LevelData> level, LevelStart start);
    using Progress = std::function<void(float share)>;
    using ToldRuns = std::function<void(const BotGameStats&)>;
    /// Plays the level `count` times. After each run, one callback gets the share of runs that are done, and
    /// the other gets the results so far.
    static Promise<BotGameStats> Play(Keep<LevelData> level, int count, LevelStart start,
                                      Progress onProgress = nullptr, ToldRuns onProgressWithStats = nullptr);
    /// Plays each level `count` times. Bonus levels count as won without being played, unless `needBonus` is
    /// true.
    static Promise<std::vector<BotGameStats>> Play(std::vector<Keep<LevelData>> levels, int count,
                                                   bool needBonus, Progress onProgress = nullptr,
                                                   ToldRuns onTestOneLevelComplete = nullptr);
    /// Plays the level once, and calls `onEveryStep` after each move.
    static Promise<> PlayForMovesSave(Keep<LevelData> level, Told onEveryStep, LevelStart start);

protected:
    static Candidate CandidateOf(const Combination& move);

    Ref<PlayfieldView> _playfieldView;

private:
    static Promise<Keep<GameStats>> PlayOnce(Keep<LevelData> level, LevelStart start, Told onEveryStep);
    bool MoveAll();
    bool MoveOnce();
    void SetAllLockedChips(bool locked);
};
