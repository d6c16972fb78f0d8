/*
 * Decides whether a player changes from one state to another. A state goes through its rules in
 * order, and each rule compares the player's traits and the app's version with its own limits. The
 * first rule that fits names the new state, so the order of the rules in the data matters.
 */
#include "config/groups/StaticUserStates.h"

#include "config/PlayerTraits.h"
#include "core/Utils.h"
#include "engine/device/Device.h"

RECORD_FIELDS(StaticUserStatesData, KEY("slevel", StartLevel).OmitNull(), KEY("elevel", EndLevel).OmitNull(),
              KEY("try_again_bought_times", TryAgainBoughtTimes).OmitNull(),
              KEY("try_again_bought_stop_checking", TryAgainBoughtStopChecking).OmitNull(),
              KEY("spay", StartPayCount).OmitNull(), KEY("epay", EndPayCount).OmitNull(),
              KEY("spsum", StartPaySum).OmitNull(), KEY("epsum", EndPaySum).OmitNull(),
              KEY("sadvert", StartWasAdverts).OmitNull(), KEY("eadvert", EndWasAdverts).OmitNull(),
              KEY("spaylevel", StartLevelsFromPayment).OmitNull(),
              KEY("epaylevel", EndLevelsFromPayment).OmitNull(), KEY("min_ver", MinVersion).OmitNull(),
              KEY("max_ver", MaxVersion).OmitNull(), KEY("set_state", GoToState));
RECORD_FIELDS(StaticUserStatesState, KEY("id", Id), KEY("#id", ModelId), KEY("data", StateChangeData));

namespace {
template <class T>
bool IsBetween(T value, const std::optional<T>& from, const std::optional<T>& to) {
    // A missing bound leaves that side open: from 10 without an upper bound, 10 and 500 pass, but
    // 9 doesn't.
    return (!from || value >= *from) && (!to || value <= *to);
}
} // namespace

// The traits and the version are worked out anew for each rule that is tested. All conditions must
// hold, and the first one that fails ends the check.
bool StaticUserStatesData::Fits(BaseApiResponse& profile) const {
    const PlayerTraits player = PlayerTraits::Of(profile);
    const int version = Utils::ConvertVersion(Device::About().version);
    // `TryAgainBoughtTimes` is passed as both ends of a range, so it demands that exact number. A
    // missing `TryAgainBoughtStopChecking` is replaced by the player's own value, which makes the
    // comparison true. An empty version text means no limit.
    return IsBetween(player.level, StartLevel, EndLevel) &&
           IsBetween(player.triesNoted, TryAgainBoughtTimes, TryAgainBoughtTimes) &&
           player.stoppedChecking == TryAgainBoughtStopChecking.value_or(player.stoppedChecking) &&
           IsBetween(player.payCount, StartPayCount, EndPayCount) &&
           IsBetween(player.paySum, StartPaySum, EndPaySum) &&
           IsBetween(player.advertsWatched, StartWasAdverts, EndWasAdverts) &&
           IsBetween(player.levelsSincePayment, StartLevelsFromPayment, EndLevelsFromPayment) &&
           (MinVersion.empty() || version >= Utils::ConvertVersion(MinVersion)) &&
           (MaxVersion.empty() || version <= Utils::ConvertVersion(MaxVersion));
}

bool StaticUserStatesState::TryGetNextState(BaseApiResponse& profile, std::string& nextState) const {
    for (const StaticUserStatesData& way : StateChangeData)
        if (way.Fits(profile)) {
            nextState = way.GoToState;
            return true;
        }
    nextState = Id;
    return false;
}
