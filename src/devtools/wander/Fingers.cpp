#include "devtools/wander/Fingers.h"

#include "core/GameLocalization.h"
#include "core/Locker.h"
#include "core/Settings.h"
#include "devtools/DebugPanel.h"
#include "engine/device/Screen.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Keyboard.h"
#include "engine/ui/Pointer.h"
#include "foundation/Format.h"
#include "gameplay/level/PlayfieldView.h"
#include "ui/hud/menu/MenuScreen.h"
#include "ui/windows/level/lessons/LevelTutorScreen.h"
#include "ui/windows/menu/account/DeleteUidConfirmScreen.h"

namespace {
constexpr int MostStepsPerLevel = 40; ///< of a spree, which may find no way to a level
constexpr int StepsUntilBored = 35;
constexpr int MostSwipes = 6;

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

/// The same for all rows of a list.
std::string KindOf(const Object& control) {
    std::string name = NameOf(control);
    std::erase_if(name, [](char letter) { return letter >= '0' && letter <= '9'; });
    return name;
}

bool Closes(const Object* control) {
    return control->Name().find("Close") != std::string::npos;
}

/// The window or the tab that it is in.
Object* PageOf(const Object& control) {
    const Component* page = control.NearestAbove<AbstractWindow>();
    if (!page) page = control.NearestAbove<MenuScreen>();
    return page ? page->Owner() : nullptr;
}

bool IsBoardWaiting() {
    const PlayfieldView* board = Game::PlayField;
    if (!board || !board->Started() || board->IsFinished() || Game::Locker->IsLocked) return false;
    return Game::Windows->OpenedWindowsCount() == 0 && !board->IsLessonRunning();
}
} // namespace

void Fingers::BeginSpree(int levels) {
    _spreeLevels = levels;
    _spreeSteps = levels * MostStepsPerLevel;
}

void Fingers::Step() {
    Dice& dice = _walk.dice;
    if (--_spreeSteps <= 0) _spreeLevels = 0;
    FollowWindows();
    if (Game::PlayField && !dice.OneIn(3) && Scene::First<LevelTutorScreen>()) {
        _walk.diary.NoteTap("do what the lesson asks for");
        Hand::TryLessonStep();
    } else if (IsBoardWaiting() && (_spreeLevels > 0 || !dice.OneIn(3))) {
        PlayOnBoard();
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
    _stepsInWindow = top && top == _window ? _stepsInWindow + 1 : 0;
    if (std::exchange(_window, top) == top || !top || _absorbedIn || _spreeLevels > 0) return;
    if (!_walk.dice.OneIn(top->Owner()->AllBelow<Button>().size() > 12 ? 4 : 30)) return;
    _absorbedIn = top->Owner();
    _absorbedSteps = StepsUntilBored;
}

void Fingers::TouchInterface() {
    if (Game::Locker && Game::Locker->IsLocked) return _walk.Wait(0.3);
    std::vector<Object*> controls = Hand::Controls();
    const auto isInside = [this](const Object* control) {
        return control->IsBelow(_absorbedIn) && !Closes(control);
    };
    if (_absorbedIn && std::ranges::any_of(controls, isInside))
        std::erase_if(controls, std::not_fn(isInside));
    _swipesLeft = MostSwipes;
    if (_spreeLevels > 0 && !_walk.dice.OneIn(5) && TapWayToLevel(controls)) return;
    if (TapCuriously(controls)) return;
    _walk.dice.OneIn(3) ? TouchAnywhere() : _walk.Wait(0.3);
}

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
    std::map<std::string, int> alike; // a hundred rows are no more interesting than one button
    for (Object* control : controls) ++alike[choices.emplace_back(control, KindOf(*control)).name];
    for (Choice& choice : choices) {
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
    std::optional<Vector2> point = Hand::PointOn(*control);
    for (; !point && _swipesLeft > 0 && Hand::ScrollTowards(*control); --_swipesLeft) {
        if (!control) return true;
        _walk.diary.Note("scroll towards " + NameOf(*control));
        point = Hand::PointOn(*control);
    }
    if (!point) return false;

    const Ref<InputField> field = control->Get<InputField>();
    const int framesHeld = _walk.dice.OneIn(50) ? 50 : 0;
    const bool isDouble = _walk.dice.OneIn(12);
    ++_timesTapped[KindOf(*control)];
    _walk.diary.NoteTap((framesHeld ? "hold " : isDouble ? "tap twice " : "tap ") + NameOf(*control));
    Stroke(*point, *point, framesHeld);
    if (isDouble && !framesHeld) Stroke(*point, *point, 0);
    if (field && field->Selected()) TypeInto(field);
    return true;
}

void Fingers::TypeInto(Ref<InputField> field) {
    Dice& dice = _walk.dice;
    const bool deletesAccount = field->Owner()->NearestAbove<DeleteUidConfirmScreen>() && dice.OneIn(3);
    const std::string words = deletesAccount
                                  ? Game::Settings->GetDeleteConfirmStringForLang(GameLocalization::Locale)
                                  : dice.OneOf(Words);
    _walk.diary.Note("type " + words);
    if (!_absorbedIn) _absorbedSteps = 12;
    _absorbedIn = PageOf(*field->Owner());
    for (int left = dice.OneIn(4) ? 1 : 100; left > 0 && field && !field->Get().empty(); --left) {
        Keyboard::Press(Key::Backspace);
        _walk.Frames(1);
    }
    Keyboard::Type(words);
    _walk.Frames(1);
    if (dice.OneIn(3)) Keyboard::Press(Key::Enter);
}

void Fingers::TouchAnywhere() {
    Dice& dice = _walk.dice;
    const auto place = [&] { return Vector2Int{dice.Below(Screen::Width()), dice.Below(Screen::Height())}; };
    const Vector2Int from = place(), to = dice.OneIn(2) ? from : place();
    _walk.diary.NoteTap(Format("touch from {}, {} to {}, {}", from.x, from.y, to.x, to.y));
    Stroke(from, to, from == to ? 0 : 6);
}

void Fingers::Stroke(Vector2 from, Vector2 to, int frames) {
    Pointer::Press(from);
    _walk.Frames(1);
    for (int frame = 1; frame <= frames; ++frame) {
        Pointer::Move(from + (to - from) * (static_cast<float>(frame) / static_cast<float>(frames)));
        _walk.Frames(1);
    }
    Pointer::Release();
    _walk.Frames(1);
}

// --- The board ---

/// Whole levels would leave little time for the rest, so most are cut short. That is no tap.
void Fingers::PlayOnBoard() {
    Dice& dice = _walk.dice;
    if (!Game::PlayField->IsAllActionsComplete()) return dice.OneIn(3) ? TouchAnywhere() : _walk.Wait(0.3);
    if (!dice.OneIn(_spreeLevels > 0 ? 2 : 8)) {
        _walk.diary.NoteTap("move");
        return Hand::MoveNow();
    }
    const bool wins = !dice.OneIn(_spreeLevels > 0 ? 8 : 2);
    _walk.diary.Note(wins ? "win the level" : "run out of moves");
    wins ? DebugPanel::WinLevel() : DebugPanel::OnLose();
    --_spreeLevels;
}
