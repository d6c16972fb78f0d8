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

/// Passes every operation of the game to the device or to the server. The device answers at once what it can,
/// and notes that in the journal for the server. All other operations go to the server. Most of them are
/// refused until the connect sequence has made the device known there. That sequence is repeated until it
/// succeeds, and on a phone the player can play meanwhile.
///
/// Each load of the game makes a new gateway. From then on the former one sends nothing more.
class MobileServiceProvider : public IServiceProvider {
public:
    /// Returns Game::ServiceProvider. Null if that is of another class, or if there is none yet.
    static MobileServiceProvider* Current();

    /// Waits until the player's saved game is on the disk. False if the disk refuses it, as when it is full.
    /// What the player has just received is lost then when the program ends, so no store may be told that it
    /// has arrived.
    static bool WaitForDisk();

    /// True if the device may upload its saved game and its journal. False as long as the server's saved game
    /// may still replace this one.
    static bool MayUpload();

    /// Begins the lines that this class logs.
    static inline const std::string TAG = "[MobileServiceProvider] ";

    MobileServiceProvider();

    Service<::QueryManager> QueryManager;
    Service<QueryManagerAsync> AsyncQueryManager;
    Service<LocalServiceProvider> Local;
    Service<JournalUploader> Journal;
    Service<ProfileUploader> Profile;
    /// False on a web page until the load has fetched the server's saved game, and has decided whether the
    /// player continues with that one or with the device's.
    bool IsServersGameKnown = true;
    /// Pending while the player has kept the device's saved game, and the server hasn't confirmed that yet.
    Promise<> Refusal;
    /// Seconds that the start may wait for new configuration files, in addition to the usual three.
    float WaitLoadModelTime = 0;

    /// Reads the journal, and starts connecting. With `relogin` the session key of the last load is kept.
    void Init(bool relogin);
    Promise<> OnConnect() const override { return _onConnect; }
    /// Repeats the connect sequence until it succeeds. Rejected if the program reloads before, because that
    /// replaces this gateway.
    Promise<> GetLoadPromise(bool relogin);
    /// Resolved when the newest configuration files are stored, or when the time for that is over. Never
    /// rejected. `onProgress` gets the part of that time that has passed, from 0 to 1.
    Promise<> WaitForLoadOrContinue(Callback<void(float)> onProgress = {});

    Answer Send(const Operation& operation, bool needLock) override;
    void MultiRequest(const Operation& operation) override;
    void SendLog(LogType type, const std::string& logText, const std::string& name = "") override;
    BaseApiResponse* Data() const override;
    /// Sends an operation that the server should have before the next request, such as the saved game. If the
    /// server refuses the operation, the player is not told.
    Answer SendAhead(const Operation& operation);

    const std::string& Server() const;
    void SetServer(const std::string& address);

    /// Resolved when the server has received the journal, which also tells it the device's advertising id.
    /// Only then is it known whether the server offers an earlier saved game of this device.
    Promise<> TellOfDevice();
    bool IsDeviceKnown() const;

    /// Starts to settle anew which saved game goes on. Called after the server has told of its game, and
    /// failed to send it.
    void AskAgainWhichGoesOn();

    void ForceLog() override;
    void ClearLogs() override;
    bool IsValid() const override;

protected:
    /// Gets an account for this device, if it has none. These are the first steps of connecting.
    virtual Promise<> SignIn();
    /// Resolved when the next attempt to connect may begin. `why` is the failure of the last one.
    virtual Promise<> WaitForNextTry(Failure why);

private:
    /// True if the operation can't be sent because the device is still connecting. The player is told so,
    /// unless the operation is quiet.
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
    /// The time at which the device has connected, or has last called TellOfDevice(), in unscaled seconds.
    /// Empty before that, and once the server has the journal.
    std::optional<double> _deviceToldSince;
    bool _isRetired = false;
};

/// The gateway of a game on a social network's web page. The page names the player's account, and the game
/// doesn't begin without the server.
class SocialServiceProvider : public MobileServiceProvider {
public:
    SocialServiceProvider() { IsServersGameKnown = false; }

protected:
    Promise<> SignIn() override { return Promise<>::Resolved(); }
    /// Shows the player why the connection has failed. Resolved when the player has closed that window.
    Promise<> WaitForNextTry(Failure why) override;
};
