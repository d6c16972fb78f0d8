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

/// The game did not do what whoever plays it has waited for. The text names a picture of the screen.
class HandError : public std::runtime_error {
public:
    explicit HandError(const std::string& what, const std::string& moreLines = "");
    /// The text ends with the lines at which flows wait.
    static HandError InVain(const std::string& what);

    /// Files, of all errors so far.
    static inline std::vector<std::string> Pictures;
};

/// A device of its own for the whole game: an empty folder, the stand-in server, and a clock that moves with
/// the frames. The game is started on it as `./play` starts it, and can be ended and started again. The same
/// seed gives the same run.
class ThrowAwayDevice {
public:
    /// A Monday, at nine in the morning.
    static constexpr std::int64_t FirstDay = 1'767'603'600;

    explicit ThrowAwayDevice(std::uint64_t seed = 1, std::int64_t utc = FirstDay);
    ~ThrowAwayDevice();

    // --- Starting and ending ---

    /// Returns before the first frame.
    void Launch();
    /// Returns behind the preloader, with the player there.
    void Load();
    /// Returns when the preloader has gone. Consent is given where it is asked for.
    void Start();
    /// As a player who has reached this level, has seen the tutorials before it, and has built what the stars
    /// have bought but for a few.
    void StartAt(int level);
    /// The same without starting. A new device walks there once in a process: the next one of its kind is
    /// given what the way has left on the disk.
    void SkipTo(int level);
    /// As one who has won all levels, or all but so many.
    void SkipToEnd(int levelsLeft = 0);
    void WaitUntilEntered();
    void Quit();
    /// Without any warning: only what was on the disk is left.
    void Kill();
    /// Also in the middle of a frame: the Kill that follows leaves the disk as it is now.
    void PullPlug();
    bool IsRunning() const { return _isRunning; }
    /// Nothing of the game is left on the device, which doesn't run. Only the server remembers the player.
    void ForgetAllButServer() const;
    /// The player puts this device away and takes up another one of theirs, by any name. On one that was put
    /// away everything is as it was. A new one is signed in to the same account, or knows nobody.
    void SwitchTo(const std::string& device, bool isSignedInWhenNew = true);
    /// A new one, which is set up with all that this one has saved.
    void SwitchToCopy(const std::string& device);
    /// Each start is one inside a social network's page, which names the player.
    bool IsInPage = false;
    /// For a game that has just been launched. Without a known uid somebody new plays.
    void OpenPage(const std::string& uid = "");

    // --- The server; both are made anew by each Launch, from what the server has saved ---

    InProcessTransport& Connection() const;
    StandInServer& Server() const;
    /// Holds across starts.
    void SetOnline(bool online);

    // --- Time ---

    /// Of its clock, whether the game runs or not.
    std::int64_t Now() const;
    /// Frame by frame.
    static void Wait(double seconds);
    /// Fails when it takes longer.
    static void WaitUntil(const std::string& what, const std::function<bool()>& condition,
                          double seconds = 30);
    /// The clock jumps, also backwards, whether the game runs or not.
    void Pass(std::int64_t seconds);
    /// The player sets the device's clock, which then differs from the server's by so much.
    void SetClockAhead(std::int64_t seconds);
    /// The game is in the background for so long.
    void LeaveFor(std::int64_t seconds);
    static constexpr std::int64_t Minutes(int count) { return count * 60LL; }
    static constexpr std::int64_t Hours(int count) { return count * 3600LL; }
    static constexpr std::int64_t Days(int count) { return count * 86400LL; }

    /// Runs this in a copy of the whole program, and returns what it says. Whatever becomes of the game and
    /// the device there, here nothing has happened.
    std::string InCopy(const std::function<std::string()>& deeds) const;

    /// Into the saved profile, as a gift of the developers.
    static void Give(std::string_view itemCode, int count);
    /// The server begins an offer of this kind now, out of its turn.
    void Offer(std::string_view type) const;
    static void Picture(const std::string& file);

    const TemporaryFolder Folder;

private:
    void End();
    std::optional<AccountSwitch> AccountOnServer() const;

    std::uint64_t _seed;
    std::int64_t _now; ///< while the game doesn't run
    bool _isRunning = false;
    bool _isOnline = true;
    std::string _pagePlayer;
    std::string _device = "phone";
    Ref<InProcessTransport> _connection;
};
