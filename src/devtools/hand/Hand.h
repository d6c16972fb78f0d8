#pragma once

#include "devtools/hand/ThrowAwayDevice.h"
#include "engine/core/TypeName.h"

class AbstractWindow;
class Object;
class Text;

/// Plays the game as a person does, by events of the pointer and the keyboard. `Tap` scrolls the control into
/// view if necessary, and waits until it can be touched. If that takes too long, `Tap` throws a HandError.
///
///     hand.StartAt(12);
///     hand.Tap("BtnPlay");
///     hand.EnterLevel();
///     hand.WinLevel();
///
/// A `Name` is the name of an object. "A/B" is an object B anywhere below an object A. If several objects
/// fit, a tap goes to one that can be touched.
class Hand : public ThrowAwayDevice {
public:
    using ThrowAwayDevice::ThrowAwayDevice;
    using Name = const std::string&;

    // --- Looking ---

    /// All shown objects with this name, even if they are covered or scrolled out of view.
    static std::vector<Object*> FindAll(Name name);
    static std::vector<Object*> AllShown(const std::function<bool(const Object&)>& fits);
    static bool Sees(Name name) { return !FindAll(name).empty(); }
    /// All shown texts that aren't empty, even if they are covered or scrolled out of view.
    static std::vector<Text*> Texts();
    /// True if one of the `Texts` contains these words.
    static bool SeesText(std::string_view words);
    /// The text of the object with this name, or else the first text below that object. Throws if no such
    /// text is shown.
    static std::string TextOf(Name name);
    /// The names of all objects above this one and its own name, separated by slashes.
    static std::string PathOf(const Object* object);
    static bool CanTap(Name name);
    /// True if a tutorial of the menu is leading the player through its steps.
    static bool IsLed();
    /// Looks for an item whose shown number differs from the saved one, or whose saved number is negative.
    /// Returns a description of the first one; "" if all numbers are right.
    static std::string CountThatDiffers();
    /// All controls that a tap would reach now.
    static std::vector<Object*> Tappable();
    /// All shown objects with a ClickHandler, such as buttons, even if they are covered or scrolled out of
    /// view.
    static std::vector<Object*> Controls();
    /// A pixel at which a tap would reach the control now. Nothing if the control can't be tapped.
    static std::optional<Vector2> PointOn(const Object& control);

    /// Waits until a window of this class is the top one and has opened completely, and returns it.
    template <class Window>
    static Window* WaitFor(double seconds = 30) {
        WaitUntil(
            TypeName(typeid(Window)), [] { return dynamic_cast<Window*>(ReadyWindow()) != nullptr; },
            seconds);
        return static_cast<Window*>(ReadyWindow());
    }
    /// The top window. Null if there is none, or if the top window is hidden, still opening or already
    /// closing.
    static AbstractWindow* ReadyWindow();

    // --- Touching ---

    static void Tap(Name name);
    static void Tap(const Object* control);
    /// Taps at the control's position at once, even if something else is in front and gets the tap.
    static void TapNow(const Object& control);
    /// Taps at a position, given in shares of the screen's size from the lower left corner.
    static void TapAt(Vector2 share = {0.5f, 0.5f});
    static void Swipe(Vector2 fromShare, Vector2 toShare, double seconds = 0.2);
    /// Swipes once over the list that contains the control, to bring the control into view. False if no swipe
    /// was made.
    static bool ScrollTowards(const Object& control);
    static void Hold(Name name, double seconds);
    /// Replaces the text in the field by this one.
    static void Type(Name field, std::string_view text);
    static void Back();
    /// Closes windows and follows tutorials, until the menu has been at rest for two seconds.
    static void ReachMenu();
    /// Taps through the menu's tutorials. Returns when no tutorial leads the player any more, or after this
    /// many taps.
    static void FollowTutorial(int mostTaps = 1000);

    // --- Levels ---

    /// Starts the player's next level. Returns after the level's lesson, when the board waits for a move.
    static void EnterLevel();
    /// Does what the steps of the level's lesson ask the player to do.
    static void FollowLesson();
    static void TryLessonStep();
    /// Makes a move, and waits until the board is at rest again.
    static void Move();
    /// Makes a move without waiting for the board to come to rest.
    static void MoveNow();
    /// Plays until the level is won. Adds moves when few are left, except in a bonus level. Returns when the
    /// board is gone or a window has opened.
    static void WinLevel();
    /// Leaves the player one move, and plays until the moves have run out. Throws if the level is won
    /// nevertheless.
    static void RunOutOfMoves();
    /// Loses the level: uses up the moves, and declines to buy more. Returns when the next window has opened,
    /// such as LooseLevelScreen.
    static void LoseLevel();
    /// Starts a level from the menu, wins it, and returns to the menu.
    static void PlayLevel();

private:
    /// The reason why the control can't be touched now. If it can, returns nothing, and sets `point` to a
    /// pixel where a touch reaches it.
    static std::optional<std::string> Obstacle(const Object& control, Vector2& point);
    static Vector2 Reach(Name what, const std::function<std::vector<Object*>()>& find);
    static void Stroke(Vector2 fromPixel, Vector2 toPixel, double seconds);
    /// Taps a close button. If there is none, taps the last button that can be used, or else the middle of
    /// the screen.
    static void TapWhatIsLeft();
    static void WaitForTurn();
};
