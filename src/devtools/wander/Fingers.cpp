/*
 * Plays the game by random input. Each `Step` first brings its knowledge of the level, the spree
 * and the top window up to date, then takes the first branch that fits, from the on-screen
 * keyboard down to a tap on some control. Most taps on controls go through `TryTap`, which scrolls
 * if necessary, notes the step in the diary and types into a field that the tap has selected. The
 * game runs on during each wait, so controls are kept as `Ref` and checked again afterwards.
 */
#include "devtools/wander/Fingers.h"

#include "config/Settings.h"
#include "core/Game.h"
#include "core/GameLocalization.h"
#include "core/Locker.h"
#include "devtools/wander/watches/GrowthWatch.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/Screen.h"
#include "engine/device/SimulatedServices.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Keyboard.h"
#include "foundation/Format.h"
#include "gameplay/level/PlayfieldView.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/menu/MenuScreen.h"
#include "ui/windows/level/lessons/LevelTutorScreen.h"
#include "ui/windows/menu/account/DeleteUidConfirmScreen.h"

namespace {
/// Limits a spree (see `BeginSpree`) that finds no way into a level.
constexpr int MostStepsPerLevel = 40;
constexpr int StepsUntilBored = 35;
constexpr int MostSwipes = 6;
constexpr int MostStepsToOpenAgain = 5;

constexpr const char* Words[] = {"Robin",
                                 "Soup kitchen",
                                 "Ложка и вилка",
                                 "a",
                                 "e",
                                 "  ",
                                 "<b><color=red>Boss",
                                 "@1 {0} %s \\n \"",
                                 "🥄 スプーン",
                                 "Averyveryverylongwordwithnoplacetobreakitanywhereatallandthensomemoreofit"};

std::string NameOf(const Object& control) {
    const Object* parent = control.Parent();
    const auto* window = control.NearestAbove<AbstractWindow>();
    return Format("{}: {}/{}", window ? window->ClassName() : "HUD", parent ? parent->Name() : "",
                  control.Name());
}

/// The control's name without digits, so that numbered controls count as one kind.
std::string KindOf(const Object& control) {
    std::string name = NameOf(control);
    std::erase_if(name, [](char letter) { return letter >= '0' && letter <= '9'; });
    return name;
}

bool Closes(const Object* control) {
    return control->Name().find("Close") != std::string::npos;
}

/// The window or menu tab that contains the control; null if there is none.
Object* PageOf(const Object& control) {
    const Component* page = control.NearestAbove<AbstractWindow>();
    if (!page) page = control.NearestAbove<MenuScreen>();
    return page ? page->Owner() : nullptr;
}
} // namespace

// Also sets a limit of steps: 3 levels allow 120 steps, after which `Step` ends the spree even if
// no level has ended.
void Fingers::BeginSpree(int levels) {
    _spreeLevels = levels;
    _spreeSteps = levels * MostStepsPerLevel;
}

void Fingers::Step() {
    Dice& dice = _walk.dice;
    if (_board.FollowLevel()) --_spreeLevels;
    // Steps in which a level is played out don't use up the limit, because the decrement is
    // skipped then.
    if (!_board.IsPlayingItOut() && --_spreeSteps <= 0) _spreeLevels = 0;
    FollowWindows();
    if (OutsideServices::All().keyboard->GetState() == ScreenKeyboard::State::Open && dice.OneIn(3)) {
        TypeOnScreen();
    } else if (Game::PlayField && !dice.OneIn(3) && Scene::First<LevelTutorScreen>()) {
        _walk.diary.NoteTap("do what the lesson asks for");
        Hand::TryLessonStep();
    } else if (_board.IsBoardWaiting() && !dice.OneIn(_spreeLevels > 0 || _board.IsPlayingItOut() ? 40 : 3)) {
        // During a spree or while a level is played out, a waiting board is passed over in one of
        // 40 steps, otherwise in one of 3.
        _board.Play(_spreeLevels > 0);
    } else if (_opener && _openingsLeft > 0) {
        OpenAgain();
    } else if (!_absorbedIn && dice.OneIn(_stepsInWindow > StepsUntilBored ? 3 : 25)) {
        _walk.diary.Note("back");
        Keyboard::Press(Key::Back);
    } else if (!_absorbedIn && dice.OneIn(15)) {
        TouchAnywhere();
    } else {
        TouchInterface();
    }
    _walk.Frames(dice.OneOf({1, 1, 2, 6, 12, 25, 25, 40}));
}

// --- The interface ---

