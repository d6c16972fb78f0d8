#pragma once

#include "core/Service.h"
#include "engine/core/Callback.h"
#include "net/IServiceProvider.h"
#include "net/operations/AccountOperations.h"

class JournalUploader;
class LocalServiceProvider;
class ProfileUploader;
class PushesMeanwhile;
class QueryManager;
class QueryManagerAsync;

/// The gateway that every operation goes through. What the device can answer it answers at once, and writes
/// into the journal; the rest goes to the server, once the connect sequence has made the device known there.
/// That sequence goes on in the background until it succeeds: the game doesn't need it to be played.
///
/// Each load of the game makes a new gateway, and the one before falls silent at that moment.
class MobileServiceProvider : public IServiceProvider {
public:
    /// Game::ServiceProvider, if it is one of these.
    static MobileServiceProvider* Current();

    /// Until it has the player's profile. False when it doesn't take that: what was given is lost with the
    /// run then, so nobody outside may be told that it has arrived.
    static bool WaitForDisk();

    /// False while another game may yet take the place of this one.
    static bool MayUpload();

    static inline const std::string TAG = "[MobileServiceProvider] "; ///< before its lines in the log

    MobileServiceProvider();

    Service<::QueryManager> QueryManager;
    Service<QueryManagerAsync> AsyncQueryManager;
    Service<LocalServiceProvider> Local;
    Service<JournalUploader> Journal;
    Service<ProfileUploader> Profile;
    /// False on a page until the load has heard of that, and chosen.
    bool IsServersGameKnown = true;
    /// The player keeps this game: under way until the server has heard that it doesn't go on with its own.
    Promise<> Refusal;
    /// Seconds that the start may wait for new configuration, beyond the usual three.
    float WaitLoadModelTime = 0;

    /// Starts connecting. With `relogin` the session stays the same.
    void Init(bool relogin);
    Promise<> OnConnect() const override { return _onConnect; }
    /// Goes through the connect sequence until it succeeds; rejected when the gateway is replaced before.
    Promise<> GetLoadPromise(bool relogin);
    /// Until the newest configuration is there, or the time for it is over. Never rejected.
    Promise<> WaitForLoadOrContinue(Callback<void(float)> onProgress = {});

    Answer Send(const Operation& operation, bool needLock) override;
    void MultiRequest(const Operation& operation) override;
    void SendLog(LogType type, const std::string& logText, const std::string& name = "") override;
    BaseApiResponse* Data() const override;
    /// See QueryManager::SendAhead.
    Answer SendAhead(const Operation& operation);

    const std::string& Server() const;
    void SetServer(const std::string& address);

    /// Until the server has heard the journal as it is now. Only then it is known whether it has an earlier
    /// game of this device to offer.
    Promise<> TellOfDevice();
    bool IsDeviceKnown() const;

    /// The server has told of another game, and failed to hand it out.
    void AskAgainWhichGoesOn();

    void ForceLog() override;
    void ClearLogs() override;
    bool IsValid() const override;

protected:
    /// The first steps of connecting, which give the device an account.
    virtual Promise<> SignIn();
    /// Between an attempt to connect that has failed and the next.
    virtual Promise<> WaitForNextTry(Failure why);

private:
    /// Tells the player, if it is so.
    bool RefusesWhileConnecting(const Operation& operation) const;
    void Retire();

    // --- Connecting: see MobileServiceProviderConnecting.cpp ---

    template <class Op>
    Promise<std::shared_ptr<typename Op::Response>> AskWhileConnecting(Op operation, const char* failureLine);
    Promise<> TakeChosenGame();
    void NoteWhereGameIsFrom();
    Promise<> RegisterUser();
    Promise<> GetProfile();
    Promise<> AskForLostGame();
    Promise<> GetBackendServer(bool relogin);
    Promise<> OnAccountRefused();
    Promise<bool> IsAccountGone();
    void ApplyServerSettings(const GetServerOperation::Response& answer);
    Promise<> GetServerProfile(bool relogin);
    Promise<> ApplyServerProfile(std::shared_ptr<BaseApiResponse> answer, PushesMeanwhile pushes,
                                 double askedAt);
    Promise<> AskOpenQuestions();
    Promise<> OnConnected();

    Promise<> _onConnect = Promise<>::Pending();
    Promise<> _openQuestions;
    std::optional<double> _deviceToldSince; ///< unscaled seconds; none when the server has heard
    bool _isRetired = false;
};

/// For the game on a web page, which is handed its player's account, and doesn't begin without the server.
class SocialServiceProvider : public MobileServiceProvider {
public:
    SocialServiceProvider() { IsServersGameKnown = false; }

protected:
    Promise<> SignIn() override { return Promise<>::Resolved(); }
    /// The player is told, and tries again.
    Promise<> WaitForNextTry(Failure why) override;
};
