/*
 * Keeps the player's pass in the profile. Starting it resets points and taken rewards and saves
 * the thresholds; taking a reward marks its step; ending it works out what is still due from those
 * thresholds, pays that and clears the progress. These handlers and the cheats reach the pass
 * through `GetDataByType` and finish with `Report`. The premium flag can come from an owed
 * purchase, from a premium reward request or from a cheat.
 */
#include "config/items/Item.h"
#include "config/items/ItemCountExtension.h"
#include "net/operations/PassOperations.h"
#include "net/operations/TestOperations.h"
#include "service/local/LocalHandler.h"

// Handlers for the Café Pass, from its start to its end. At the end the player gets the rewards that were
// reached and not taken.

namespace {
// Creates the pass data if the profile has none yet, so callers get a reference that they can
// write to. Any type other than "cafe" throws.
ServerPassData& GetDataByType(LocalCall& call, const std::string& type) {
    if (type != "cafe") throw std::runtime_error("pass with " + type + " not defined");
    return call.profile.GetPasses().Cafe.Make();
}

// Copies the passes as they are now, so it has to come after the last change to the pass.
void Report(LocalCall& call) {
    call.response.GetPasses() = call.profile.GetPasses();
}

void StartPass(LocalCall& call, const EventRequest& request, PassStartOperation::Response& response) {
    ServerPassData& pass = GetDataByType(call, request.Type);
    pass.Id = request.Id;
    pass.TotalCount = 0;
    pass.IsEnded = false;
    // Premium that is still owed to the player is given to this pass, and the setting is cleared
    // so that it isn't given to the following one as well.
    pass.IsPremium = call.Setting(PassStartOperation::PremiumOwed) != 0;
    if (*pass.IsPremium) call.SetSetting(PassStartOperation::PremiumOwed, 0);
    pass.CollectedRewardsRegular = pass.CollectedRewardsPremium = OrderedMap<int, bool>();
    const auto& schedule = call.profile.GetPasses().Schedule;
    const auto entry = std::ranges::find(schedule, request.Id, &ServerScheduleItem::Id);
    // A pass that isn't in the schedule has no end time.
    pass.EndTime = entry == schedule.end() ? std::nullopt : std::optional(entry->TimeEnd);
    pass.SavedThresholdsData = Game::Static->BattlePass->GetByType(request.Type);
    response.EndTime = pass.EndTime;
    Report(call);
}

/// Makes the timed bonuses in `reward` last until the pass ends.
void FixBonusTime(std::vector<ItemCount>& reward, const ServerItems& items, std::int64_t passEnd) {
    const auto isTimed = [](const ItemCount& entry) { return entry.Item() && entry.Item()->IsTimeItem(); };
    for (ItemCount& entry : reward) {
        // For a timed item the count in `items` is the time until which it runs. If it is 1000
        // now, the bonus runs until 1300 and the pass ends at 2000, the entry gets 700. If the
        // pass ends at 1200, the result is -100, and the entry is removed below.
        const std::int64_t runsUntil = std::max<std::int64_t>(GameTime::Now(), items.GetCount(entry.ItemId));
        if (isTimed(entry)) entry.Count = static_cast<int>(passEnd - runsUntil);
    }
    std::erase_if(reward, [&](const ItemCount& entry) { return isTimed(entry) && entry.Count <= 0; });
}

/// Notes that a purchase has unlocked the premium rewards. Without this note, a purchase that is continued
/// after a restart would unlock those of the next pass, too.
void MarkPassGranted(LocalCall& call, const std::string& type) {
    // The request names no product, so the purchase is found by its pass type and its paid flag.
    for (auto& [productId, stored] : call.profile.MetaPayments)
        if (stored.MetaPayment["pass_type"].Text() == type && stored.MetaPayment["paid"].Flag())
            stored.MetaPayment.Set("granted", true);
}

void TakeReward(LocalCall& call, const PassRewardOperation::Request& request,
                PassRewardOperation::Response& response) {
    ServerPassData& pass = GetDataByType(call, request.Type);
    // A reference into the saved map, so setting it below records the step. Regular and premium
    // rewards have separate maps, so the same step can be taken once in each.
    bool& isTaken =
        (request.Premium ? pass.CollectedRewardsPremium : pass.CollectedRewardsRegular)[request.ThresholdId];
    if (isTaken)
        throw std::runtime_error(
            Format("pass threshold {} ({}) already taked", request.ThresholdId, request.Premium));
    isTaken = true;
    if (request.Premium) pass.IsPremium = true;

    std::vector<ItemCount> reward = request.Reward;
    ServerItems& items = call.profile.GetItems();
    // Premium step 0 is treated as the purchase itself: its timed bonuses are fitted to the pass,
    // and the payment is marked as granted.
    if (request.Premium && request.ThresholdId == 0) {
        FixBonusTime(reward, items, pass.EndTime.value_or(0));
        MarkPassGranted(call, request.Type);
    }
    if (!reward.empty()) call.DropItems(reward);
    // Runs after the drop, so that `items` already contains the lives upgrade when the lives are
    // filled up.
    if (std::ranges::any_of(reward, [](const ItemCount& entry) {
            return entry.Item() && entry.Item()->Type == ItemType::LIVES_UPGRADE;
        })) {
        call.profile.GetLivesInfo().AddFull(items);
        response.GetLivesInfo() = call.profile.GetLivesInfo();
    }
    response.EndTime = pass.EndTime;
    Report(call);
}

/// The rewards of a pass that the player has reached and not taken.
struct PayOut {
    std::vector<ItemCount> steps, cashbox;