void Fingers::FollowWindows() {
    if (--_absorbedSteps <= 0) _absorbedIn = nullptr;
    AbstractWindow* top = Game::Windows ? Game::Windows->CurrentScreen.Get().Get() : nullptr;
    // Must come before the exchange below, which overwrites the window of the previous step. A new
    // window starts at 0.
    _stepsInWindow = top && top == _window ? _stepsInWindow + 1 : 0;
    if (std::exchange(_window, top) == top || !top || _absorbedIn || _spreeLevels > 0) return;
    if (_opener && _openingsLeft > 0) return;
    // A control outside the new window may have opened it. The class name is inserted last, so a
    // window that fails the other conditions keeps its chance, and each class is chosen for
    // repeated opening only once.
    if (_lastTapped && !_lastTapped->IsBelow(top->Owner()) && _walk.dice.OneIn(3) &&
        _openedAgain.emplace(top->ClassName()).second) {
        _opener = _lastTapped;
        _openingsLeft = GrowthWatch::TimesInARow;
        _stepsSinceOpening = 0;
        return;
    }
    if (!_walk.dice.OneIn(top->Owner()->AllBelow<Button>().size() > 12 ? 4 : 30)) return;
    _absorbedIn = top->Owner();
    _absorbedSteps = StepsUntilBored;
}

/// Makes the next step in opening the same window several times in a row, so that GrowthWatch can compare the
/// openings.
void Fingers::OpenAgain() {
    // Counts the steps since the opener was last tapped. The sixth one without a tap gives up, for
    // example if the opener never comes back into reach.
    if (++_stepsSinceOpening > MostStepsToOpenAgain) _opener = nullptr;
    if (!_opener) return;
    if (Hand::PointOn(*_opener)) {
        --_openingsLeft;
        _stepsSinceOpening = 0;
        TryTap(_opener);
    } else if (const AbstractWindow* top = Hand::ReadyWindow(); top && !_opener->IsBelow(top->Owner())) {
        // The opened window probably covers the opener, so it is closed first. A window that
        // contains the opener stays open, since closing it would take the opener away.
        _walk.diary.Note("back");
        Keyboard::Press(Key::Back);
    }
    _walk.Wait(0.3);
}

void Fingers::TouchInterface() {
    if (Game::Locker && Game::Locker->IsLocked) return _walk.Wait(0.3);
    std::vector<Object*> controls = Hand::Controls();
    const auto isInside = [this](const Object* control) {
        return control->IsBelow(_absorbedIn) && !Closes(control);
    };
    // Narrows the choice only if something would be left. If another window covers the form, for
    // example, all controls stay available.
    if (_absorbedIn && std::ranges::any_of(controls, isInside))
        std::erase_if(controls, std::not_fn(isInside));
    // One budget for all the `TryTap` calls of this step, so that a long row of unreachable
    // controls can't make it scroll on and on.
    _swipesLeft = MostSwipes;
    if (_spreeLevels > 0 && !_walk.dice.OneIn(5) && TapWayToLevel(controls)) return;
    if (TapCuriously(controls)) return;
    _walk.dice.OneIn(3) ? TouchAnywhere() : _walk.Wait(0.3);
}

// The names are in order of preference, so a window is closed only if no button that leads on can
// be touched. Only the first match is tried. If its tap fails, the caller goes on with
// `TapCuriously`.
bool Fingers::TapWayToLevel(const std::vector<Object*>& controls) {
    for (const char* name : {"BtnPlay", "BtnContinue", "MainButton", "Close"})
        for (Object* control : controls)
            if (control->Name().find(name) != std::string::npos && Hand::PointOn(*control))
                return TryTap(control);
    return false;
}

bool Fingers::TapCuriously(const std::vector<Object*>& controls) {
    struct Choice {
        Ref<Object> control;
        std::string name;
        int weight = 0;
    };
    std::vector<Choice> choices;
    // The number of controls of each kind. The more there are, the lower is the weight of each one.
    std::map<std::string, int> alike;
    for (Object* control : controls) ++alike[choices.emplace_back(control, KindOf(*control)).name];
    for (Choice& choice : choices) {
        // A kind that is new and has one control gets 1 + 1000 / 1 = 1001. A kind tapped 3 times,
        // with 4 controls on the screen, has a wear of 2 * 2 = 4, so each of them gets 251. The
        // added 1 keeps every weight above zero.
        const double wear = std::sqrt(1 + _timesTapped[choice.name]) * std::sqrt(alike[choice.name]);
        choice.weight = 1 + static_cast<int>(1000 / wear);
    }
    while (!choices.empty()) {
        const auto chosen = _walk.dice.Weighted(choices);
        if (TryTap(chosen->control)) return true;
        choices.erase(chosen);
    }
    return false;
}

