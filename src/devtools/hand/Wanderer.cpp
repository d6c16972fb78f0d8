/*
 * Drives the game by random steps, all drawn from one seeded generator, until enough taps are made
 * or something that must hold doesn't. `Run` starts the game and then alternates `Step`, which
 * does one thing, with `Check`, which throws. Listeners fill `_fault` and `_met` in between, and
 * `Check` turns a noted fault into an exception. `Run` adds the seed and the last steps to
 * whatever was thrown. A draw that is added, removed or moved changes the run that a seed gives.
 */
#include "devtools/hand/Wanderer.h"

#include "config/items/Item.h"
#include "core/GameLocalization.h"
#include "core/Locker.h"
#include "devtools/DebugPanel.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/Simulation.h"
#include "engine/scene/Scene.h"
#include "engine/time/Clock.h"
#include "engine/time/Engine.h"
#include "foundation/Format.h"
#include "gameplay/level/PlayfieldView.h"
#include "net/operations/Operation.h"
#include "net/records/BaseApiResponse.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "service/MobileServiceProvider.h"
#include "standin/InProcessTransport.h"
#include "standin/OfferPlans.h"
#include "ui/windows/level/lessons/LevelTutorScreen.h"

#include <algorithm>

namespace {
constexpr int FirstLevels[] = {1, 7, 16, 25, 40, 55, 70, 86};
constexpr std::size_t StepsTold = 25;
constexpr double LongestSilence = 60;
/// Templates and pictures that were loaded once stay; this is more than all of them.
constexpr int MostObjectsGained = 150'000;

/// What a faulty server makes the game complain of comes from here.
bool IsAboutTheServer(const LogLine& line) {
    // These are searched for anywhere in the line's place, so the last one covers each file whose
    // path continues it.
    constexpr const char* places[] = {"src/net/", "src/service/", "src/offers/store/",
                                      "src/flow/start/GameEntry"};
    return std::ranges::any_of(places,
                               [&](const char* place) { return line.place.find(place) != line.place.npos; });
}

std::string NameOf(const Object& control) {
    const Object* parent = control.Parent();
    const auto* window = control.NearestAbove<AbstractWindow>();
    return Format("{}: {}/{}", window ? window->ClassName() : "HUD", parent ? parent->Name() : "",
                  control.Name());
}
} // namespace

Wanderer::Wanderer(std::uint64_t seed)
    : _seed(seed)
    , _random(seed) {}

void Wanderer::Run(int taps) {
    // The seed also chooses the first day, 0 to 27 days after Hand::FirstDay, so that runs meet
    // different dates.
    Hand hand(_seed, Hand::FirstDay + Hand::Days(Below(28)));
    _hand = &hand;
    // The listeners are added before the first start, so that complaints made while the game loads
    // count too.
    LogLines().Add(this, &Wanderer::Hear);
    GameLocalization::KeyMissed.Add(
        this, [this](std::string_view key) { _fault = Format("There is no text for {}", key); });
    MobileServiceProvider::Asked.Add(
        this, [this](const Operation& operation) { _met.insert(operation.GetKind().Name); });
    try {
        _hand->SkipTo(OneOf(FirstLevels));
        Start();
        // Only taps and actions on the board raise `_taps`. Restarts, swipes and mischief come on
        // top, so a run has more steps than taps.
        while (_taps < taps) {
            Step();
            Check();
        }
    } catch (const std::exception& failure) {
        std::string text =
            Format("Seed {}, after {} taps: {}\nThe last steps:", _seed, _taps, failure.what());
        for (const std::string& step : _lastSteps) text += "\n  " + step;
        throw std::runtime_error(text);
    }
}

