#pragma once

#include "core/ChipTypeForward.h"

#include <optional>
#include <string>
#include <vector>

class CheckedSection;

/// What a level's maker must know of a kind of chip: its size, and what it means for the goals.
struct ChipTypeMetaInformation {
    ChipType Type;
    /// As the makers of levels call it; "" for what they never meet.
    const char* Name = "";
    int Width = 1, Height = 1;
    /// Taken by ordinary hits.
    bool IsRemovable = true;
    /// What one chip counts for its goal.
    int DestroyCount = 1;
    bool NeedBeInGoals = true;
    /// A section with it needs a goal of this other kind.
    ChipType NeedChipTypeInGoals{};
    bool NeedToCheckInGoals = true;
    /// The kinds that make this kind, and those that this kind makes.
    std::vector<ChipType> Generators = {}, GeneratingChips = {};
    /// The kinds that count for a goal of this kind, where this kind itself doesn't.
    std::vector<ChipType> ChipTypesThatCollectThis = {};
    /// A rule of its own, which complains to the section.
    void (*Checker)(const CheckedSection&, ChipType type, int state, int param) = nullptr;
    /// How many more its goal must ask for than lie on the board.
    int (*NeedCountInGoalFunc)(const CheckedSection&) = nullptr;

    static const std::vector<ChipTypeMetaInformation>& ALL();
    /// Null for a number that is no kind.
    static const ChipTypeMetaInformation* GetMeta(ChipType type);
    static std::string GetChipName(ChipType type);

    /// What a goal of this kind must ask for; nothing when the section makes more, or never runs out of them.
    std::optional<int> GetNeedCountInGoal(const CheckedSection& section) const;
};
