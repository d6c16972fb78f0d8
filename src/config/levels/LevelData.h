#pragma once

#include "config/levels/LevelChipGroup.h"
#include "config/levels/LevelDifficulty.h"
#include "config/levels/LevelGoal.h"
#include "config/levels/LevelGridSmart.h"
#include "config/levels/LevelWinRates.h"
#include "core/UpCall.h"
#include "engine/core/Counted.h"

#include <optional>
#include <string>

class LevelDifficultyFactors;

/// A level's definition: its sections of cells, its goals, and the groups from which new chips are drawn. The
/// player plays a `Clone` of the level, because during play the rows above the board are used up.
///
/// In the file all sections stand in one grid (`GridRaw`), from the bottom one up. Between two sections there
/// are two rows of border cells, with empty rows between these. `Grid` has the sections one by one.
class LevelData : public Counted {
public:
    RECORD(LevelData);

    int Id = 0;
    int Move = 0;
    int Width = 0;
    int Height = 0;
    int HeightWithPredefined = 0;
    LevelGridSmart::Columns GridRaw;
    std::vector<LevelGoal> Goals;
    std::vector<LevelChipGroup> Groups;
    std::optional<std::string> Hash;
    std::int64_t Version = 0;
    float LastBotIQ = 0;
    std::optional<std::string> LastBotType;
    std::optional<int> LastEasyPort, LastMediumPort, LastHardPort;
    /// True for a level against the clock: every second costs a move, and swaps cost none.
    bool TimeLevel = false;
    LevelWinRates WinRates;
    /// True for a scrolling level: its board may be drawn smaller, and sections above the lowest one are
    /// shown a little higher on the screen.
    bool IsScroll = false;
    /// True if this is a snapshot of a running board, in which chips keep the damage that they already have.
    bool IsFromProgress = false;

    /// The level's sections, from the bottom one up.
    std::vector<LevelGridSmart> Grid;

    void AfterRead() { ParseRawGrid(); }
    void ParseRawGrid() { Grid = ParseGrid(GridRaw, Height); }
    /// Splits the grid of a level's file into sections. Rows from `height` on belong to the top section, but
    /// lie above the board: their chips come in during play.
    static std::vector<LevelGridSmart> ParseGrid(const LevelGridSmart::Columns& gridRaw, int height);
    /// Sets `GridRaw` and the level's sizes from the sections in `Grid`.
    void ParseGridListToRaw();
    Keep<LevelData> Clone() const;

    const LevelGridSmart* GetGridSmartData(int index) const;
    const LevelGridSmart::Columns* GetGrid(int index) const;
    CellDataPtr GetCell(int x, int y, int gridIndex) const;
    void SetCell(int x, int y, int gridIndex, CellDataPtr cell);

    int ChipsCount(ChipType type) const;
    int ChipsCount(ChipType type, int gridIndex) const;
    int ChipsCount(std::span<const ChipType> types, int gridIndex) const;
    int ChipsParamsCount(ChipType type, int gridIndex, int (*converter)(int) = nullptr) const;
    bool HasBlind(int gridIndex) const;
    bool HasChip(ChipType type, int gridIndex) const { return ChipsCount(type, gridIndex) > 0; }
    bool HasChip(std::span<const ChipType> types, int gridIndex) const {
        return ChipsCount(types, gridIndex) > 0;
    }
    bool HasChip(ChipType type) const { return ChipsCount(type) > 0; }
    bool HasChip(std::span<const ChipType> types) const;
    /// True if chips of this kind may come in at random during play.
    bool HasFallingChip(ChipType type) const;
    bool HasFallingChip(std::span<const ChipType> types) const;
    /// Lists the kinds of chips in the level's cells, and in the groups from which the board is refilled.
    std::vector<ChipType> GetAllUniqChipTypes() const;

    std::vector<LevelGoal> GetGoals(int gridIndex) const;
    bool HasGoal(ChipType type) const;
    bool HasChipInGoals(ChipType type, int gridIndex) const;
    /// True for a level in which the player collects coins. When the moves are used up, such a level is won.
    bool IsBonusLevel() const;
    bool HasWinRateCurve() const { return !WinRates.Curves.empty(); }

    // --- Difficulty, as the configuration's tables have it ---

    bool IsTutorLevel() const;
    LevelDifficulty Difficulty() const;
    /// The difficulty that counts for this player: `Event` for a member of a league, and otherwise the
    /// level's own. The answer of the first call is kept.
    LevelDifficulty GameDifficulty() const;
    static inline ModelCall<bool()> IsPlayerInLeague;
    const LevelDifficultyFactors& DifficultyFactors() const;
    const LevelDifficultyFactors& GameDifficultyFactors() const;
    float MaxWinRateByDifficulty() const;

private:
    mutable std::optional<LevelDifficulty> _gameDifficulty;
};
