#include "standin/StandInOffers.h"

#include "config/bank/StaticBankItem.h"
#include "core/ChipType.h"
#include "net/operations/ActionOf.h"
#include "net/operations/LevelOperations.h"
#include "net/records/ServerOffers.h"
#include "profile/UserData.h"
#include "standin/InventedPlayers.h"
#include "standin/OfferPlans.h"
#include "standin/events/EventCalendar.h"
#include "standin/teams/StandInTeams.h"
#include "standin/teams/TeamChanges.h"

namespace {
constexpr int LevelsBetweenOffers = 3, SecondsBetweenOffers = 8 * 3600, MostSideIcons = 3;
/// The id of the offer "noads". An entry of bank.json lists this id in `close_actions` if buying that entry
/// ends the offer.
constexpr int NoAdsId = 6;
constexpr int SecondsUntilFriendJoins = 60;
constexpr int SecondsOnTheWay = 60; ///< seconds after which an answer should have reached the device

/// The last run of one type of offer for a player.
struct OfferRun {
    int Id = 0, Number = 0;
    std::int64_t Start = 0, End = 0;
    /// When the device was told of this run; 0 after the server has seen the run in an uploaded saved game.
    std::int64_t Told = 0;
    std::vector<int> Bought; ///< only for the team offer: the bank's positions that the player has bought
    /// The times when invited friends join the game.
    std::vector<std::int64_t> FriendsDue;
    int FriendsTold = 0;

    RECORD(OfferRun);
};
RECORD_FIELDS(OfferRun, KEY("id", Id), KEY("number", Number), KEY("start", Start), KEY("end", End),
              KEY("told_tm", Told), KEY("bought", Bought), KEY("friends", FriendsDue),
              KEY("told", FriendsTold));

struct SavedOffers {
    static constexpr const char* Key = "offers";
    OrderedMap<std::string, OfferRun> Runs;
    std::int64_t LastTime = 0;
    int LevelsSince = 0;
    bool HasNoAds = false;

    OfferRun* Running(std::string_view type, std::int64_t now) {
        OfferRun* run = Runs.Find(type);
        return run && run->End > now ? run : nullptr;
    }