void Wanderer::Start() {
    OutsideServices::Simulate();
    _hand->Launch();
    _hasServerMisbehaved = false;
    // The silence is measured from the launch, so loading counts towards it.
    _lastAnswered = Clock::UnscaledTime();
    Hand::WaitUntil("the game to load", [] { return Game::IsLoaded.Get(); }, LongestSilence);
    // This is added at each start and only once the game has loaded, while the other listeners are
    // added once in `Run`.
    Game::Windows->WindowOpenEvent.Add(
        this, [this](AbstractWindow* window) { _met.insert(std::string(window->ClassName())); });
}

// --- What it does ---

void Wanderer::Step() {
    // A step may have made the game quit by itself. It must run again before anything else is
    // asked of it.
    if (Engine::Quitting()) return Restart(true);
    if (OneIn(30)) return Misbehave();
    // A waiting board gets five of six steps. The sixth goes on to the controls, so that the
    // windows around a level are met too.
    if (IsBoardWaiting() && !OneIn(6)) return PlayOnBoard();

    if (const int choice = Below(40); choice < 3) {
        Note("back");
        Hand::Back();
    } else if (choice < 6) {
        // Gives a point from 0.05 to 0.94 of the screen on both axes, which keeps clear of the
        // edges. Choice 3 uses one point twice and no duration, which makes it a tap at a random
        // spot; 4 and 5 are true swipes.
        const auto place = [this] { return Vector2(Vector2Int{5 + Below(90), 5 + Below(90)}) / 100; };
        const Vector2 from = place(), to = choice == 3 ? from : place();
        Note(Format("swipe from {}, {} to {}, {}", from.x, from.y, to.x, to.y));
        Hand::Swipe(from, to, choice == 3 ? 0 : 0.15);
    } else {
        TapAnything();
    }
    // The uneven pauses let the next step come both in the middle of an animation and after it.
    // The repeated values are the likelier ones.
    constexpr double pauses[] = {0, 0, 0.1, 0.4, 0.4, 0.8, 0.8, 3};
    Hand::Wait(OneOf(pauses));
}

void Wanderer::TapAnything() {
    const std::vector<Object*> controls = Hand::Tappable();
    // With nothing to tap, `_lastAnswered` stays as it is. That is how `Check` notices a game that
    // is stuck.
    if (controls.empty()) {
        Hand::TapAt();
        return Hand::Wait(0.3);
    }
    _lastAnswered = Clock::UnscaledTime();
    const auto play =
        std::ranges::find_if(controls, [](const Object* control) { return control->Name() == "BtnPlay"; });
    // The play button gets an extra chance of one in six, because among many controls it would
    // seldom be drawn and levels would seldom start.
    const Object* control = play != controls.end() && OneIn(6) ? *play : OneOf(controls);
    // The name is taken before the tap, since the tap may destroy the control. Noting first also
    // puts a step that throws into the list.
    Note("tap " + NameOf(*control));
    ++_taps;
    Hand::TapNow(*control);
}

bool Wanderer::IsBoardWaiting() const {
    const PlayfieldView* board = Game::PlayField;
    // The board takes a move only when it has started, hasn't finished, has no lock or window over
    // it, and has completed all its actions. A running lesson is left to `Check`.
    if (!board || !board->Started() || board->IsFinished() || Game::Locker->IsLocked) return false;
    return Game::Windows->OpenedWindowsCount() == 0 && board->IsAllActionsComplete() &&
           !board->IsLessonRunning();
}

/// Whole levels would leave little time for the rest.
void Wanderer::PlayOnBoard() {
    _lastAnswered = Clock::UnscaledTime();
    ++_taps;
    // Of ten actions, three win the level, one loses it and six make a move.
    if (const int choice = Below(10); choice < 3) {
        Note("win the level");
        DebugPanel::WinLevel();
    } else if (choice == 3) {
        Note("lose the level");
        DebugPanel::OnLose();
    } else {
        Note("move");
        Hand::MoveNow();
    }
    Hand::Wait(OneIn(2) ? 0.3 : 1.5);
}

