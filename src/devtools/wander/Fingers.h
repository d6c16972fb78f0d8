#pragma once

#include "devtools/wander/BoardFingers.h"

#include <map>
#include <set>

class InputField;

/// Taps through the game at random, and prefers controls that were rarely tapped.
class Fingers {
public:
    explicit Fingers(Walk& walk)
        : _walk(walk)
        , _board(walk) {}

    /// Makes a random step, such as a tap, and then waits for some frames.
    void Step();
    /// Prefers buttons that lead into a level from now on, usually until this many levels have ended.
    void BeginSpree(int levels);
    std::string Report() const { return _board.Report(); }

private:
    void FollowWindows();
    void OpenAgain();
    void TouchInterface();
    bool TapWayToLevel(const std::vector<Object*>& controls);
    bool TapCuriously(const std::vector<Object*>& controls);
    /// Taps the control if possible, after scrolling its list if necessary.
    bool TryTap(Ref<Object> control);
    void TypeInto(Ref<InputField> field);
    void TypeOnScreen();
    void TouchAnywhere();

    Walk& _walk;
    BoardFingers _board;
    std::map<std::string, int> _timesTapped;
    /// The window or tab in which the next taps usually stay, such as a form.
    Ref<Object> _absorbedIn;
    int _absorbedSteps = 0;
    Ref<AbstractWindow> _window;
    int _stepsInWindow = 0;
    Ref<Object> _lastTapped;
    Ref<Object> _opener; ///< the control whose window is being opened several times in a row
    int _openingsLeft = 0;
    int _stepsSinceOpening = 0;
    std::set<std::string> _openedAgain;
    int _swipesLeft = 0; ///< how often this step may still scroll a list
    int _spreeLevels = 0;
    int _spreeSteps = 0;
};
