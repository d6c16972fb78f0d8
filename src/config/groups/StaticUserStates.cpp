#include "config/groups/StaticUserStates.h"

#include "core/Utils.h"
#include "engine/device/Device.h"
#include "net/records/BaseApiResponse.h"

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
    return (!from || value >= *from) && (!to || value <= *to);
}
int Setting(BaseApiResponse& profile, std::string_view key) {
    const Json* value = profile.GetSettings().Find(key);
    return value ? Utils::Parse<int>(*value) : 0;
}
} // namespace

bool StaticUserStatesData::Fits(BaseApiResponse& profile) const {
    const ServerLevelData& level = profile.GetLevelData();
    const ServerUserBank& bank = profile.GetUserBank();
    const int version = Utils::ConvertVersion(Device::About().version);
    const bool stopChecking = Setting(profile, "try_again_bought_stop_checking") > 0;
    return IsBetween(level.LevelId, StartLevel, EndLevel) &&
           IsBetween(Setting(profile, "try_again_bought_times"), TryAgainBoughtTimes, TryAgainBoughtTimes) &&
           stopChecking == TryAgainBoughtStopChecking.value_or(stopChecking) &&
           IsBetween(bank.FixedPayCount(), StartPayCount, EndPayCount) &&
           IsBetween(bank.FixedBuyWeightSum(), StartPaySum, EndPaySum) &&
           IsBetween(profile.GetUserAdvertsData().BuyMovesWatched.value_or(0), StartWasAdverts,
                     EndWasAdverts) &&
           IsBetween(level.LevelPlayedCorrected() - bank.LevelLastPay.value_or(0), StartLevelsFromPayment,
                     EndLevelsFromPayment) &&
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