void Wanderer::Misbehave() {
    using Ending = SimulatedAnswer::Ending;
    constexpr const char* questions[] = {"buy",     "advert", "advert load", "advert start",
                                         "sign in", "share",  "review"};
    constexpr Ending endings[] = {Ending::Failure, Ending::Cancel, Ending::Success};
    constexpr std::int64_t absences[] = {
        20, Hand::Minutes(7), Hand::Minutes(40), Hand::Hours(5), Hand::Hours(20), Hand::Days(3)};

    // The 17 choices are shares: 3 for a wrong answer, 2 each for the connection, the outside
    // services, the clock and an absence, 1 for coins, 3 for an offer. Choices 12 and 13 restart
    // the game, and so do 11 and 14 to 16 when their condition doesn't hold.
    const int choice = Below(17);
    if (choice < 3) {
        // Gives 1 up to LosingAnswer, leaving out the value 0. A kind of mischief that is added
        // after LosingAnswer would not be drawn.
        const int mischief = 1 + Below(static_cast<int>(Mischief::LosingAnswer));
        Note(Format("the server's next answer goes wrong in way {}", mischief));
        _hand->Connection().Once(static_cast<Mischief>(mischief));
        // From now until the next start, `Hear` forgives errors from the places that deal with the
        // server.
        _hasServerMisbehaved = true;
    } else if (choice < 5) {
        // Offline leads to online each time; online stays online in half of the cases.
        const bool isOnline = !_hand->Connection().Reachable() || OneIn(2);
        Note(isOnline ? "online" : "offline");
        _hand->SetOnline(isOnline);
        _hasServerMisbehaved = true;
    } else if (choice < 7) {
        const std::string question = OneOf(questions);
        Note("the next \"" + question + "\" is late or fails");
        Simulation::Answer(question,
                           {OneOf(endings), "It is one of those days", static_cast<float>(Below(8))});
    } else if (choice < 9) {
        // One jump in eight goes back by two hours, as when a player sets the clock back.
        const std::int64_t seconds = OneIn(8) ? -Hand::Hours(2) : OneOf(absences);
        Note(Format("the clock jumps by {} s", seconds));
        _hand->Pass(seconds);
    } else if (choice < 11) {
        const std::int64_t seconds = OneOf(absences);
        Note(Format("away for {} s", seconds));
        _hand->LeaveFor(seconds);
    } else if (choice == 11 && Game::IsLoaded) {
        Note("a gift of coins");
        Hand::Give(Item::MONEY1, 3000);
    } else if (choice >= 14 && Game::IsLoaded && _hand->Server().Accounts.Find(Game::User->Uid())) {
        const char* type = OfferPlan::All()[Below(std::ssize(OfferPlan::All()))].type;
        Note(Format("the offer {} begins", type));
        _hand->Offer(type);
    } else {
        Restart(OneIn(3));
    }
}

void Wanderer::Restart(bool isWarned) {
    // The player and level are read before the game ends, as they are gone afterwards. If no
    // profile was loaded, the level counts as 0, so the comparison below has nothing to complain
    // of.
    const bool wasLoaded = Game::IsLoaded && Game::ServiceProvider->IsValid();
    const std::string player = wasLoaded ? Game::User->Uid() : "";
    const int level = wasLoaded ? Game::ServiceProvider->Data()->GetLevelData().LevelId : 0;
    Note(isWarned ? "quit and start again" : "kill and start again");
    isWarned ? _hand->Quit() : _hand->Kill();
    Start();
    // Progress must survive both ways of ending: level 40 before and 39 after is a fault. Another
    // player's level says nothing, so the Uid must be the same.
    if (Game::User->Uid() == player && Game::User->Level() < level)
        throw HandError(Format("Level {} was saved, and level {} is back", level, Game::User->Level()));
}

// --- What must hold ---

