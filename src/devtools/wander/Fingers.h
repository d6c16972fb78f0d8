#pragma once

#include "devtools/wander/BoardFingers.h"

#include <map>
#include <set>

class InputField;

/// The wanderer's touches. It is curious: the less often a control was tapped, the likelier it is next, so
/// that what lies deep is reached although every window has a way out.
class Fingers {
public:
    explicit Fingers(Walk& walk)
        : _walk(walk)
        , _board(walk) {}

    /// One touch, or a few that belong together, and the pause after it.
    void Step();
    /// From here on the way to the next level is preferred, until so many have ended.
    void BeginSpree(int levels);
    std::string Report() const { return _board.Report(); }

private:
    void FollowWindows();
    void OpenAgain();
    void TouchInterface();
    bool TapWayToLevel(const std::vector<Object*>& controls);
    bool TapCuriously(const std::vector<Object*>& controls);
    /// False when something is in the way. A list is scrolled to it.
    bool TryTap(Ref<Object> control);
    void TypeInto(Ref<InputField> field);
    void TypeOnScreen();
    void TouchAnywhere();

    Walk& _walk;
    BoardFingers _board;
    std::map<std::string, int> _timesTapped;
    /// Some things take many taps in one place: a form, a field to dig. Its ways out are overlooked
    /// meanwhile.
    Ref<Object> _absorbedIn;
    int _absorbedSteps = 0;
    Ref<AbstractWindow> _window;
    int _stepsInWindow = 0;
    Ref<Object> _lastTapped;
    Ref<Object> _opener; ///< of the window that is being opened again and again
    int _openingsLeft = 0;
    int _stepsSinceOpening = 0;
    std::set<std::string> _openedAgain;
    int _swipesLeft = 0; ///< of this step
    int _spreeLevels = 0;
    int _spreeSteps = 0;
};