bool Fingers::TryTap(Ref<Object> control) {
    if (!control) return false;
    const auto* button = control->Get<Button>();
    // A disabled button can't be tapped, even if it is scrolled into view.
    if (button && !button->CanBeUsed()) return false;
    std::optional<Vector2> point = Hand::PointOn(*control);
    Vector3 place = control->Position();
    for (; !point && _swipesLeft > 0 && Hand::ScrollTowards(*control); --_swipesLeft) {
        // Waits for the list to come to rest, because a tap on a moving list would only stop it.
        _walk.Wait(0.4);
        // The control went away while the list moved. This counts as a step done, so the caller
        // tries no other control.
        if (!control) return true;
        _walk.diary.Note("scroll towards " + NameOf(*control));
        const Vector3 now = control->Position();
        if (std::exchange(place, now) != now) _walk.ListMoved.Raise();
        point = Hand::PointOn(*control);
    }
    if (!point) return false;

    const Ref<InputField> field = control->Get<InputField>();
    const int framesHeld = _walk.dice.OneIn(50) ? 50 : 0;
    const bool isDouble = _walk.dice.OneIn(12);
    // All that reads the control comes before the tap, which may destroy it. For the same reason,
    // `field` was fetched above.
    ++_timesTapped[KindOf(*control)];
    _lastTapped = control;
    _walk.Tapping.Raise(*control);
    _walk.diary.NoteTap((framesHeld ? "hold " : isDouble ? "tap twice " : "tap ") + NameOf(*control));
    framesHeld ? _walk.Stroke(*point, *point, framesHeld) : _walk.Tap(*point);
    if (isDouble && !framesHeld) _walk.Tap(*point);
    if (field && field->Selected()) TypeInto(field);
    return true;
}

void Fingers::TypeInto(Ref<InputField> field) {
    Dice& dice = _walk.dice;
    // Random words would hardly ever confirm the deletion, so one time in 3 the expected words are
    // typed.
    const bool deletesAccount = field->Owner()->NearestAbove<DeleteUidConfirmScreen>() && dice.OneIn(3);
    const std::string words = deletesAccount
                                  ? Game::Settings->GetDeleteConfirmStringForLang(GameLocalization::Locale)
                                  : dice.OneOf(Words);
    _walk.diary.Note("type " + words);
    // Must come before `_absorbedIn` is set: a page that already holds the taps keeps its
    // remaining steps, and only a new one gets 12.
    if (!_absorbedIn) _absorbedSteps = 12;
    _absorbedIn = PageOf(*field->Owner());
    // One time in 4 only one letter is deleted, so that the new words join the old ones. The field
    // is checked in each round, because it may vanish during a frame.
    for (int left = dice.OneIn(4) ? 1 : 100; left > 0 && field && !field->Get().empty(); --left) {
        Keyboard::Press(Key::Backspace);
        _walk.Frames(1);
    }
    Keyboard::Type(words);
    _walk.Frames(1);
    if (dice.OneIn(3)) Keyboard::Press(Key::Enter);
}

/// Types a random text on the phone's on-screen keyboard, and closes the keyboard.
void Fingers::TypeOnScreen() {
    using State = ScreenKeyboard::State;
    // The cast needs the simulated services. Setting the text and a state other than `Open` stands
    // for the player's typing, and keeps the next `Step` from coming here again.
    auto& keyboard = static_cast<SimulatedKeyboard&>(*OutsideServices::All().keyboard);
    keyboard.text = _walk.dice.OneOf(Words);
    keyboard.state = _walk.dice.OneOf({State::Done, State::Done, State::Cancelled, State::Closed});
    _walk.diary.NoteTap("type on the screen " + keyboard.text);
}

void Fingers::TouchAnywhere() {
    Dice& dice = _walk.dice;
    const auto place = [&] { return Vector2Int{dice.Below(Screen::Width()), dice.Below(Screen::Height())}; };
    // Half of the touches stay at one point and become a tap with 0 frames. The others are strokes
    // of 6 frames.
    const Vector2Int from = place(), to = dice.OneIn(2) ? from : place();
    _walk.diary.NoteTap(Format("touch from {}, {} to {}, {}", from.x, from.y, to.x, to.y));
    _walk.Stroke(from, to, from == to ? 0 : 6);
}
