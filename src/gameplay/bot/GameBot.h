#pragma once

#include "engine/core/Promise.h"
#include "gameplay/level/GameStats.h"

#include <functional>

class Combination;
class CombinationCandidate;
class PlayfieldView;

enum class BotEnum { Regular = 0, Neural = 1, NeuralMatrix = 2 };

/// All runs of one level.
struct BotGameStats {
    Keep<LevelData> Level;
    std::vector<Keep<GameStats>> Stats;

    /// The share of runs that were won.
    float GetWinRate() const;
    /// Such as "5 COOKIE, 0 RED".
    static std::string GoalsLeft(const GameStats& stats);
};

/// Plays a level by itself, one move after the other: the level on the screen, or many in a row on a board of
/// its own, to learn how often it is won with a number of moves.
class GameBot : public Counted {
public:
    /// How often the bot plays the best move that it knows, instead of any.
    static inline float IQ = 0.7f;
    /// Whether any other move is at least one that serves a goal, while there is one.
    static inline bool MindsGoals = false;
    /// Makes it play "careless", "casual", "good" as it is, or "sharp". False for any other word.
    static bool PlayLike(std::string_view player);
    /// The engine's speed while levels are played in a row. At exactly 100 the board runs headless; at any
    /// other speed it is shown, if the game has its interface.
    static inline float timeScale = 100;

    /// Names the folder for the reports of a run.
    static inline std::string LastBotTime = "_";

    /// Who plays levels in a row.
    static inline BotEnum BotType = BotEnum::Regular;

    static Keep<GameBot> CreateBot(PlayfieldView* playfieldView, BotEnum type = BotType);
    explicit GameBot(PlayfieldView* playfieldView);
    virtual BotEnum Type() const { return BotEnum::Regular; }

    /// Null when there is no move.
    using Candidate = std::shared_ptr<CombinationCandidate>;
    virtual Promise<Candidate> GetBestMoveCandidate();

    /// Hears the board after each move, as a level, and how many moves are spent.
    using Told = std::function<void(const LevelData&, int)>;
    /// Until the level is won or lost. Rejected when no move could be chosen. Against the clock it looks for
    /// each move as long as a person does.
    Promise<> Play(Told onEveryStep = nullptr);
    /// One move.
    Promise<> UserMove(Told onEveryStep = nullptr);

    /// On a headless board chips fall only when they are told to: lets everything fall, fill up and match
    /// until nothing changes.
    void Tick();

    // --- Levels in a row, each on a board of its own ---

    /// A copy of the level for a headless board, on which no time passes: one against the clock grants the
    /// moves that a person makes in its time.
    static Keep<LevelData> WithoutClock(const LevelData& level);

    static Promise<Keep<GameStats>> Play(Keep<LevelData> level, LevelStart start);
    using Progress = std::function<void(float share)>;
    using ToldRuns = std::function<void(const BotGameStats&)>;
    /// Hears after every run what share is done, and all runs so far.
    static Promise<BotGameStats> Play(Keep<LevelData> level, int count, LevelStart start,
                                      Progress onProgress = nullptr, ToldRuns onProgressWithStats = nullptr);
    /// Each level so often. Bonus levels, which can't be lost, count as won unless they are asked for.
    static Promise<std::vector<BotGameStats>> Play(std::vector<Keep<LevelData>> levels, int count,
                                                   bool needBonus, Progress onProgress = nullptr,
                                                   ToldRuns onTestOneLevelComplete = nullptr);
    /// One run that tells every move.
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