void Wanderer::Hear(const LogLine& line) {
    // Missing pictures count whatever the kind of the line, and exceptions count even after
    // mischief. Only errors can be excused.
    const bool isMissing = line.text.starts_with("No image") || line.text.starts_with("No emblem");
    const bool isError = line.kind == LogKind::Error && !(_hasServerMisbehaved && IsAboutTheServer(line));
    // The first fault is kept, since later ones often follow from it. It isn't thrown here, inside
    // the code that logs, but by the next `Check`.
    if (_fault.empty() && (isMissing || isError || line.kind == LogKind::Exception))
        _fault = Format("The log says: {} [{}]", line.text, line.place);
}

void Wanderer::Check() {
    if (!_fault.empty()) throw HandError(_fault);
    // A lesson may accept only one certain action, which random taps could miss for a long time.
    // Helping in one of three checks still leaves room for wrong taps.
    if (Scene::First<LevelTutorScreen>() && OneIn(3)) {
        Note("do what the lesson asks for");
        _lastAnswered = Clock::UnscaledTime();
        Hand::TryLessonStep();
    }
    if (Clock::UnscaledTime() - _lastAnswered > LongestSilence)
        throw HandError("Nothing answers. Locked by: " + Game::Locker->GetAllLocksString());
    if (OneIn(10)) CheckAtRest();
}

void Wanderer::CheckAtRest() {
    const auto isAtRest = [] {
        return Game::IsLoaded && Game::IsInMenu() && !Game::Locker->IsLocked &&
               Game::Windows->OpenedWindowsCount() == 0 && !Game::User->Items->IsAnyDropInFlight() &&
               !Hand::IsLed();
    };
    // The game must be at rest at 12 glances, 0.25 s apart, so for about 3 s. A single glance
    // could fall between two animations, when shown and saved counts may rightly differ.
    for (int glance = 0; glance < 12; ++glance, Hand::Wait(0.25))
        if (!isAtRest()) return;
    // Rest is asked for once more after the comparison, so that a change which has just begun
    // isn't taken for a fault.
    if (const std::string difference = Hand::CountThatDiffers(); isAtRest() && !difference.empty())
        throw HandError(difference);

    // The first rest sets the measure for the whole run, and restarts don't renew it. If 40,000
    // objects live then, more than 190,000 later is a fault. 0 means that nothing was measured
    // yet.
    if (!_objectsAtFirst) _objectsAtFirst = Counted::Living();
    if (Counted::Living() > _objectsAtFirst + MostObjectsGained)
        throw HandError(Format("{} objects live, of {} at first", Counted::Living(), _objectsAtFirst));
}

// --- Telling ---

void Wanderer::Note(std::string step) {
    // Keeps the newest StepsTold steps, oldest first.
    _lastSteps.push_back(std::move(step));
    if (_lastSteps.size() > StepsTold) _lastSteps.pop_front();
}

int Wanderer::Below(int count) {
    // Gives 0 to count - 1; count must be above 0. The plain remainder is used because
    // std::uniform_int_distribution may give different numbers with another standard library, and
    // a seed must repeat its run.
    return static_cast<int>(_random() % static_cast<std::uint64_t>(count));
}

std::string Wanderer::Report() const {
    std::set<std::string> windows, operations;
    const auto classes = ClassInfo::AllClasses();
    // Lists only window classes from which no other class derives. Base classes would otherwise
    // stand among the windows never met, as a window is noted under its own class name.
    for (const ClassInfo* known : classes)
        if (known->IsA(AbstractWindow::StaticClass()) &&
            std::ranges::count(classes, known, &ClassInfo::Parent) == 0)
            windows.emplace(known->Name());
    for (const OperationKind* known : OperationKind::All()) operations.insert(known->Name);

    std::string text;
    // Gives four lines: windows met and never met, then the same for operations. Both kinds of
    // names share the set `_met`.
    for (const auto& [title, names] : {std::pair("Windows", &windows), std::pair("Operations", &operations)})
        for (const bool isMet : {true, false}) {
            text += Format("{} {}:", title, isMet ? "met" : "never met");
            for (const std::string& name : *names)
                if (_met.contains(name) == isMet) text += " " + name;
            text += "\n";
        }
    return text;
}
