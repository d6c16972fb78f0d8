/*
 * Prepares the profile when the player's data is requested, and stores later changes to name,
 * avatar, settings and statistics. Info sets up a new player or fills the daily chests for a known
 * one, then settles ended offers and puts the user and global records into the answer. The other
 * handlers write the values of their request into the profile, and SetAvatar also returns the
 * changed record.
 */
#include "config/Settings.h"
#include "config/events/MarathonChests.h"
#include "config/levels/LevelWinRates.h"
#include "foundation/UtilsCollections.h"
#include "net/operations/UserOperations.h"
#include "service/local/LocalHandler.h"
#include "service/local/LocalServiceProvider.h"
#include "service/local/handlers/OfferMerge.h"

// Handlers for the player's own data: the profile at the start, name, avatar, settings and statistics.

namespace {
void CreateNewUser(BaseApiResponse& profile) {
    const Settings& settings = *Game::Settings;
    profile.GetUser().RegisterTime = GameTime::Now();
    profile.GetLevelData().LevelId = 1;
    profile.GetLivesInfo() = {};
    profile.GetItems().AddItems(settings.StartItems);
    profile.GetLocations().Current = 1;
    profile.GetUserStateData().State = "unknown";
    profile.GetUserStateData().LevelDifficulty = static_cast<int>(LevelCurveDifficulty::MEDIUM);
    // The first entry names std::pair because the element type of the list can't be deduced from
    // bare braces.
    for (const auto& [key, value] : {std::pair{"levels_for_win_rate", settings.LEVELS_FOR_WIN_RATE},
                                     {"win_rate_koef", settings.WIN_RATE_KOEF},
                                     {"win_rate_koef_2", settings.WIN_RATE_KOEF_2},
                                     {"levels_for_calc_koef", settings.LEVELS_FOR_CALC_KOEF}})
        profile.GetSettings()[key] = Json::Parse(WriteJson(value)); // 0.7, not the double nearest to 0.7f
}

/// Fills the daily chests. The player will get one of the suitable rewards with the highest weight. The other
/// chests only show what they might have held.
void CheckMarathon(BaseApiResponse& profile) {
    // If the clock was ahead when the player took the last chest, the noted time may lie in the future. The
    // next chests would have to wait until then.
    std::int64_t& last = profile.GetMarathon().LastReceiveTime;
    last = std::min(last, GameTime::Now());

    const auto chests = Game::Static->MarathonChests->GenerateRewards(profile);
    // Points into `chests`, which must therefore stay unchanged as long as a choice is in use.
    struct Choice {
        const std::vector<MarathonRewardFiltered>* chest = nullptr;
        const MarathonRewardFiltered* reward = nullptr;
    };
    std::vector<Choice> best;
    for (const auto& chest : chests)
        for (const MarathonRewardFiltered& reward : chest) {
            // A heavier reward empties the list and an equal one joins it. Weights of 3, 5, 5 and
            // 2 leave the two rewards with 5, and one of them is drawn below.
            if (!best.empty() && reward.Weight > best.front().reward->Weight) best.clear();
            if (best.empty() || reward.Weight == best.front().reward->Weight)
                best.push_back({&chest, &reward});
        }
    if (best.empty()) return LogMessage("No Marathon chests");

    const auto [ownChest, own] = UtilsCollections::RandomElement(best);
    std::vector<std::vector<ItemCount>> others;
    // Chests are compared by address, so another chest with the same contents still counts as a
    // different one.
    for (const auto& chest : chests)
        if (&chest != ownChest && !chest.empty())
            others.push_back(UtilsCollections::RandomElement(chest).Reward);
    // Two other chests must be filled, so at least three in all. With fewer, the function returns
    // before it changes the stored rewards.
    if (others.size() < 2)
        return LogMessage(
            Format("CheckMarathon error; userGot = {}; allOther.Count = {}", own->ToString(), others.size()));

    ServerMarathon& marathon = profile.GetMarathon();
    // TakeMarathonChest gives this reward to the player later and then clears it.
    marathon.UserReward = own->Reward;
    marathon.OtherRewards = std::move(others);
    // Without an advert both fields are emptied, so that the values of an earlier chest don't
    // remain.
    const bool hasAdvert = own->AdvertOptions.AdType != 0;
    marathon.AdType = hasAdvert ? std::optional(own->AdvertOptions.AdType) : std::nullopt;
    marathon.Multiplier = hasAdvert ? std::optional(own->AdvertOptions.Multiplier) : std::nullopt;
}

void Info(LocalCall& call) {
    // A user record without a level also belongs to a new player.
    if (!ProfileStore::IsUsable(call.profile.User.Get())) {
        call.server.IsRegister = true;
        CreateNewUser(call.profile);
    }
    // A player who has just been registered gets no daily chests in this call.
    if (!call.server.IsRegister) CheckMarathon(call.profile);
    OfferMerge::PayStepsOfEndedOffers(call);
    call.profile.GetRemote();
    call.profile.GetInfo().Register = call.server.IsRegister;
    // Comes last so that the answer includes the changes made above to these records.
    call.response.User = call.profile.User;
    call.response.Global = call.profile.Global;
}

void SetSettings(LocalCall& call, const SettingsSetOperation::Request& request) {
    // Keys that the request doesn't name keep their values.
    for (const auto& [key, value] : request.Settings) call.profile.GetSettings()[key] = value;
}

// An empty name leaves the stored one in place, so a request can change just one of the two.
void SetName(LocalCall& call, const UserNameOperation::Request& request) {
    if (!request.FirstName.empty()) call.profile.GetInfo().FirstName = request.FirstName;
    if (!request.LastName.empty()) call.profile.GetInfo().LastName = request.LastName;
}

void SetAvatar(LocalCall& call, const SaveAvatarOperation::Request& request) {
    ServerUserInfo& info = call.profile.GetInfo();
    info.AvatarId = request.AvatarId;
    info.AvatarFrameId = request.FrameId;
    call.response.GetInfo() = info;
}

void SaveStats(LocalCall& call, const SaveUserInfoStatsOperation::Request& request) {
    if (!request.Info) return;
    using Info = ServerUserInfo;
    Info& info = call.profile.GetInfo();
    info.UserRegistrationDate = request.Info->UserRegistrationDate;
    // Only these counters are taken, so a name or avatar in the request has no effect here. Values
    // are replaced and not summed: a stored 4 and a sent 6 give 6.
    for (const auto counter :
         {&Info::level_end_try_1, &Info::cmmnt_items_request_add_21, &Info::cmmnt_items_request_get_21,
          &Info::cmmnt_items_request_add_81, &Info::cllsuse_2, &Info::cllsuse_3, &Info::locations_end,
          &Info::league_all_score, &Info::league_max_score, &Info::league_place_1, &Info::league_score})
        info.*counter = (*request.Info).*counter;
}

// The constant exists for its initialiser, which passes the handlers to LocalHandler::Know when
// the program starts.
const bool KNOWN = LocalHandler::Know({
    Handle<UserInfoOperation, Info>(),
    Handle<SettingsSetOperation, SetSettings>(),
    Handle<UserNameOperation, SetName>(),
    Handle<SaveAvatarOperation, SetAvatar>(),
    Handle<SaveUserInfoStatsOperation, SaveStats>(),
});
} // namespace