    PayOut(const ServerPassData& pass, const StaticBattlePassData& track) {
        const bool isPremium = pass.IsPremium.value_or(false);
        // Both loops below use up the same points, so the cashbox gets what the steps have left.
        // With 25 points and steps of 10 each, the rest goes 15, 5, -5, and steps 0 and 1 are
        // reached.
        int pointsLeft = pass.TotalCount.value_or(0);
        const auto reaches = [&](const std::vector<int>& needs, int step) {
            // A step without a threshold costs nothing, and is reached as long as the points
            // haven't gone below 0.
            if (const int* need = ElementAt(needs, step)) pointsLeft -= *need;
            return pointsLeft >= 0;
        };
        for (int step = 0; step < track.RewardsCount(); ++step) {
            if (!reaches(track.Thresholds, step)) continue;
            // Rewards already taken are left out here, after `reaches` has subtracted the step's
            // points, so they still count towards the total.
            if (!pass.CollectedRewardsRegular.Get(step)) Add(steps, track.RewardRegular, step);
            if (isPremium && !pass.CollectedRewardsPremium.Get(step)) Add(steps, track.RewardPremium, step);
        }
        // With 20 points left after the steps and cashbox thresholds of 15, the first one is
        // reached with 5 left, and the second is not.
        for (int step = 0; isPremium && step < std::ssize(track.CashboxRewards); ++step)
            if (reaches(track.CashboxThresholds, step)) Add(cashbox, track.CashboxRewards, step);
        steps = ItemCountExtension::GetUniqueItemCounts(steps, false);
        cashbox = ItemCountExtension::GetUniqueItemCounts(cashbox, false);
    }

    static void Add(std::vector<ItemCount>& sum, const std::vector<std::vector<ItemCount>>& rewards,
                    int step) {
        // A step without a reward in this list adds nothing.
        if (const auto* reward = ElementAt(rewards, step))
            ItemCountExtension::MergeItemCounts(sum, ItemCountExtension::CheckAlternatives(*reward));
    }
};

void Pay(LocalCall& call, const PayOut& due, PassEndOperation::Response& response) {
    // `DropItems` puts its result at the end of `response.Drop`, from where it is moved to
    // `Reward`. With nothing due there would be no such entry to take, hence the check.
    if (!due.steps.empty()) {
        call.DropItems(due.steps);
        // UserPassBase reads these rewards from `Reward`, and not from `Drop`.
        response.Reward = response.Drop.back().Items;
        response.Drop.pop_back();
    }
    // Cashbox rewards go straight to the player's items, without a drop, and are listed separately
    // in `Cash`.
    if (!due.cashbox.empty()) {
        call.profile.GetItems().AddItems(due.cashbox);
        response.GetItems().InfoItems(call.profile.GetItems(), due.cashbox);
        response.Cash = due.cashbox;
    }
}

void EndPass(LocalCall& call, const EventRequest& request, PassEndOperation::Response& response) {
    ServerPassData& pass = GetDataByType(call, request.Type);
    const StaticBattlePassData* track = pass.SavedThresholdsData;
    // The thresholds saved at the start take precedence over the current ones, so the pass is
    // settled by the rules it began with.
    if (!track) track = Game::Static->BattlePass->GetByType(request.Type);
    // Has to happen before the reset below, which clears the points and the taken rewards. A pass
    // that has already ended isn't paid a second time.
    if (track && !pass.Ended()) Pay(call, PayOut(pass, *track), response);

    pass.Id = request.Id;
    pass.IsEnded = true;
    pass.TotalCount.reset();
    pass.IsPremium.reset();
    pass.CollectedRewardsRegular = pass.CollectedRewardsPremium = nullptr;
    Report(call);
}

void Cheat(LocalCall& call, const PassCheatOperation::Request& request) {
    ServerPassData& pass = GetDataByType(call, request.Type);
    // The meaning of `Data` depends on the action: points, an end time, or 1 for premium.
    switch (request.CheatAction) {
    case PassCheatAction::Clear:
        // Resets the saved thresholds and the end time too, not just the progress.
        pass = {};
        pass.Id = -1;
        break;
    case PassCheatAction::Scores:
        pass.TotalCount = static_cast<int>(request.Data);
        break;
    case PassCheatAction::EndTime:
        pass.EndTime = request.Data;
        break;
    case PassCheatAction::Active:
        pass.IsPremium = request.Data == 1;
        break;
    }
    Report(call);
}

void TakePassTeamGift(LocalCall& call, const LocalPassCmmntGiftOperation::Request& request) {
    // The gift comes from the current configuration and not from the thresholds saved in the pass,
    // so it needs no running pass.
    if (const StaticBattlePassData* track = Game::Static->BattlePass->GetByType(request.Type))
        call.DropItemsServerAdd(track->Community.Rewards);
}

const bool KNOWN = LocalHandler::Know({
    Handle<PassStartOperation, StartPass>(),
    Handle<PassRewardOperation, TakeReward>(),
    Handle<PassEndOperation, EndPass>(),
    Handle<PassCheatOperation, Cheat>(),
    Handle<LocalPassCmmntGiftOperation, TakePassTeamGift>(),
});
} // namespace
