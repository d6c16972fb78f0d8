#pragma once

#include "devtools/hand/ThrowAwayDevice.h"
#include "engine/core/TypeName.h"

class AbstractWindow;
class Object;
class Text;

/// Plays the whole game as a person does: through the real pointer and keyboard, and only with what is on the
/// screen. What is hidden, covered or locked is waited for a while, and then fails with a picture.
///
///     hand.StartAt(12);
///     hand.Tap("BtnPlay");
///     hand.EnterLevel();
///     hand.WinLevel();
///
/// A name is that of an object; "A/B" is a B anywhere below an A. Of several, the one that can be touched is
/// meant.
class Hand : public ThrowAwayDevice {
public:
    using ThrowAwayDevice::ThrowAwayDevice;
    using Name = const std::string&;

    // --- Looking ---

    /// All that are shown, whether or not something covers them.
    static std::vector<Object*> FindAll(Name name);
    static std::vector<Object*> AllShown(const std::function<bool(const Object&)>& fits);
    static bool Sees(Name name) { return !FindAll(name).empty(); }
    /// All that are shown and say something.
    static std::vector<Text*> Texts();
    /// Any shown text that holds these words.
    static bool SeesText(std::string_view words);
    /// Of the first text at or below it.
    static std::string TextOf(Name name);
    /// Its name and those of all that it is in.
    static std::string PathOf(const Object* object);
    static bool CanTap(Name name);
    /// By a tutorial of the menu.
    static bool IsLed();
    /// Names an item whose counter is negative or isn't what the saved profile has; "" without one.
    static std::string CountThatDiffers();
    /// Everything that a tap would reach now.
    static std::vector<Object*> Tappable();
    /// All that are shown and hear taps, whether or not something covers them.
    static std::vector<Object*> Controls();
    /// A pixel at which a tap would reach it now.
    static std::optional<Vector2> PointOn(const Object& control);

    /// Until it is the top window and has come up.
    template <class Window>
    static Window* WaitFor(double seconds = 30) {
        WaitUntil(
            TypeName(typeid(Window)), [] { return dynamic_cast<Window*>(ReadyWindow()) != nullptr; },
            seconds);
        return static_cast<Window*>(ReadyWindow());
    }
    /// The top window, unless it is still coming or going.
    static AbstractWindow* ReadyWindow();

    // --- Touching. Lists are scrolled to what is meant. ---

    static void Tap(Name name);
    static void Tap(const Object* control);
    /// Without waiting for it, whatever is hit.
    static void TapNow(const Object& control);
    /// In shares of the screen, from its lower left corner.
    static void TapAt(Vector2 share = {0.5f, 0.5f});
    static void Swipe(Vector2 fromShare, Vector2 toShare, double seconds = 0.2);
    /// One swipe of the list that it is in; false when that wouldn't help.
    static bool ScrollTowards(const Object& control);
    static void Hold(Name name, double seconds);
    /// In place of what the field holds.
    static void Type(Name field, std::string_view text);
    static void Back();
    /// Taps through rewards and tutorials and backs out of windows, until the menu has been still for a
    /// while.
    static void ReachMenu();
    /// Taps what a tutorial of the menu asks for, until none leads the player any more, or so many times.
    static void FollowTutorial(int mostTaps = 1000);

    // --- Levels ---

    /// From the menu, the start window or the one after a loss, until the board waits for the first move,
    /// past its lesson. An advert for a booster is declined.
    static void EnterLevel();
    /// Does what each step of the level's lesson asks for.
    static void FollowLesson();
    static void TryLessonStep();
    /// One of the bot's, by a swipe or a tap.
    static void Move();
    /// The same without waiting, before or after.
    static void MoveNow();
    /// The bot plays, and is given moves when it runs short; until the level's end was sent.
    static void WinLevel();
    /// Until the moves have run out with goals left.
    static void RunOutOfMoves();
    /// Runs out of moves, if they haven't yet, and gives up; until the next window has come, as a rule
    /// LooseLevelScreen.
    static void LoseLevel();
    /// Enters, wins, and reaches the menu again.
    static void PlayLevel();

private:
    /// Null when it can be touched at the point, else the reason.
    static std::optional<std::string> Obstacle(const Object& control, Vector2& point);
    static Vector2 Reach(Name what, const std::function<std::vector<Object*>()>& find);
    static void Stroke(Vector2 fromPixel, Vector2 toPixel, double seconds);
    /// A close button, or else the last one that can be tapped, or else the middle of the screen.
    static void TapWhatIsLeft();
    static void WaitForTurn();
};
