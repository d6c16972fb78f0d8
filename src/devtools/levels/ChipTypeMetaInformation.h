#pragma once

#include "core/ChipTypeForward.h"

#include <optional>
#include <string>
#include <vector>

class CheckedSection;

/// The properties of a kind of chip that the checks of level design use.
struct ChipTypeMetaInformation {
    ChipType Type;
    /// The Russian name for the messages of the level checks; "" if the kind has none.
    const char* Name = "";
    int Width = 1, Height = 1;
    /// False for machines that no hit takes off the board, such as the toaster.
    bool IsRemovable = true;
    /// How much one chip of this kind counts for its goal in the level checks, such as 10 for a dishwasher.
    int DestroyCount = 1;
    bool NeedBeInGoals = true;
    /// A section with chips of this kind must have this other kind as a goal, such as ice cream for an
    /// ice-cream bucket.
    ChipType NeedChipTypeInGoals{};
    bool NeedToCheckInGoals = true;
    /// `Generators` are the kinds that make a varying number of chips of this kind.
    std::vector<ChipType> Generators = {}, GeneratingChips = {};
    /// The kinds whose chips count for a goal of this kind. If the list is empty, chips of this kind count.
    std::vector<ChipType> ChipTypesThatCollectThis = {};
    /// Checks a rule for chips of this kind, and adds complaints to the section. Null if there is no such
    /// rule.
    void (*Checker)(const CheckedSection&, ChipType type, int state, int param) = nullptr;
    /// Calculates how many chips a goal of this kind must ask for in addition to those on the board, such as
    /// the cats in closed boxes. Null if there are no additional chips.
    int (*NeedCountInGoalFunc)(const CheckedSection&) = nullptr;

    static const std::vector<ChipTypeMetaInformation>& ALL();
    /// The properties of this kind; null if no kind has this number.
    static const ChipTypeMetaInformation* GetMeta(ChipType type);
    static std::string GetChipName(ChipType type);

    /// The number that a goal of this kind must ask for. Nothing, for example, if new chips of this kind fall
    /// in.
    std::optional<int> GetNeedCountInGoal(const CheckedSection& section) const;
};
