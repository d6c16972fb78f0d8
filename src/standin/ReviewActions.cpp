// The stand-in server lets the game ask the player for a review once: at a win after the player has moved on
// to another location.

#include "net/operations/LevelOperations.h"
#include "net/operations/TaskOperations.h"
#include "standin/StandInServer.h"

namespace {
struct SavedReview {
    static constexpr const char* Key = "review";
    bool IsDue = false, WasShown = false;
    RECORD(SavedReview);
};
RECORD_FIELDS(SavedReview, KEY("due", IsDue), KEY("shown", WasShown));

/// Tells the device to ask for a review at the next win. The device forgets this after each level, so the
/// server repeats it until the device has asked.
void Remind(StandInCall& call, BaseApiResponse& answer) {
    const SavedReview& saved = call.Account.Saved.Get<SavedReview>();
    if (saved.IsDue && !saved.WasShown) answer.User.Make().ShowRateUsOnNextWin = true;
}

void HearReview(StandInCall& call, const Json& record, BaseApiResponse& answer) {
    const Json& request = record["req"];
    const std::string action = request["action"].Text();
    SavedReview& saved = call.Account.Saved.Get<SavedReview>();
    if (action == LocationAdvanceOperation::Kind.Action) saved.IsDue = true;
    if (action == "fllogs" && request["act"].Text() == "RateUs: call") saved.WasShown = true;
    if (action == LocationAdvanceOperation::Kind.Action || action == LevelEndOperation::Kind.Action)
        Remind(call, answer);
}

const bool KNOWN[] = {StandInServer::OnInfo(Remind), StandInServer::OnJournal(HearReview)};
} // namespace
