#pragma once

#include "config/levels/LevelData.h"
#include "foundation/Format.h"

/// One section of a level, for the checks of level design. The checks add their complaints to `Errors`.
class CheckedSection {
public:
    const LevelData& Level;
    const int Index;
    std::vector<std::string>& Errors;

    int Count(ChipType type) const { return Level.ChipsCount(type, Index); }
    bool Has(ChipType type) const { return Count(type) > 0; }
    bool Falls(ChipType type) const { return Level.HasFallingChip(type); }
    /// The number that the section's goal of this kind asks for; nothing if the section has no such goal.
    std::optional<int> Goal(ChipType type) const {
        for (const LevelGoal& goal : Level.Goals)
            if (goal.Id() == type && goal.GridIndex() == Index) return goal.ChipCount();
        return {};
    }

    template <class... Values>
    void Complain(std::string_view pattern, const Values&... values) const {
        Errors.push_back(Format("[{}.{}] ", Level.Id, Index) + Format(pattern, values...));
    }
};
