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
/// Seconds until a lost or refused upload is repeated.
constexpr double ShortestPause = 5, LongestPause = 600;
/// Seconds for which a refused upload is repeated.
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
    // While the device connects, the server names the actions that need an upload. This one could be among
    // them.
    if (counts || _gateway->OnConnect().IsPending()) _report = Answer::Pending();
    // The upload begins a moment later, so that operations that are saved together are sent together.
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

/// Called after each batch of the journal that the server has acknowledged.
void ProfileUploader::OnJournalAcknowledged() {
    if (!ProfileUpdateActions.empty()) {
        if (!_isUnderWay && IsDue()) Send();
    } else if (_gateway->Journal->Count() == 0) {
        Levels.NoteReport(Levels.Played());
    }
}

bool ProfileUploader::MaySend() const {
    return _gateway && !_gateway->OnConnect().IsPending() && MobileServiceProvider::MayUpload();
}

/// Uploads the saved game once the disk isn't busy with it, and no other upload is under way. Two uploads at
/// the same time could arrive in the wrong order.
void ProfileUploader::Send() {
    // Without a network the upload would never end.
    if (!MaySend() || !GameNetwork::NetworkReachable()) {
        _failsSince = _refusedSince = std::nullopt; // without an upload there is no failure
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
        _sending.Kill(); // the upload below usually replaces the planned one
        co_await Streams::NextFrame();
        if (!_gateway || _gateway.Get() != MobileServiceProvider::Current()) throw Rejection();
    }
    if (ProfileUpdateActions.empty() || !MaySend()) co_return;
    _gateway->Local->AddSaveId();
    if (ProfileStore::IsUnderWay())
        // Blocks, so that the upload is sent before a request that the caller sends in this frame.
        ProfileStore::WaitForDisk();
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

/// Plans to repeat a failed upload. The pause is as long as uploads have been failing, within limits.
void ProfileUploader::GoAgainAfter(const Failure& failure) {
    const double now = Clock::UnscaledTime();
    if (!_failsSince) _failsSince = now;
    if (!IsRefusal(failure))
        _refusedSince.reset();
    else if (!_refusedSince)
        _refusedSince = now;
    const double left = _refusedSince ? *_refusedSince + LongestRefusal - now : LongestPause;
    if (left <= 0 || _sending.Active()) return; // refused for too long, or a newer upload is planned
    SendAfter(
        static_cast<float>(std::min(std::clamp(now - *_failsSince, ShortestPause, LongestPause), left)));
}

/// Waits for the answer to an upload of the saved game. After a success, notes what the server now knows.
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
    } else // the server has another saved game; the answer to `ask` lets SaveChoice decide between the two
        Game::GameLoadingPromise.Then(this, ask);
    co_return answer;
}
