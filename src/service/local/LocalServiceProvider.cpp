/*
 * Runs operations on the profile in memory and decides when the result is written to the disk.
 * Send() finds the handler, Answer() runs it and undoes a refused or failed change, listeners of
 * `Answered` hear the result, and Commit() numbers the profile and writes it. Alongside, it tracks
 * whether the profile has gains that the server hasn't received, which NoteArrival() settles after
 * an upload. After a reload an older object may still exist, so Commit() works only for the newest
 * one.
 */
#include "service/local/LocalServiceProvider.h"

#include "config/StaticData.h"
#include "config/store/FileResourcesLoader.h"
#include "core/Game.h"
#include "engine/data/Preferences.h"
#include "engine/time/Streams.h"
#include "foundation/Format.h"
#include "net/ServerLogs.h"
#include "net/WithoutSecrets.h"
#include "net/operations/LocalSaveOperations.h"
#include "net/operations/OfferOperations.h"
#include "net/operations/TaskOperations.h"
#include "net/operations/TeamOperations.h"
#include "net/operations/UserOperations.h"
#include "net/rules/SavedGameComparison.h"
#include "offers/store/CreditedPurchases.h"
#include "service/local/LocalHandler.h"
#include "social/SocialNetwork.h"
#include "social/adapters/AbstractSocialAdapter.h"

/// Seconds until a failed save of the profile is repeated.
static constexpr float RetrySeconds = 5;
// Only compared with `this` and never dereferenced, so the object it points to may be gone
// already.
static const LocalServiceProvider* newest = nullptr;

LocalServiceProvider::LocalServiceProvider()
    : _sequence(Preferences::GetNumber(SEQ_FILE_NAME)) {
    // From here on, Commit() of an older object does nothing.
    newest = this;
    ProfileStore::Loaded loaded = _store.Load();
    Data = std::move(loaded.profile);
    // If all copies of the profile are too damaged to be used, the journal keeps all its records, because
    // nobody knows which of them the profile contained.
    _loadedSequence = HasOnlyDamagedGame() ? std::numeric_limits<int>::max() : Data.Sequence;
    // The preferences and the profile can disagree about the last number, and the higher one wins:
    // with 40 in the preferences and 57 in the profile, the next operation gets 58.
    ContinueSequenceAfter(Data.Sequence);
    if (Data.User) {
        // Read before the first Commit(), which may replace LastActionTime with the current time.
        LastSessionTime = Data.User->LastActionTime;
        LogMessage(Format("LastSessionTime = {}", LastSessionTime));
    }
    // Write() and not Commit(), because restoring a copy is no new save: the save number and the
    // time of the last action stay as they were loaded.
    if (loaded.isFromBackup) Write();
    ReportLoading(std::move(loaded.troubles));
}

// `troubles` is passed by value so that it outlives the wait for the next frame. After the wait,
// no member of this object is used.
Promise<> LocalServiceProvider::ReportLoading(std::vector<std::string> troubles) {
    // ServerLogs sends through Game::ServiceProvider, which doesn't have this object yet.
    co_await Streams::NextFrame();
    ServerLogs::StartLoadingProfile(ProfileStore::PathOf(ProfileStore::DATA_FILE_NAME));
    for (const std::string& trouble : troubles) ServerLogs::CantLoadProfile(trouble);
}

/// True if the answer promises a reward that isn't in the profile yet. After such an answer, `Send` doesn't
/// save the profile, because the operation that credits the reward does so later.
static bool PromisesDrop(const BaseApiResponse& response) {
    const ServerServer* own = response.GetServerForUserOrDefault();
    return own && !own->Drop.empty();
}

bool LocalServiceProvider::Knows(const OperationKind& kind) {
    return LocalHandler::Of(kind) != nullptr;
}

Promise<std::shared_ptr<BaseResponse>> LocalServiceProvider::Send(const Operation& operation) {
    using Result = Promise<std::shared_ptr<BaseResponse>>;
    const LocalHandler* handler = LocalHandler::Of(operation.GetKind());
    if (!_isValid) return Result::Rejected(ExpectedError("Can't send"));
    if (!handler)
        return Result::Rejected(std::logic_error("The device has no answer to " + operation.ToString()));

    const Keep<LocalServiceProvider> alive = this;
    // The number is set before the handler runs, so the log and the listeners of `Answered` see
    // it. A refused or failed operation uses up its number too.
    if (operation.NeedLog()) operation.Envelope()->Sequence = static_cast<std::uint32_t>(GetSequence());
    LogMessage("[LocalServiceProvider]--> Request local " + operation.ToString() + "\r\n" +
               WithoutSecrets(operation.RequestJson()));
    std::shared_ptr<BaseApiResponse> response;
    try {
        response = Answer(operation, *handler);
    } catch (...) {
        return Result::Rejected(Failure::Current());
    }
    response->IsLocal = true;
    Answered.Raise(operation, *response);
    // Refused operations were undone in Answer(), so there is nothing to save. Changes that are
    // skipped here for another reason stay in memory and go to the disk with the next Commit().
    if (handler->commits && response->Error.empty() && !PromisesDrop(*response)) Commit();
    operation.OnResponse(*response);
    return Result::Resolved(std::move(response));
}

