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

/// Passes each operation of the game to the device or to the server. The device answers at once what it can.
/// Most other operations are refused until the game has connected to the server. Each load of the game makes
/// a new provider, and the former one then sends nothing more.
class MobileServiceProvider : public IServiceProvider {
public:
    /// Returns Game::ServiceProvider. Null if that is of another class, or if there is none yet.
    static MobileServiceProvider* Current();

    /// Waits until the player's saved game is on the disk. False if the disk refuses it. Then no store may be
    /// told that the player has received a purchase.
    static bool WaitForDisk();

    /// True if the device is allowed to upload its saved game and its journal.
    static bool MayUpload();

    /// The prefix of the lines that this class logs.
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
    /// Resolved when the server knows that the player has refused its saved game.
    Promise<> Refusal;
    /// Seconds that the start may wait for new configuration files, in addition to the usual three.
    float WaitLoadModelTime = 0;

    /// Reads the journal, and starts connecting. With `relogin` the session key of the last load is kept.
    void Init(bool relogin);
    Promise<> OnConnect() const override { return _onConnect; }
    /// Repeats the connect sequence until it succeeds, or until Retire() is called.
    Promise<> GetLoadPromise(bool relogin);
    /// Resolved when the newest configuration files are stored, or when the time for that is over. Never
    /// rejected. `onProgress` gets the part of that time that has passed, from 0 to 1.
    Promise<> WaitForLoadOrContinue(Callback<void(float)> onProgress = {});

    Answer Send(const Operation& operation, bool needLock) override;
    void MultiRequest(const Operation& operation) override;
    void SendLog(LogType type, const std::string& logText, const std::string& name = "") override;
    BaseApiResponse* Data() const override;
    /// Sends an operation before the batch that MultiRequest() collects. If the server refuses the operation,
    /// the player is not told.
    Answer SendAhead(const Operation& operation);

    const std::string& Server() const;
    void SetServer(const std::string& address);

    /// Resolved when the server has received the journal. The server then knows the device's advertising id,
    /// if there is one, and may have offered an earlier saved game of this device.
    Promise<> TellOfDevice();
    bool IsDeviceKnown() const;

    /// Tries again to settle whether the player continues with the device's saved game or with the server's.
    /// Called when the server has failed to send its game.
    void AskAgainWhichGoesOn();

    void ForceLog() override;
    void ClearLogs() override;
    bool IsValid() const override;

protected:
    /// The first step of connecting: gets an account for this device, if it has none. May also fetch the
    /// server's saved game, if the player has chosen it or if the device's may lack something.
    virtual Promise<> SignIn();
    /// Resolved when the next attempt to connect may begin. `why` is the failure of the last one.
    virtual Promise<> WaitForNextTry(Failure why);

private:
    /// True if the operation can't be sent because the device is still connecting. The player is told that
    /// there is no connection, unless the operation is quiet.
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
    /// Since when the device has been waiting for the server to receive the journal, in unscaled seconds.
    /// Empty if the device isn't waiting.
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
    /// Usually opens a window that says why the connection has failed. Resolved when the player has closed
    /// that window, or after some seconds if none was opened.
    Promise<> WaitForNextTry(Failure why) override;
};
