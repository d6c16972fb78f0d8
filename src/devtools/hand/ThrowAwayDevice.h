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

/// An error of an automatic player or a test, such as a control that can't be touched. The text names a file
/// with a picture of the screen.
class HandError : public std::runtime_error {
public:
    explicit HandError(const std::string& what, const std::string& moreLines = "");
    /// Makes an error whose text also lists the source lines that are waiting for a promise.
    static HandError InVain(const std::string& what);

    /// The files with the errors' screenshots. A test deletes these files if it passes.
    static inline std::vector<std::string> Pictures;
};

/// A temporary device on which the whole game runs: an empty folder, the stand-in server, and a clock that
/// moves with the frames. The game can be ended and started again there. The seed determines the game's
/// random numbers.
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
    /// Starts the game for a player who has reached this level.
    void StartAt(int level);
    /// Prepares the saved game of a player who has reached this level. The game must not be running.
    void SkipTo(int level);
    /// Prepares the saved game of a player who has won all levels but the last `levelsLeft` ones.
    void SkipToEnd(int levelsLeft = 0);
    void WaitUntilEntered();
    void Quit();
    /// Ends the game without any warning, as when its process is killed: it can't save anything more.
    void Kill();
    /// Copies the game's and the server's files as they are now. The next `Kill` restores this copy. Does
    /// nothing if there is such a copy already.
    void PullPlug();
    bool IsRunning() const { return _isRunning; }
    /// Deletes the game's files from the device, as when the game is uninstalled. The server still knows the
    /// player. The game must not be running.
    void ForgetAllButServer() const;
    /// Lets the player go on with another device. A device that was used before still has its files. A new
    /// device is signed in to the same account, or to none if `isSignedInWhenNew` is false. The game must not
    /// be running.
    void SwitchTo(const std::string& device, bool isSignedInWhenNew = true);
    /// Switches to another device, which gets a copy of the game's files from the present one.
    void SwitchToCopy(const std::string& device);
    /// True to let `Launch` open the game inside the web page of a social network.
    bool IsInPage = false;
    /// Opens the web page of a social network, in which the game then loads. If the server has no player with
    /// this uid, a new player is created.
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
    /// Moves the clocks of the device and the server forward by this time, or back if it is negative.
    void Pass(std::int64_t seconds);
    /// Sets the device's clock ahead of the server's by this time.
    void SetClockAhead(std::int64_t seconds);
    /// Puts the game into the background for this time.
    void LeaveFor(std::int64_t seconds);
    static constexpr std::int64_t Minutes(int count) { return count * 60LL; }
    static constexpr std::int64_t Hours(int count) { return count * 3600LL; }
    static constexpr std::int64_t Days(int count) { return count * 86400LL; }

    /// Runs the function in a copy of the whole process, which has its own copy of the device's files.
    /// Returns the function's result.
    std::string InCopy(const std::function<std::string()>& deeds) const;

    /// Adds items to the saved profile, or removes them if `count` is negative.
    static void Give(std::string_view itemCode, int count);
    /// Makes the server begin an offer of this kind at once.
    void Offer(std::string_view type) const;
    static void Picture(const std::string& file);

    const TemporaryFolder Folder;

private:
    void End();
    std::optional<AccountSwitch> AccountOnServer() const;

    std::uint64_t _seed;
    std::int64_t _now; ///< the device's time while the game isn't running
    bool _isRunning = false;
    bool _isOnline = true;
    std::string _pagePlayer;
    std::string _device = "phone";
    Ref<InProcessTransport> _connection;
};
