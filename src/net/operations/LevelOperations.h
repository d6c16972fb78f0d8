#pragma once

#include "config/items/ItemCount.h"
#include "config/levels/LevelGoal.h"
#include "config/levels/LevelWinRates.h"
#include "net/operations/Operation.h"
#include "net/operations/TryAgainParams.h"
#include "net/records/MoveReports.h"

// Operations for playing levels.

/// Begins an attempt at a level. The device answers, and reports the answer to the server in the journal.
struct LevelStartOperation : Operation {
    struct Request : BaseApiRequest {
        int Level = 0;
        int MouseBonus = 0; ///< the stage of the mouse bonus: see UserWinBonusData
        LevelCurveDifficulty CurveDifficulty;
        int CurveDifficultyServer = 0;
        std::vector<int> Boosts;
        bool NeedComplication = false;
        RECORD(Request);
    };
    struct Response : BaseApiResponse {
        std::string chs;
        std::int64_t lvl_ver = 0;
        int rs = 0; ///< 1 if the level has started
        int t = 0;
        std::optional<float> OutWinRate;
        std::optional<float> NeedWinRate;
        std::optional<float> WinRateKoef;
        std::optional<float> NeedWinRateMultKoef;
        std::optional<float> IqWinRateKoef;
        std::optional<int> MinTry;
        std::optional<int> MaxTry;
        std::optional<int> LevelsLeft;
        std::optional<int> Attempts;
        std::optional<int> AddAttempts;
        std::optional<float> MinWinRate;
        std::optional<float> MaxWinRate;
        std::optional<float> MaxWinRateByLevels;
        std::optional<int> SectionId;
        std::optional<int> LeagueRound;
        int Type = 0; ///< 1 ordinary, 2 tutorial, 3 bonus level
        int LevelsWinInCurrentSession = 0;
        int TryAgainBoughtTimes = 0;
        bool TryAgainNeedAdOff = false;
        int TryAgainBoughtStopCheckingLevel = 0;
        std::string LevelProbsMinWinrate;
        std::string LevelSectionsMinWinrate;
        std::string LevelSectionsMaxWinrate;
        int ResultLevelDifficulty = 0; ///< the server's number for the attempt's LevelCurveDifficulty
        RECORD(Response);
    };
    LevelStartOperation(int level, int mouseBonus, LevelCurveDifficulty difficulty, std::vector<int> boosts,
                        bool needComplication);
    OPERATION(LevelStartOperation);
};

/// Reports the end of a level. The device also stores this request while the level runs. If the program ends
/// or reloads meanwhile, the next load sends the stored request.
struct LevelEndOperation : Operation {
    /// The `Action` of a stored request, which is sent when the game loads again.
    static constexpr const char* AfterRestart = "lvlend_rest";

    struct Request : BaseApiRequest {
        std::string Hash;
        std::int64_t LevelVersion = 0;
        int Level = 0;
        int Result = 0; ///< a GameResult
        int Money = 0;
        std::vector<ItemCount> AdditionalReward;
        OrderedMap<int, int> CollectedForOffer; ///< the number of chips, by the offer's id
        int X = 0;
        int Difficulty = 0;
        bool IsBonus = false;
        std::vector<LevelGoal> Goals;
        int ShuffleCount = 0;
        int Moves = 0; ///< the number of moves at the start
        /// When the device stored this request; empty in a request that wasn't stored.
        std::optional<std::int64_t> TimeStart;
        std::optional<int> Multiplier;
        std::optional<int> MouseBonusStart;
        OrderedMap<int, MoveReportData> MovesReport;
        OrderedMap<int, MoveReportDataNeural> MovesReportNeural;
        bool ForceWin = false;
        std::vector<TryAgainParams> TryAgain;
        int AdsWatched = 0;
        bool WasTryAgainSeen = false;
        int TryAgainSeen = 0;
        std::optional<std::int64_t> TimeStartStats;
        std::optional<int> ItemsRewardPrice;
        int MovesLeft = 0;
        std::vector<int> InBoosts;
        std::vector<int> LevelBoosts;
        int MovesBought = 0;
        OrderedMap<int, int> ChipsCollected; ///< the number of chips, by ChipType

        /// When this attempt counts as played: when the request was stored, or else now.
        std::int64_t PlayedAt() const;

        Request& SetAsRestart() {
            Action = AfterRestart;
            return *this;
        }
        RECORD(Request);
    };
    struct Response : BaseApiResponse {
        int rs = 0;
        std::optional<bool> MouseBonusNewTtlPayer;
        std::optional<int> MouseBonusNewTtl;
        std::optional<int> Attempts;
        Maybe<HungerEventData> HungerLog;
        RECORD(Response);
    };
    OPERATION(LevelEndOperation);
};

/// Reports the use of a start booster.
struct LevelStartUseBoostOperation : Operation {
    struct Request : BaseApiRequest {
        int Level = 0;
        int BoostId = 0;
        bool IsFree = false;
        RECORD(Request);
    };
    LevelStartUseBoostOperation(int level, int boostId, bool isFree)
        : LevelStartUseBoostOperation(Request{.Level = level, .BoostId = boostId, .IsFree = isFree}) {}
    OPERATION(LevelStartUseBoostOperation);
};

/// Reports that the player got a booster for an advert on the loading screen. The booster is put on the
/// board, and not among the player's items.
struct LevelGetAdvertBoostOperation : Operation {
    struct Request : BaseApiRequest {
        RawJson Boost; ///< the item's entry in the table of items
        int BoostId = 0;
        RECORD(Request);
    };
    LevelGetAdvertBoostOperation(const AdOptions* adOptions, const Item* boost);
    OPERATION(LevelGetAdvertBoostOperation);
};

/// Gives the player more coins for a won level, after an advert.
struct LevelBonusAdOperation : Operation {
    struct Request : BaseApiRequest {
        int Money = 0; ///< the coins that the level has brought
        float Bonus = 0;
        RECORD(Request);
    };
    LevelBonusAdOperation(int money, float bonus, const AdOptions* adOptions)
        : LevelBonusAdOperation(Request{.Money = money, .Bonus = bonus}) {
        RequestObject().UpdateByAdOptions(adOptions);
    }
    OPERATION(LevelBonusAdOperation);
};

struct ClearLevelSectionsOperation : Operation {
    PLAIN_OPERATION(ClearLevelSectionsOperation);
};

struct LocalResetMovesOperation : Operation {
    PLAIN_OPERATION(LocalResetMovesOperation);
};
