/*
 * Repeats a player's gifts in the answers to "info_server" and to journal uploads until a journal
 * record names their id. Records are heard first, so an upload's answer omits what it has just
 * confirmed.
 */
#include "standin/UnconfirmedGifts.h"

#include "foundation/Format.h"
#include "net/records/BaseApiResponse.h"
#include "standin/StandInServer.h"

RECORD_FIELDS(SavedDebts, KEY("gifts", Gifts), KEY("count", Count));

const ServerDrop& SavedDebts::Add(ServerDrop gift) {
    // With `Count` at 4 and time 1000, the id is "1000-5"; the count separates gifts of the same
    // second.
    if (gift.Id.empty()) gift.Id = Format("{}-{}", StandInServer::Now(), ++Count);
    return Gifts.emplace_back(std::move(gift));
}

static void TellDebts(StandInCall& call, BaseApiResponse& answer) {
    for (const ServerDrop& gift : call.Account.Saved.Get<SavedDebts>().Gifts)
        answer.Server[call.Account.Uid].Drop.push_back(gift);
}

static const bool KNOWN[] = {
    StandInServer::OnInfo(TellDebts),
    StandInServer::AfterJournal(TellDebts),
    StandInServer::OnJournal([](StandInCall& call, const Json& record, BaseApiResponse&) {
        const Json& arrived = record["req"]["drop"]["id"];
        std::erase_if(call.Account.Saved.Get<SavedDebts>().Gifts,
                      [&](const ServerDrop& gift) { return gift.Id == arrived.Text(); });
    }),
};