    RECORD(SavedOffers);
};
RECORD_FIELDS(SavedOffers, KEY("runs", Runs), KEY("last_tm", LastTime), KEY("levels", LevelsSince),
              KEY("noads", HasNoAds).OmitDefault());

SavedOffers& Saved(StandInCall& call) {
    return call.Account.Saved.Get<SavedOffers>();
}

/// Adds the record's keys to what the answer says of this run of an offer.
void Tell(StandInCall& call, std::string_view type, const OfferRun& run, Json record,
          BaseApiResponse& answer) {
    Json& told = answer.Server[call.Account.Uid].GetOffers()[run.Id];
    for (const auto& [key, value] : record.MakeMap()) told.Set(key, value);
    told.Set("type", std::string(type));
    told.Set("tm", run.End);
}

/// Returns the offer's record with propellers to collect in place of strawberries. Propellers are rarer, so
/// fewer are needed.
Json CollectingPropellers(const Json& record) {
    auto offer = ReadOffer<ServerOfferCollect>(record);
    offer.TargetChipId = static_cast<int>(ChipType::PROPELLER);
    for (auto& [id, step] : offer.Thresholds) *step.Need /= 11;
    return OfferJson(offer);
}

void TellWhole(StandInCall& call, const OfferPlan& plan, OfferRun& run, BaseApiResponse& answer) {
    const std::string_view type = plan.type;
    Json record = Json::Parse(plan.record);
    if (type == "collect" && run.Number % 2 == 0) record = CollectingPropellers(record);
    record.Set("stm", run.Start);
    run.Told = call.Now;
    run.FriendsTold = 0;
    Tell(call, type, run, std::move(record), answer);
}

/// Ends offers that began while the clock was ahead, both on the server and on the device.
void EndRunsOfTheFuture(StandInCall& call, BaseApiResponse& answer) {
    SavedOffers& saved = Saved(call);
    saved.LastTime = std::min(saved.LastTime, call.Now);
    for (auto& [type, run] : saved.Runs)
        if (call.IsOfTheFuture(run.Start)) run.Start = run.End = call.Now;
    const ServerUser* profile = call.Account.Profile.Get();
    if (!profile || !profile->RemoteData) return;
    for (const auto& [id, offer] : profile->RemoteData->Offers)
        if (call.IsOfTheFuture(offer["stm"].Integer()))
            Tell(call, offer["type"].Text(), {.Id = id, .End = 1}, {}, answer);
}

/// Sends an offer again if the device's saved game still lacks the offer well after the answer: that answer
/// was probably lost. An offer that the device has isn't sent again, because that could erase the player's
/// progress in it.
void TellWhatWasLost(StandInCall& call, BaseApiResponse& answer) {
    const ServerUser* profile = call.Account.Profile.Get();
    if (!profile) return;
    OrderedMap<int, Json> held;
    if (profile->RemoteData) held = profile->RemoteData->Offers;
    for (const OfferPlan& plan : OfferPlan::All()) {
        OfferRun* run = Saved(call).Running(plan.type, call.Now);
        if (!run) continue;
        if (held.Get(run->Id)["tm"].Integer() == run->End) run->Told = 0;
        if (run->Told == 0 || profile->LastActionTime < run->Told + SecondsOnTheWay) continue;
        for (const auto& [id, former] : held) // tells the device again that the former run is over
            if (former["type"].Text() == plan.type) Tell(call, plan.type, {.Id = id, .End = 1}, {}, answer);
        TellWhole(call, plan, *run, answer);
    }
}

/// Ends the offer "No adverts" on a device that still has it after the player has paid to end adverts.
void EndNoAdsOnceBought(StandInCall& call, BaseApiResponse& answer) {
    const ServerUser* profile = call.Account.Profile.Get();
    const OfferRun* run = Saved(call).Runs.Find("noads");
    if (!Saved(call).HasNoAds || !run || !profile || !profile->RemoteData) return;
    const std::int64_t heldUntil = profile->RemoteData->Offers.Get(run->Id)["tm"].Integer();
    if (run->End <= call.Now && heldUntil > call.Now && profile->LastActionTime >= run->End + SecondsOnTheWay)
        Tell(call, "noads", {.Id = run->Id, .End = 1}, {}, answer);
}

// --- What is due ---

/// The offer to hand out next: of those that may begin now, the one that the player has had least often. Null
/// if none may begin.
const OfferPlan* NextPlan(StandInCall& call) {
    SavedOffers& saved = Saved(call);
    const auto sideIcons = std::ranges::count_if(OfferPlan::All(), [&](const OfferPlan& plan) {
        return plan.hasSideIcon && saved.Running(plan.type, call.Now);
    });
    const OfferPlan* next = nullptr;
    for (const OfferPlan& plan : OfferPlan::All()) {
        const OfferRun last = saved.Runs.Get(plan.type);
        if (call.Account.Level < plan.fromLevel || (plan.hasSideIcon && sideIcons >= MostSideIcons)) continue;
        if (std::string_view(plan.type) == "to" && !StandInTeams(call.Server).Of(call.Account.Uid)) continue;
        if (last.Number > 0 && call.Now < last.End + plan.restDays * CalendarRow::Day) continue;
        if (!next || last.Number < saved.Runs.Get(next->type).Number) next = &plan;
    }
    return next;
}

void TellOfFriends(StandInCall& call, std::string_view type, BaseApiResponse& answer) {
    OfferRun* run = Saved(call).Running(type, call.Now);
    if (!run) return;
    const auto come =
        static_cast<int>(std::ranges::count_if(run->FriendsDue, [&](auto due) { return due <= call.Now; }));
    if (std::exchange(run->FriendsTold, come) == come) return;
    Json::List uids;
    for (const InventedPlayer* player : InventedPlayer::Pick(come, run->Id)) uids.push_back(player->Uid);
    Tell(call, type, *run, Json::Map{{"new_friends", uids}}, answer);
}

void TellOfferNews(StandInCall& call, BaseApiResponse& answer) {
    EndRunsOfTheFuture(call, answer);
    TellWhatWasLost(call, answer);
    EndNoAdsOnceBought(call, answer);
    for (const char* type : {"frnd", "frnd3"}) TellOfFriends(call, type, answer);
    SavedOffers& saved = Saved(call);
    if (saved.LastTime == 0) saved.LastTime = call.Now;
    if (saved.LevelsSince < LevelsBetweenOffers && call.Now < saved.LastTime + SecondsBetweenOffers) return;
    if (const OfferPlan* plan = NextPlan(call)) StandInOffers::HandOut(call, plan->type, answer);
}

/// Tells of offers, and once more of the invited friends who have joined: the last answer about them may have
/// been lost.
void TellAtStart(StandInCall& call, BaseApiResponse& answer) {
    for (const char* type : {"frnd", "frnd3"})
        if (OfferRun* run = Saved(call).Running(type, call.Now)) run->FriendsTold = 0;
    TellOfferNews(call, answer);
}

// --- What the player has done ---

void OnTeamPackBought(StandInCall& call, int position, BaseApiResponse& answer) {
    OfferRun* run = Saved(call).Runs.Find("to"); // the run may have ended after the player paid
    auto offer = ReadJson<ServerOfferTeam>(OfferPlan::Of("to").record);
    const auto bought =
        std::ranges::find(offer.Bank, position, [](auto& pack) { return pack.second.Position; });
    if (!run || bought == offer.Bank.end()) return;
    run->Bought.push_back(position);
    for (auto& [number, pack] : offer.Bank)
        *pack.BuyLimit -= static_cast<int>(std::ranges::count(run->Bought, pack.Position));
    Tell(call, "to", *run, OfferJson(offer), answer);
    if (SavedTeam* team = StandInTeams(call.Server).Of(call.Account.Uid))
        TeamChanges(call.Server, *team, call.Now)
            .Treat(call.Account.Uid, bought->first, *bought->second.TeamItemId);
}

void OnPayment(StandInCall& call, int positionId) {
    const StaticBankItem* position = call.Server.Rules.Bank->Get(positionId);
    OfferRun* run = Saved(call).Running("noads", call.Now);
    if (!run || !position || !std::ranges::count(position->CloseActionIds(), NoAdsId)) return;
    // This offer makes the device show adverts after levels. The server must not send it again to a player
    // who has paid to end them.
    run->End = call.Now;
    Saved(call).HasNoAds = true;
}

void OnInvitationSent(StandInCall& call) {
    for (const char* type : {"frnd", "frnd3"})
        if (OfferRun* run = Saved(call).Running(type, call.Now); run && run->FriendsDue.size() < 10)
            run->FriendsDue.push_back(call.Now + SecondsUntilFriendJoins);
}

void HearOfferTaken(StandInCall& call, const Json& record, BaseApiResponse& answer) {
    const Json& request = record["req"];
    const std::string action = request["action"].Text();
    if (IsActionOf<LevelEndOperation>(action)) ++Saved(call).LevelsSince;
    if (action == "buy_bank_save")
        OnTeamPackBought(call, static_cast<int>(request["BankItem"]["id"].Integer()), answer);
    if (action == "payment") OnPayment(call, static_cast<int>(request["pos"].Integer()));
    if (action == "fllogs" && request["act"].Text() == "invite_success") OnInvitationSent(call);
}

const bool KNOWN[] = {
    StandInServer::OnInfo(TellAtStart),
    StandInServer::OnJournal(HearOfferTaken),
    StandInServer::AfterJournal(TellOfferNews),
};
} // namespace

