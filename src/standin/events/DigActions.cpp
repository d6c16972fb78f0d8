#include "net/operations/TempleOperations.h"
#include "net/records/BaseApiResponse.h"
#include "standin/StandInOffers.h"
#include "standin/StandInServer.h"
#include "standin/events/EventCalendar.h"
#include "standin/events/Prizes.h"

// The island party: a dig that is played on the device, with fields and rewards from the server. A device
// that has lost its dig begins a new one, in which no field gives its reward again.

namespace {
using enum PrizeItem;
constexpr int StartPickaxes = 6;

struct SavedDig {
    static constexpr const char* Key = "dig";
    int RunId = 0;
    std::vector<int> Paid; ///< indexes of the fields whose reward the player has got
    RECORD(SavedDig);
};
RECORD_FIELDS(SavedDig, KEY("run", RunId), KEY("paid", Paid));

ServerTempleField FieldWith(int width, int height, std::vector<ItemCount> reward) {
    return {.Reward = std::move(reward), .Size = std::vector{width, height}};
}

void Begin(StandInCall& call, const EventRequest& request, BaseApiResponse& answer) {
    const ServerScheduleItem run = EventCalendar::Require(ServerTemples::CARIBBEAN, request.Id, call.Now);
    if (EventCalendar::HasFinished(call.Account, run)) throw StandInRefusal("This event is over");
    // The offer sells pickaxes, which only players who have joined the event can use.
    StandInOffers::HandOut(call, run.Type, answer, static_cast<int>(run.TimeEnd - call.Now));

    ServerTempleEventData& dig = answer.GetTemples().Caribbean.Make();
    dig.Id = run.Id;
    dig.Type = ServerTemples::CARIBBEAN;
    dig.StartPickaxe = StartPickaxes;
    dig.TempleFields = std::vector{
        FieldWith(4, 3, {50 * Coins}),
        FieldWith(4, 4, {1 * LineBomb, 1 * Spoon}),
        FieldWith(5, 4, {150 * Coins, 1 * Tnt}),
        FieldWith(5, 5, {1 * Lives1Hour, 1 * Knife, 1 * Fork}),
        FieldWith(6, 5, {600 * Coins, 2 * LightBall, 2 * Tnt}),
    };

    auto& saved = call.Account.Saved.Get<SavedDig>();
    if (saved.RunId != run.Id) saved = {.RunId = run.Id};
    for (int field = 0; field < std::ssize(dig.TempleFields); ++field)
        if (std::ranges::count(saved.Paid, field)) dig.TempleFields[field].Reward.clear();
}

void HearPaidField(StandInCall& call, const Json& record, BaseApiResponse&) {
    if (record["req"]["action"].Text() == TempleFinishFieldOperation::Kind.Action &&
        record["res"]["reward"].Count() > 0)
        call.Account.Saved.Get<SavedDig>().Paid.push_back(
            static_cast<int>(record["req"]["field_id"].Integer()));
}

/// Ends the event for the player, who can't join the same run again.
void End(StandInCall& call, const EventRequest& request, BaseApiResponse& answer) {
    if (const auto run = EventCalendar::Running(ServerTemples::CARIBBEAN, call.Now);
        run && run->Id == request.Id) {
        EventCalendar::Finish(call.Account, *run);
        EventCalendar::Tell(call.Account, call.Now, answer.GetGlobal());
    }
    StandInOffers::Withdraw(call, ServerTemples::CARIBBEAN, answer);
    answer.GetTemples().Caribbean.Make().Id = -1;
}

const bool KNOWN[] = {
    EventCalendar::Know({{.Type = ServerTemples::CARIBBEAN,
                          .FromLevel = 46,
                          .Begins = 4 * CalendarRow::Day,
                          .Lasts = 3 * CalendarRow::Day}},
                        [](EventCalendar::Runs runs, ServerGlobalData& global) {
                            global.Temples.Make().Schedule = std::move(runs);
                        }),
    StandInServer::Answer<TempleInitOperation>(Begin),
    StandInServer::Answer<TempleEndOperation>(End),
    StandInServer::OnJournal(HearPaidField),
};
} // namespace
