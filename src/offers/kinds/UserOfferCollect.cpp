/*
 * Runs offers in which the player collects chips of one kind and takes a reward for each step.
 * Update merges the server's records into the steps, which stay sorted by Id, and the first step
 * not yet taken is the current one. Progress and rewards are worked out from that step. Init and
 * GetReward send an operation and then hand on the items in its answer.
 */
#include "offers/kinds/UserOfferCollect.h"

#include "core/GameLocalization.h"
#include "engine/data/EnumText.h"
#include "gameplay/level/GameStats.h"
#include "net/operations/OfferOperations.h"
#include "net/records/ServerOffers.h"
#include "net/records/TakeIfPresent.h"
#include "offers/UserOfferType.h"
#include "offers/UserOffers.h"
#include "profile/RewardScreens.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"

static const bool KNOWN =
    UserOfferType::Know<UserOfferCollectCoffeeGrinders>(UserOfferCollectCoffeeGrinders::TYPE);

// Tells which chip each collecting offer counts, by the offer's number. Empty while there is no
// player or the player has no offers.
static const bool KNOWN = GameStats::KindsForOffers.Answer([] {
    OrderedMap<int, ChipType> kinds;
    if (!Game::User || !Game::User->Offers) return kinds;
    for (const auto* offer : Game::User->Offers->GetAllByType<UserOfferCollectBase>())
        kinds[offer->Id] = offer->TargetChip;
    return kinds;
});

int CollectThreshold::CountNeed() const {
    // Index 0 stands for the free goal, and an index that PayCountsNeed lacks falls back to it
    // too. With FreeCountNeed 50 and PayCountsNeed {1: 30}, index 1 gives 30, while 0 and 2 give
    // 50.
    const int* chosen = ChoosedNeedIndex == 0 ? nullptr : PayCountsNeed.Find(ChoosedNeedIndex);
    return chosen ? *chosen : FreeCountNeed;
}

void UserOfferCollectBase::Update(const Json& json) {
    UserOffer::Update(json);
    const auto record = ReadOffer<ServerOfferCollect>(json);
    for (const auto& [id, data] : record.Thresholds) {
        // Finds the step or the place where it belongs, so that the order by Id holds: with steps
        // 1 and 3, a new step 2 goes between them. GetCurrentThreshold relies on this order. An
        // insertion may move the steps in memory, so pointers to them don't outlast an update.
        auto step = std::ranges::lower_bound(Thresholds, id, {}, &CollectThreshold::Id);
        if (step == Thresholds.end() || step->Id != id) step = Thresholds.insert(step, {.Id = id});
        TakeIfPresent(step->IsTaken, data.IsTaken);
        TakeIfPresent(step->FreeCountNeed, data.Need);
        TakeIfPresent(step->ChoosedNeedIndex, data.ChoosedPayCount);
        TakeIfPresent(step->PayCountsNeed, data.Needs);
        TakeIfPresent(step->Reward, data.Reward);
    }
    if (record.TargetChipId) TargetChip = static_cast<ChipType>(*record.TargetChipId);
    TakeIfPresent(IsInited, record.Inited);
    if (record.StartReward) StartReward = *record.StartReward;
    // Must follow the two lines above: once the offer is started, a start reward is dropped even
    // if the same record brings one.
    if (IsInited) StartReward.reset();
    TakeIfPresent(Count, record.Count);
}

std::string UserOfferCollectBase::Title() const {
    return Game::Localize(TextKey("offer_title_" + Type(), TargetChip));
}

std::string UserOfferCollectBase::GetDesc(const std::vector<std::string>& parameters) const {
    return Game::Localize(TextKey("offer_desc_" + Type(), TargetChip), parameters);
}

std::string UserOfferCollectBase::TextKey(const std::string& family, ChipType chip) {
    // A text for the chip itself is preferred, and the family's "_ANY" text serves chips that have
    // none.
    const std::string own = family + "_" + EnumText(chip);
    return Game::Localization && Game::Localization->ContainsKey(own) ? own : family + "_ANY";
}

Promise<> UserOfferCollectBase::Init() {
    if (IsInited) co_return;
    // IsInited isn't set here. Update takes it from a record.
    const auto answer = co_await SendAndApply(CollectOfferInitOperation(Id));
    if (!answer->InitReward.empty())
        co_await RewardScreens::ShowYouGot(answer->InitReward, OtherWindows::Minimize);
}

// --- The steps ---

const CollectThreshold* UserOfferCollectBase::GetCurrentThreshold() const {
    const auto open = std::ranges::find(Thresholds, false, &CollectThreshold::IsTaken);
    return open == Thresholds.end() ? nullptr : &*open;
}

int UserOfferCollectBase::CurrentThresholdId() const {
    // This is the index in Thresholds, not the step's Id: with steps 10, 20 and 30, of which 10 is
    // taken, the result is 1.
    return IsAllTaken() ? -1 : static_cast<int>(GetCurrentThreshold() - Thresholds.data());
}

int UserOfferCollectBase::GetUsedAmount() const {
    int used = 0;
    // Adds up the goals of the taken steps, each by its chosen index: taken steps of 20 and 30
    // give 50.
    for (const CollectThreshold& step : Thresholds)
        if (step.IsTaken) used += step.CountNeed();
    return used;
}

float UserOfferCollectBase::GetCurrentProgress() const {
    // At least 1, so that a goal of 0 doesn't divide by zero. 7 of 20 gives 0.35, and anything
    // above the goal stays at 1.
    const auto need = static_cast<float>(std::max(GetCurrentNeed(), 1));
    return std::min(static_cast<float>(GetCurrentCollected()) / need, 1.f);
}

Promise<std::vector<ItemCount>> UserOfferCollectBase::GetReward() {
    // Nothing is sent in this case, and the caller gets an empty list.
    if (!CanGetReward()) co_return std::vector<ItemCount>();
    // The reference points into Thresholds, which an update may change during the wait, so the
    // step is read only to build the request.
    const CollectThreshold& step = *GetCurrentThreshold();
    const auto answer = co_await SendAndApply(
        CollectOfferRewardOperation(Id, step.Id, step.ChoosedNeedIndex, step.CountNeed()));
    co_return answer->GetDrop();
}
