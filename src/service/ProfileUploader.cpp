#include "service/ProfileUploader.h"

#include "core/Game.h"
#include "engine/time/Clock.h"
#include "engine/time/Streams.h"
#include "net/GameNetwork.h"
#include "net/QueryErrors.h"
#include "net/operations/LevelOperations.h"
#include "net/operations/LocalSaveOperations.h"
#include "net/query/QueryManagerAsync.h"
#include "service/JournalUploader.h"
#include "service/MobileServiceProvider.h"
#include "service/PurchasesInSavedGame.h"
#include "service/SaveChoice.h"
#include "service/local/LocalServiceProvider.h"

namespace {
/// Before one that was lost or refused goes again.
constexpr double ShortestPause = 5, LongestPause = 600;
/// After so many seconds of refusals only the player's next news are sent.
constexpr double LongestRefusal = 2 * LongestPause;

SendUserProfileToServerOperation ReportOf(const BaseApiResponse& profile) {
    Maybe<ServerGlobalData> global;
    if (profile.Global) global = profile.Global->CloneToSend();
    Maybe<ServerUser> user = profile.User;
    if (user) PurchasesInSavedGame::AddTo(*user, profile);
    return {std::move(user), std::move(global)};
}
} // namespace

ProfileUploader::ProfileUploader(MobileServiceProvider* gateway)
    : _gateway(gateway) {}

void ProfileUploader::CheckActionToSendUserProfile(const Operation& operation) {
    if (operation.Is<LevelEndOperation>()) Levels.OnLevelEnd();
    const bool counts = std::ranges::count(ProfileUpdateActions, operation.Envelope()->Action) > 0;
    // While connecting, which actions count is still to be heard.
    if (counts || _gateway->OnConnect().IsPending()) _report = Answer::Pending();
    // What belongs together is sent together, as it is saved.
    if (counts) SendAfter(0);
}

void ProfileUploader::SendAgain() {
    _report = Answer::Pending();
    SendAfter(0);
}

void ProfileUploader::Stop() {
    _isStopped = true;
    _sending.Kill();
}

void ProfileUploader::SendAfter(float pause) {
    _sending.Kill();
    if (_isStopped) return;
    _sending = DelayedCall::Tied(this, pause, [this] { Send(); }).Unscaled();
}

/// After each batch of the journal, of which there may be many while one profile is under way.
void ProfileUploader::OnJournalAcknowledged() {
    if (!ProfileUpdateActions.empty()) {
        if (!_isUnderWay && IsDue()) Send();
    } else if (_gateway->Journal->Count() == 0) {
        Levels.NoteReport(Levels.Played());
    }
}

/// Not before it is settled that this game goes on: a server that knows no ids takes whatever comes.
bool ProfileUploader::MaySend() const {
    return _gateway && !_gateway->OnConnect().IsPending() && MobileServiceProvider::MayUpload();
}

/// One at a time: of two on different ways the server might hear the older one last, and take it for another
/// device's. Nor does it hear what a power cut could still take away here: the player would be asked which of
/// two games goes on.
void ProfileUploader::Send() {
    // Without a network it would be under way for ever.
    if (!MaySend() || !GameNetwork::NetworkReachable()) {
        _failsSince = _refusedSince = std::nullopt; // nothing fails while nothing goes
        return SendAfter(ShortestPause);
    }
    if (_isUnderWay) return SendAfter(0);
    _gateway->Local->AddSaveId();
    if (ProfileStore::IsUnderWay()) return SendAfter(0);
    _report = NoteArrival(_gateway->AsyncQueryManager->Send(ReportOf(*_gateway->Data()), false));
}

Promise<> ProfileUploader::SendAhead() {
    _gateway->ForceLog();
    return SendAlone();
}

Promise<> ProfileUploader::SendAlone() {
    if (_gateway->Local->Data.MayGiveWay() && !SaveChoice::IsOpen())
        throw ExpectedError("The saved game that goes on has still to be chosen");
    while (_isUnderWay) {
        _sending.Kill(); // what goes ahead brings all that is new
        co_await Streams::NextFrame();
        if (!_gateway || _gateway.Get() != MobileServiceProvider::Current()) throw Rejection();
    }
    if (ProfileUpdateActions.empty() || !MaySend()) co_return;
    _gateway->Local->AddSaveId();
    if (ProfileStore::IsUnderWay())
        ProfileStore::WaitForDisk(); // in this frame: the next request may follow at once
    try {
        const Answer report = NoteArrival(_gateway->SendAhead(ReportOf(*_gateway->Data())));
        _report = report;
        co_await report;
    } catch (...) {
        if (!IsRefusal(Failure::Current())) throw;
    }
}

bool ProfileUploader::HasServerAll() const {
    return Levels.AreAll() && !_gateway->Local->HasMoreThanServer();
}

/// The pause is as long as it has failed so far, however much the player wins meanwhile. A server in trouble
/// may refuse for some minutes, also when it was away for long before.
void ProfileUploader::GoAgainAfter(const Failure& failure) {
    const double now = Clock::UnscaledTime();
    if (!_failsSince) _failsSince = now;
    if (!IsRefusal(failure))
        _refusedSince.reset();
    else if (!_refusedSince)
        _refusedSince = now;
    const double left = _refusedSince ? *_refusedSince + LongestRefusal - now : LongestPause;
    if (left <= 0 || _sending.Active()) return; // something newer goes
    SendAfter(
        static_cast<float>(std::min(std::clamp(now - *_failsSince, ShortestPause, LongestPause), left)));
}

/// Of the profile that was just sent.
IServiceProvider::Answer ProfileUploader::NoteArrival(Answer sent) {
    const Keep<LocalServiceProvider> device(_gateway->Local.Get());
    const int gains = device->Gains(), levels = Levels.Played();
    _isUnderWay = true;
    _sending.Kill();
    std::shared_ptr<BaseResponse> answer;
    Failure failure;
    try {
        answer = co_await std::move(sent);
    } catch (...) {
        failure = Failure::Current();
    }
    _isUnderWay = false;
    if (!answer) {
        GoAgainAfter(failure);
        failure.Throw();
    }
    _failsSince = _refusedSince = std::nullopt;
    const auto ask = [] { Game::GetServerUserInfo(); };
    if (!answer->ProfileChanged.value_or(false)) {
        device->NoteArrival(gains);
        Levels.NoteReport(levels);
    } else // it has another game, and says more when it is asked
        Game::GameLoadingPromise.Then(this, ask);
    co_return answer;
}