std::shared_ptr<BaseApiResponse> LocalServiceProvider::Answer(const Operation& operation,
                                                              const LocalHandler& handler) {
    const auto response = std::static_pointer_cast<BaseApiResponse>(operation.GetKind().MakeResponse());
    LocalCall call(*this, *response, *operation.Envelope());
    // No copy is made for such a handler, so whatever it changed before an exception stays in the
    // profile.
    if (!handler.commits) {
        handler.run(call, operation);
        return response;
    }

    BaseApiResponse before = Data;
    try {
        handler.run(call, operation);
    } catch (...) {
        Data = std::move(before);
        throw;
    }
    if (!response->Error.empty()) {
        Data = std::move(before);
        return response;
    }
    // Comes before the early return below, so the answer lists the changed items of those presents
    // as well.
    ReportChangedItems(*response);
    // These presents don't count as won. The player shouldn't have to choose between two saved games because
    // of them.
    if (operation.Is<UpdateReturnRewardOperation>() || operation.Is<MarathonGetRewardOperation>() ||
        operation.Is<CommunityJoinRewardOperation>() || operation.Is<CollectOfferInitOperation>())
        return response;
    if (!operation.Is<LocalSaveServerProfileOperation>()) CountGains(before);
    return response;
}

/// Counts nothing as won when a new profile is created.
void LocalServiceProvider::CountGains(const BaseApiResponse& before) {
    // Four outcomes: an unusable profile is ignored, a newly usable one counts as known to the
    // server, a gain marks it as having more than the server, and mere further play only clears
    // PlayedSave.
    if (!ProfileStore::IsUsable(Data.User.Get())) return;
    if (!ProfileStore::IsUsable(before.User.Get()))
        Data.IsAtServer = true;
    else if (SavedGameComparison::HasMore(*Data.User, *before.User))
        NoteGain();
    else if (SavedGameComparison::IsPlayedOn(Data, before))
        ChangeHistory([](SaveHistory& history) { history.PlayedSave.clear(); });
}

void LocalServiceProvider::NoteGain() {
    Data.IsAtServer = false;
    ++_gains;
    ChangeHistory([](SaveHistory& history) { history.PlayedSave.clear(); });
}

// Edits a copy of the history and writes it back only if it differs. It doesn't save, so callers
// must call Commit() themselves, and the result tells them whether they need to.
bool LocalServiceProvider::ChangeHistory(const std::function<void(SaveHistory&)>& change) {
    if (!Data.User) return false;
    SaveHistory history = History();
    change(history);
    if (history == History()) return false;
    history.WriteTo(*Data.User);
    return true;
}

bool LocalServiceProvider::HasMoreThanServer() const {
    return ProfileStore::IsUsable(Data.User.Get()) && !Data.IsAtServer;
}

void LocalServiceProvider::NoteArrival(int gains) {
    if (newest != this) return;
    const bool hasForgotten = ChangeHistory([](SaveHistory& history) { history.ForgetOldest(); });
    // If the upload began at 3 gains and the player has won something since, `_gains` is 4 and the
    // profile still counts as having more than the server.
    const bool isNews = gains == _gains && !Data.IsAtServer;
    Data.IsAtServer |= isNews;
    if (hasForgotten || isNews) Commit();
}

void LocalServiceProvider::AddSaveId() {
    // No save has happened since the last id was made, so the content is the same and the id can
    // serve again.
    if (_writeWithId == Data.Save) return;
    // This save must not change the time of the player's last action.
    const bool countsAsPlayed = std::exchange(SaveLastSessionTimeAvailable, false);
    if (ChangeHistory([this](SaveHistory& history) { history.Add(SavedGameComparison::Content(Data)); }))
        Commit();
    SaveLastSessionTimeAvailable = countsAsPlayed;
    // Must follow Commit(), which raises Data.Save: if it goes from 41 to 42, 42 is remembered,
    // and the next save makes a new id necessary.
    _writeWithId = Data.Save;
}

