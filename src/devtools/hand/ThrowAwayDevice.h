#pragma once

#include "engine/core/Counted.h"
#include "engine/data/TemporaryFolder.h"

#include <cstdint>
#include <functional>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

struct AccountSwitch;
class InProcessTransport;
class StandInServer;

/// Thrown when the game doesn't do what an automatic player or a test has waited for. The text names a file
/// with a picture of the screen.
class HandError : public std::runtime_error {
public:
    explicit HandError(const std::string& what, const std::string& moreLines = "");
    /// Makes an error whose text also lists the lines of code in which flows are waiting.
    static HandError InVain(const std::string& what);

    /// The picture files of all errors since the program was started.
    static inline std::vector<std::string> Pictures;
};

/// A temporary device on which the whole game runs: an empty folder, the stand-in server, and a clock that
/// moves with the frames. The game starts there in the same way as by `./play`, and can be ended and started
/// again. The same seed gives the same run.
class ThrowAwayDevice {
public:
    /// The time stamp at which a new device's clock begins by default: a Monday, at nine in the morning, UTC.
    static constexpr std::int64_t FirstDay = 1'767'603'600;

    explicit ThrowAwayDevice(std::uint64_t seed = 1, std::int64_t utc = FirstDay);
    ~ThrowAwayDevice();

    // --- Starting and ending ---

    /// Starts the game, and returns before its first frame.
    void Launch();
    /// Starts the game, and returns when the player's data is loaded. The preloader may still cover the
    /// screen.
    void Load();
    /// Starts the game, and returns when the preloader has gone. Accepts the terms of data protection if the
    /// game asks.
    void Start();
    /// Starts the game for a player who has reached this level. The player has seen the tutorials of earlier
    /// levels, and has spent nearly all stars on the café.
    void StartAt(int level);
    /// Prepares the saved game of a player who has reached this level, and returns with the game ended. The
    /// saved files are cached: a new device with the same level, seed, time and language gets a copy of them.
    void SkipTo(int level);
    /// Prepares the saved game of a player who has won all levels but the last `levelsLeft` ones.
    void SkipToEnd(int levelsLeft = 0);
    void WaitUntilEntered();
    void Quit();
    /// Ends the game without any warning, as when its process is killed: it can't save anything more.
    void Kill();
    /// Copies the game's files as they are now, unless an earlier copy still exists. The next `Kill` restores
    /// the copy, as if the game had ended when it was made. Can also be called in the middle of a frame.
    void PullPlug();
    bool IsRunning() const { return _isRunning; }
    /// Deletes the game's files from the device, as when the game is uninstalled. The server still knows the
    /// player. The game must not be running.
    void ForgetAllButServer() const;
    /// Lets the player go on with another device, which can have any name. A device that was used before
    /// still has its files. A new device is signed in to the same account, or to none if `isSignedInWhenNew`
    /// is false. The game must not be running.
    void SwitchTo(const std::string& device, bool isSignedInWhenNew = true);
    /// Switches to another device, which gets a copy of the game's files from the present one.
    void SwitchToCopy(const std::string& device);
    /// True if the game is started inside the web page of a social network, which tells the game who the
    /// player is.
    bool IsInPage = false;
    /// Opens a social network's page around a game that was launched just now. If the server has no player
    /// with this uid, the page has a new player.
    void OpenPage(const std::string& uid = "");

    // --- The stand-in server, and the connection to it. Each Launch makes new ones ---

    InProcessTransport& Connection() const;
    StandInServer& Server() const;
    /// Switches the device's network on or off, for this start of the game and all later ones.
    void SetOnline(bool online);

    // --- Time ---

    /// The time of the device's clock, whether the game runs or not.
    std::int64_t Now() const;
    /// Runs the game's frames until this time has passed.
    static void Wait(double seconds);
    /// Runs frames until the condition is true. Throws a HandError if that takes longer than `seconds`.
    static void WaitUntil(const std::string& what, const std::function<bool()>& condition,
                          double seconds = 30);
    /// Moves the clocks of the device and the server forward by this time, or back if it is negative. The
    /// game may be running or not.
    void Pass(std::int64_t seconds);
    /// Sets the device's clock ahead of the server's by this time, as the owner of a phone can.
    void SetClockAhead(std::int64_t seconds);
    /// Puts the game into the background for this time.
    void LeaveFor(std::int64_t seconds);
    static constexpr std::int64_t Minutes(int count) { return count * 60LL; }
    static constexpr std::int64_t Hours(int count) { return count * 3600LL; }
    static constexpr std::int64_t Days(int count) { return count * 86400LL; }

    /// Runs the function in a copy of the whole process, and returns its result. Nothing that the copy does
    /// changes this process or the device's files.
    std::string InCopy(const std::function<std::string()>& deeds) const;

    /// Adds items to the saved profile, or removes them if `count` is negative.
    static void Give(std::string_view itemCode, int count);
    /// Makes the server begin an offer of this kind at once, before its turn.
    void Offer(std::string_view type) const;
    static void Picture(const std::string& file);

    const TemporaryFolder Folder;

private:
    void End();
    std::optional<AccountSwitch> AccountOnServer() const;

    std::uint64_t _seed;
    std::int64_t _now; ///< the clock's time while the game isn't running
    bool _isRunning = false;
    bool _isOnline = true;
    std::string _pagePlayer;
    std::string _device = "phone";
    Ref<InProcessTransport> _connection;
};
