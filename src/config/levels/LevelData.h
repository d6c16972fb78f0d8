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

/// One level as its maker wrote it: its sections of cells, what to collect, and what new chips to make. A
/// level that is being played is a Clone, because play uses up the rows above the board.
///
/// In the file all sections stand in one grid, from the bottom section up, parted by rows of border cells
/// with empty rows between them; Grid holds them cut apart.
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
    /// One move goes each second, not with each turn.
    bool TimeLevel = false;
    LevelWinRates WinRates;
    /// The sections are shown as one tall board.
    bool IsScroll = false;
    /// A snapshot of a running board, never a file: chips that always begin whole take what they have left.
    bool IsFromProgress = false;

    /// The sections, the bottom one first.
    std::vector<LevelGridSmart> Grid;

    void AfterRead() { ParseRawGrid(); }
    void ParseRawGrid() { Grid = ParseGrid(GridRaw, Height); }
    /// Rows from `height` on wait above the top section.
    static std::vector<LevelGridSmart> ParseGrid(const LevelGridSmart::Columns& gridRaw, int height);
    /// The way back: sets the raw grid and its measures from the sections.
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
    /// In a group whose chips come in during play.
    bool HasFallingChip(ChipType type) const;
    bool HasFallingChip(std::span<const ChipType> types) const;
    /// What lies in some cell or may fall in, by number.
    std::vector<ChipType> GetAllUniqChipTypes() const;

    std::vector<LevelGoal> GetGoals(int gridIndex) const;
    bool HasGoal(ChipType type) const;
    bool HasChipInGoals(ChipType type, int gridIndex) const;
    /// Played for money; it cannot be lost.
    bool IsBonusLevel() const;
    bool HasWinRateCurve() const { return !WinRates.Curves.empty(); }

    // --- What the configuration says of it ---

    bool IsTutorLevel() const;
    LevelDifficulty Difficulty() const;
    /// As it counts for this player. It stays what it was when first asked for, whatever league begins or
    /// ends.
    LevelDifficulty GameDifficulty() const;
    static inline ModelCall<bool()> IsPlayerInLeague;
    const LevelDifficultyFactors& DifficultyFactors() const;
    const LevelDifficultyFactors& GameDifficultyFactors() const;
    float MaxWinRateByDifficulty() const;

private:
    mutable std::optional<LevelDifficulty> _gameDifficulty;
};