bool StandInOffers::HasBoughtNoAds(StandInCall& call) {
    return Saved(call).HasNoAds;
}

std::vector<ItemCount> StandInOffers::GoodsAt(int position) {
    for (const OfferPlan& plan : OfferPlan::All()) {
        const Json record = Json::Parse(plan.record);
        for (const auto& [place, goods] : {std::pair{"pos", "items"}, {"pos2", "items2"}}) {
            if (record[place].Integer() != position) continue;
            if (record[goods]) return ReadJson<std::vector<ItemCount>>(record[goods].Print());
            if (record["item"])
                return {
                    {static_cast<int>(record["item"].Integer()), static_cast<int>(record["cnt"].Integer())}};
        }
    }
    return {};
}

void StandInOffers::Withdraw(StandInCall& call, std::string_view type, BaseApiResponse& answer) {
    OfferRun* run = Saved(call).Runs.Find(type);
    if (!run) return;
    run->End = 1;
    Tell(call, type, *run, Json::Map(), answer);
}

void StandInOffers::HandOut(StandInCall& call, std::string_view type, BaseApiResponse& answer, int seconds) {
    const OfferPlan& plan = OfferPlan::Of(type);
    SavedOffers& saved = Saved(call);
    saved.LastTime = call.Now;
    saved.LevelsSince = 0;

    // A device keeps only one offer of each type, so it must hear first that the last one has ended.
    Withdraw(call, type, answer);
    OfferRun& run = saved.Runs[plan.type];
    const auto kind = static_cast<int>(&plan - OfferPlan::All().data());
    run = {.Id = type == "noads" ? NoAdsId : 100 * (run.Number + 1) + kind,
           .Number = run.Number + 1,
           .Start = call.Now,
           .End = call.Now + (seconds > 0 ? seconds : plan.days * CalendarRow::Day)};
    TellWhole(call, plan, run, answer);
}
