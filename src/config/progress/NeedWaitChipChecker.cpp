/*
 * Tests a board against a list of awaited chips. The constructor turns the textual kinds into enum
 * values once; Check then passes each kind to the caller's callback, together with a test that
 * runs Passes on a single chip.
 */
#include "config/progress/NeedWaitChipChecker.h"

#include "engine/data/EnumText.h"

#include <algorithm>

RECORD_FIELDS(NeedWaitChipData, KEY("chip", ChipType), KEY("state", ChipState).OmitNull(),
              KEY("state_mode", ChipStateMode).OmitNull(), KEY("param", ChipParam).OmitNull(),
              KEY("param_mode", ChipParamMode).OmitNull());

namespace {
bool Compare(int value, std::string_view mode, std::optional<int> wanted) {
    // A condition without a number accepts any value, whatever its mode.
    if (!wanted) return true;
    if (mode == "<") return value < *wanted;
    if (mode == "<=") return value <= *wanted;
    if (mode == ">") return value > *wanted;
    if (mode == ">=") return value >= *wanted;
    return value == *wanted;
}
} // namespace

bool NeedWaitChipData::Passes(int state, int param) const {
    return Compare(state, ChipStateMode, ChipState) && Compare(param, ChipParamMode, ChipParam);
}

NeedWaitChipChecker::NeedWaitChipChecker(const std::vector<NeedWaitChipData>& data) {
    for (const NeedWaitChipData& chip : data)
        if (const auto type = ParseEnum<ChipType>(chip.ChipType)) _checkers.emplace_back(*type, chip);
}

bool NeedWaitChipChecker::Check(const HasChip& hasChip) const {
    // One chip has to meet both the state and the parameter of an entry. With no entries the
    // result is true.
    return std::ranges::all_of(_checkers, [&](const auto& awaited) {
        const auto& [type, chip] = awaited;
        return hasChip(type, [&chip = chip](int state, int param) { return chip.Passes(state, param); });
    });
}