void LocalServiceProvider::Supersede(const SaveHistory& other) {
    Data.NoteGoesOn();
    ChangeHistory([&](SaveHistory& history) { history.Supersede(other); });
    Commit();
}

void LocalServiceProvider::GiveUp() {
    // Makes HasMoreThanServer() false, and the save below keeps that for the next start.
    Data.IsAtServer = true;
    ChangeHistory([](SaveHistory& history) { history.GiveUp(); });
    Commit();
}

void LocalServiceProvider::ReportChangedItems(BaseApiResponse& response) {
    if (!Data.User || !Data.User->Items) return;
    ServerItems& items = *Data.User->Items;
    for (const auto& [id, change] : items.TakeChanges())
        response.ChangeItems[id] = {change, items.GetCount(id)};
}

void LocalServiceProvider::Commit() {
    // After a reload, a late answer must not write over what the new load has saved.
    if (!_isValid || newest != this) return;
    // Only remembers that a save is due. The last SavedTogether to be destroyed then commits once
    // for the whole group.
    if (SavedTogether::_open > 0) {
        SavedTogether::_unsaved = this;
        return;
    }
    if (Data.User && SaveLastSessionTimeAvailable) Data.User->LastActionTime = GameTime::Now();
    if (Data.User && Data.User->LiveInfo) {
        // Corrects a time that a wrong clock has put too far into the future.
        std::int64_t& whenEmpty = Data.User->LiveInfo->TimeWhenEmpty;
        whenEmpty = ServerLiveInfo::Since(whenEmpty);
    }
    // Stored in the same write as the changes, so a loaded profile tells which operations it
    // contains. ProfileStore compares copies by this number first and by Data.Save second: 57 with
    // save 12 is newer than 57 with save 11.
    Data.Sequence = _sequence;
    ++Data.Save;
    Write();
}

void LocalServiceProvider::Write() {
    _store.Save(Data);
    // Ends an earlier wait, so at most one retry is pending. If the retry fails too, it comes back
    // here through Commit() and starts another wait.
    _retry.Kill();
    if (!ProfileStore::HasFailed()) return;
    const auto tryAgain = [this] {
        if (newest == this) WaitForDisk(); // after a reload, a new object saves the profile
    };
    _retry = DelayedCall::Tied(this, RetrySeconds, tryAgain).Unscaled();
}

SavedTogether::~SavedTogether() {
    if (--_open > 0) return;
    // `_open` is 0 by now, so Commit() writes instead of postponing again. `_unsaved` is emptied
    // first, while the local reference keeps the object alive.
    if (const Keep<LocalServiceProvider> unsaved = std::exchange(_unsaved, nullptr)) unsaved->Commit();
}

bool LocalServiceProvider::WaitForDisk() {
    // The first wait finds out about a failure, Commit() writes again, and the second wait tells
    // whether that write arrived. If Commit() has to do nothing, the result stays false.
    if (!ProfileStore::WaitForDisk()) Commit();
    return ProfileStore::WaitForDisk();
}

int LocalServiceProvider::GetSequence() {
    LogMessage(Format("[LocalServiceProvider]--> Got sequence [{}]", ++_sequence));
    // Stored at once and not with the profile, so that a number already given out isn't used again
    // if the program ends before the next save.
    Preferences::SetNumber(SEQ_FILE_NAME, _sequence);
    return _sequence;
}

void LocalServiceProvider::ContinueSequenceAfter(int last) {
    _sequence = std::max(_sequence, last);
    Preferences::SetNumber(SEQ_FILE_NAME, _sequence);
}

void LocalServiceProvider::ClearUserData() {
    // Comes first, so that a late Commit() can't write the deleted profile again.
    _isValid = false;
    FileResourcesLoader::NoGroup().RemoveJson(REGISTER_DATA_FILE_NAME);
    ProfileStore::Delete();
    for (const char* key :
         {"uid", "auth_key", "muid", "mauth_key", StaticData::GRP_KEY, CreditedPurchases::PREFERENCE})
        Preferences::Delete(key);
    if (Game::Social && Game::Social->Adapter) Game::Social->Adapter->Logout();
    Preferences::SetNumber(SEQ_FILE_NAME, 0);
    Preferences::Flush();
    // Raised last, when the files and preferences are gone, so listeners can start over from an
    // empty state.
    UserDataCleared.Raise();
}
