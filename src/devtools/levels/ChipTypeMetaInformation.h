#pragma once

#include "core/ChipTypeForward.h"

#include <optional>
#include <string>
#include <vector>

class CheckedSection;

/// The properties of a kind of chip that the checks of level design use.
struct ChipTypeMetaInformation {
    ChipType Type;
    /// The Russian name that level designers use; "" if the kind has none.
    const char* Name = "";
    int Width = 1, Height = 1;
    /// False for machines that no hit takes off the board, such as the toaster.
    bool IsRemovable = true;
    /// The number that one chip of this kind counts for its goal, such as 10 for a dishwasher with 10 dishes.
    int DestroyCount = 1;
    bool NeedBeInGoals = true;
    /// Another kind for which a section needs a goal if it has chips of this kind.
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

    /// The number that a goal of this kind must ask for. Nothing if any number is allowed, as when new chips
    /// of this kind keep coming.
    std::optional<int> GetNeedCountInGoal(const CheckedSection& section) const;
};
