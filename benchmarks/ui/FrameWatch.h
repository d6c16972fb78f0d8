#pragma once

#include <string>
#include <vector>

/// Plays a moment as a player meets it for the first time: the menu is on the screen, and nothing else has
/// been read or drawn yet. Every frame from there on is timed at 720 x 1280, together with what was called
/// before it.
class FrameWatch {
public:
    /// In milliseconds.
    struct Slowest {
        double first = 0; ///< of the frames that bring a new window, tab or place
        double later = 0; ///< of all others
    };
    static constexpr Slowest Budget{33, 16};

    /// A moment that misses the budget is played again. Every run is the same, so the best time of a frame is
    /// its own, and not that of whatever else the machine does.
    static Slowest Measure(const std::string& moment, double seconds);

    /// Drawn, and left open; whatever has been read and drawn before is still there.
    static void Show(const std::string& moment, double seconds);

    /// Ends the moment, and leaves nothing that has been read or drawn for it.
    static void ForgetAll();
};
