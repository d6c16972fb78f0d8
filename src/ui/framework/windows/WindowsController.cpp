/*
 * Keeps the open windows on a stack and carries each one from its template to its removal.
 * `ScreenChange` checks the creation locks, closes or hides what is open, and leaves the rest to
 * `OpenScreen`, which makes, stacks, sets up and announces the window. Closed windows come back
 * through `RemoveFromController` and destroyed ones through `OnWindowGone`. Both call `Drop`,
 * which brings up the next window, and only then `TellIfAllClosed`, because that one looks for an
 * empty stack. The locks are a list of keys, and shared promises wake the code that waits for an
 * empty stack or an empty list.
 */
#include "ui/framework/windows/WindowsController.h"

#include "config/store/FileResourcesLoader.h"
#include "core/Game.h"
#include "core/Util.h"
#include "engine/core/Log.h"
#include "engine/scene/Scene.h"
#include "engine/time/Streams.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "net/ServerLogs.h"
#include "ui/framework/SortingOrders.h"
#include "ui/framework/windows/InfoWindow.h"
#include "ui/framework/windows/WindowsHolder.h"

#include <algorithm>

COMPONENT_FIELDS(WindowsController, KEY("HOLDER", _holder));

namespace {
/// The class of the window that opens even while creation locks are held. It asks the player to choose
/// between two saved games.
constexpr std::string_view OpensDespiteLocks = "ChooseSaveWindow";
} // namespace

void WindowsController::OnCreated() {
    Scene::KeepAcrossScenes(Owner());
    WindowOpenEvent.Add(
        [](AbstractWindow* window) { ServerLogs::OnWindowOpen(window->ClassName(), window->LogParams()); });
    WindowClosedEvent.Add([](AbstractWindow* window) { ServerLogs::OnWindowClose(window->LogParams()); });
    CurrentScreen.Subscribe(this, [](const Ref<AbstractWindow>& window) {
        if (window) LogMessage("Current window: " + window->Owner()->Name());
    });
    Game::NoFreeSpace.Add(this, [] { InfoScreenExtensions::OfNoFreeSpace(); });
    FileResourcesLoader::CantWrite.Add(this, [] { InfoScreenExtensions::OfClosedFolder(); });
    Game::SecondCopyFound.Add(this, [] { InfoScreenExtensions::OfSecondGameCopy(); });
}

Object* WindowsController::HOLDER() {
    // This controller outlives scenes, but the holder hangs under a scene's canvas. The reference
    // can therefore become null, and the next call makes a new holder.
    if (_holder) return _holder;
    _holder = Object::NewRect("Windows", Scene::Find("Canvas"));
    // Anchors at opposite corners and zero offsets stretch the holder over the whole canvas.
    _holder->SetAnchors({0, 0}, {1, 1});
    _holder->SetOffsets({}, {});
    _holder->Add<Canvas>()->SetPlace(SortingLayer::Foreground, SortingOrders::Windows);
    _holder->Add<TouchReceiver>();
    return _holder;
}

// --- Opening ---

AbstractWindow* WindowsController::ScreenChange(const ClassInfo& type, OtherWindows others,
                                                const Setup& action, const LogParams& addLogParams) {
    if (!NewWindowsCreationAvailable() && type.Name() != OpensDespiteLocks) {
        LogMessage("New screen creation locked by keys: " + Locks());
        return nullptr;
    }
    if (others == OtherWindows::Close) {
        // Tested before anything closes: if the current window must stay, the whole change is
        // refused and the stack remains as it was.
        if (AbstractWindow* current = CurrentScreen.Get(); current && !current->CanClose) return nullptr;
        // `CloseAll` keeps quiet about an empty stack, since a new window is about to fill it.
        // While a lock is held, as ChooseSaveWindow may find, it closes nothing, and the next step
        // merely hides the top window.
        CloseAll(std::string("by ") + type.Name());
    }
    if (others != OtherWindows::Stay) MinimizeTopScreen(); // also hides a window that has refused to close
    AbstractWindow* window = OpenScreen(type, action, addLogParams);
    if (!window) {
        // Nothing has opened after all, so this raises the event that `CloseAll` left out and
        // shows the window that was minimized above.
        if (others == OtherWindows::Close) TellIfAllClosed(nullptr);
        if (AbstractWindow* top = Top(); top && others != OtherWindows::Stay) top->Maximize();
    }
    return window;
}

Template WindowsController::GetWindow(const ClassInfo& type) {
    const std::string* path = WindowsHolder::Windows().Find(type.Name());
    // A class that isn't listed throws, while a listed one whose file is missing gives a template
    // that tests false. `OpenScreen` turns the second case into null.
    if (!path) {
        LogError(std::string("WindowsHolder doesn't name ") + type.Name());
        throw std::logic_error(std::string("Не найдено окно ") + type.Name() + "!");
    }
    return Template(*path);
}

AbstractWindow* WindowsController::OpenScreen(const ClassInfo& type, const Setup& action,
                                              const LogParams& addLogParams) {
    const Template original = GetWindow(type);
    // Looks for the component in the template itself, so that no object is made in vain and the
    // cast below gets a window.
    if (!original || !original.Get()->Get(type)) {
        LogWarning(std::string("No ") + type.Name() + " in templates/" + original.Path() + ".xml");
        LogError(std::string("Screen '") + type.Name() + "' not found");
        return nullptr;
    }
    auto* window = static_cast<AbstractWindow*>(original.Make(HOLDER())->Get(type));
    // The window is on the stack and current before `action` runs, so setup code that asks the
    // controller finds it there. WindowOpenEvent comes last, when the setup has finished or
    // failed.
    _stack.push_back(window);
    window->Controller = this;
    // The kept pointer lets `OnWindowGone` read the window's state and settle its promises after
    // its object has been destroyed.
    window->Owner()->Destroyed().Add(this, [this, gone = Keep(window)] { OnWindowGone(gone); });
    SetCurrent(window);
    window->SetAdditionalLogParams(addLogParams);
    try {
        if (action) action(window);
    } catch (...) {
        // An incomplete window that the player can close is better than a flow that fails here.
        LogException(std::string("Opening ") + type.Name(), Failure::Current());
    }
    WindowOpenEvent.Raise(window);
    return window;
}

// --- The stack ---

AbstractWindow* WindowsController::Top() const {
    return FindOpenWindow([](AbstractWindow*) { return true; });
}

AbstractWindow* WindowsController::FindOpenWindow(const std::function<bool(AbstractWindow*)>& fits) const {
    // Goes from the top down and skips windows that were destroyed or are closing, although both
    // can still lie on the stack.
    for (auto window = _stack.rbegin(); window != _stack.rend(); ++window)
        if (*window && !(*window)->IsClosing() && fits(*window)) return *window;
    return nullptr;
}

int WindowsController::OpenedWindowsCount() const {
    // Unlike `FindOpenWindow`, this also counts a closing window until it is dropped, so the count
    // can be 1 while `Top` gives null.
    return static_cast<int>(std::ranges::count_if(_stack, [](auto& w) { return w.Get(); }));
}

void WindowsController::SetCurrent(AbstractWindow* window) {
    // When the top window has been destroyed, `CurrentScreen` equals null already. Assigning null would then
    // call no subscriber.
    const Ref<AbstractWindow>& current = CurrentScreen.Get();
    if (current.WasSet() && !current)
        CurrentScreen.SetAndSend(window);
    else
        CurrentScreen = window;
}

void WindowsController::RemoveFromController(AbstractWindow* window) {
    if (!window || !window->Exists()) return;
    WindowClosedEvent.Raise(window);
    // The event above is raised at once, but the stack changes one frame later. If the closed
    // window opens another one meanwhile, the stack doesn't become empty and nobody is told that
    // all windows are closed.
    Streams::NextFrame().Then(this, [this, closed = Keep<AbstractWindow>(window)] {
        // `CloseTopScreen` or `CloseAll` may have dropped the window already. Then there is
        // nothing left to do here, and WindowClosedAllEvent isn't raised a second time.
        const bool held = std::ranges::any_of(_stack, [&](auto& w) { return !w || w.Get() == closed.Get(); });
        if (!held) return;
        Drop(closed);
        TellIfAllClosed(closed);
    });
}

void WindowsController::OnWindowGone(AbstractWindow* window) {
    // A window that is closing is left to `RemoveFromController`. The steps below are for one
    // whose object vanished without `Close`; they resolve its ClosePromise so that code waiting
    // for it can go on.
    if (window->IsClosing()) return;
    Drop(window);
    window->OpenAnimEndPromise.Abandon();
    window->ClosePromise.ResolveOnce();
    TellIfAllClosed(nullptr);
}

void WindowsController::Drop(const AbstractWindow* closed) {
    // Entries whose window has been destroyed go in either case, whatever `closed` is.
    std::erase_if(_stack, [closed](const Ref<AbstractWindow>& window) {
        return !window || (closed ? window.Get() == closed : window->IsClosing());
    });
    AbstractWindow* top = _stack.empty() ? nullptr : _stack.back().Get();
    // With A, B and C on the stack and C current, dropping B leaves C on top, and nothing else
    // changes. Dropping C makes B the top, so B is maximized and becomes current. If both sides
    // are null, the code goes on, so that `SetCurrent` can still report a top window that was
    // destroyed.
    if (top == CurrentScreen.Get().Get() && top) return;
    if (top && !top->IsClosing()) top->Maximize();
    SetCurrent(top);
}

void WindowsController::TellIfAllClosed(AbstractWindow* closed) {
    if (!_stack.empty()) return;
    // Taken out before anyone is told: if a handler opens a window and calls `WhenAllClosed`, it
    // gets a new promise, which the line below doesn't resolve.
    const Promise<> allClosed = std::exchange(_allClosed, nullptr);
    WindowClosedAllEvent.Raise(closed);
    if (allClosed) allClosed.ResolveOnce();
}

void WindowsController::MinimizeTopScreen() {
    if (AbstractWindow* top = Top()) top->Minimize();
}

// --- Closing ---

void WindowsController::CloseTopScreen() {
    AbstractWindow* top = Top();
    if (!top || !top->CanClose) return;
    top->Close();
    if (!top->IsClosing()) return; // some windows override `Close` and stay open
    // Drops the window now instead of in the next frame, so the window below appears at once.
    Drop(nullptr);
    TellIfAllClosed(top);
}

void WindowsController::CloseAll(const std::string& tag) {
    LogMessage("CloseAllScreens " + tag);
    if (!NewWindowsCreationAvailable()) return LogMessage("Screen closing locked by keys: " + Locks());
    // A copy, because closing a window runs handlers that may change `_stack` during the loop.
    const auto windows = _stack;
    for (auto window = windows.rbegin(); window != windows.rend(); ++window)
        if (*window) (*window)->Close();
    Drop(nullptr);
}

void WindowsController::CloseAllScreens(const std::string& tag) {
    // Under a lock `CloseAll` closes nothing, so the event must not follow. The state is read
    // first because handlers that run during closing may change the locks. Without a lock the
    // event is raised even if no window was open before.
    const bool allowed = NewWindowsCreationAvailable();
    CloseAll(tag);
    if (allowed) TellIfAllClosed(nullptr);
}

Promise<> WindowsController::CloseAllScreensPromise(const std::string& tag, bool force) {
    // Must come first, as a lock that is still held would end the call below, even with `force`.
    if (force && !NewWindowsCreationAvailable()) ClearAllNewWindowsCreationAvailableLockers();
    if (!NewWindowsCreationAvailable()) {
        LogMessage("Screen closing locked by keys: " + Locks());
        // The promise is resolved here although windows may still be open, so its result alone
        // doesn't prove that they have closed.
        return Promise<>::Resolved();
    }
    LogMessage("CloseAllScreensPromise " + tag);
    std::vector<Promise<>> closings;
    const auto windows = _stack;
    for (auto window = windows.rbegin(); window != windows.rend(); ++window) {
        if (!*window) continue;
        // Without `force`, a window whose `CanClose` stays false keeps its promise, and so the
        // returned one, pending.
        closings.push_back((*window)->ClosePromise);
        if (force)
            (*window)->ForceClose();
        else
            (*window)->CloseWhenCan();
    }
    return AllSettled(closings).Then(this, [this] {
        Drop(nullptr);
        TellIfAllClosed(nullptr);
    });
}

Promise<> WindowsController::WhenAllClosed() {
    if (OpenedWindowsCount() == 0) return Promise<>::Resolved();
    // All callers share one promise until `TellIfAllClosed` resolves it and forgets it.
    if (!_allClosed) _allClosed = Promise<>::Pending();
    return _allClosed;
}

Promise<> WindowsController::WhenAtRest() {
    // `Game::Windows` is read anew after each wait, since the controller may be gone by then.
    while (Game::Windows && Game::Windows->OpenedWindowsCount() > 0) {
        co_await Game::Windows->WhenAllClosed();
        co_await Streams::NextFrame(); // a button of the closed window may open another one
    }
}

// --- Locks that keep new windows from opening ---

std::string WindowsController::Locks() const {
    std::string keys;
    for (const std::string& key : _newWindowsCreationLocks) keys += (keys.empty() ? "" : ", ") + key;
    return keys;
}

void WindowsController::AddNewWindowsCreationAvailableLockOnce(const std::string& key) {
    auto& locks = _newWindowsCreationLocks;
    if (Util::Has(locks, key)) return;
    locks.push_back(key);
    LogMessage("WindowsCreationLocks added key " + key + ", count = " + std::to_string(locks.size()));
}

void WindowsController::RemoveAllNewWindowsCreationAvailableLocks(const std::string& key) {
    // With the keys "a" and "b" held, removing "a" wakes nobody; removing "b" as well empties the
    // list and resolves the promise.
    std::erase(_newWindowsCreationLocks, key);
    LogMessage("WindowsCreationLocks removed all keys " + key +
               ", count = " + std::to_string(_newWindowsCreationLocks.size()));
    if (NewWindowsCreationAvailable() && _creationAvailable)
        std::exchange(_creationAvailable, nullptr).Resolve();
}

void WindowsController::ClearAllNewWindowsCreationAvailableLockers() {
    _newWindowsCreationLocks.clear();
    LogMessage("WindowsCreationLocks cleared");
    // The member is emptied before the promise resolves, so that code which then takes a lock and
    // waits again gets a new promise.
    if (_creationAvailable) std::exchange(_creationAvailable, nullptr).Resolve();
}

Promise<> WindowsController::WhenCreationAvailable() {
    if (NewWindowsCreationAvailable()) return Promise<>::Resolved();
    if (!_creationAvailable) _creationAvailable = Promise<>::Pending();
    return _creationAvailable;
}

void WindowsController::RunWhenCreationAvailable(Callback<> action) {
    if (!action) return;
    constexpr Counted* nobody = nullptr;
    // The locks are looked at in the next frame, so one that is taken later in this frame still
    // delays the action. Without a controller there is nothing to wait for.
    Streams::NextFrame()
        .Then([] { return Game::Windows ? Game::Windows->WhenCreationAvailable() : Promise<>::Resolved(); })
        .Then(nobody, [action = std::move(action)] { action(); });
}

void WindowsController::OpenAlone(const std::string& lock, const std::function<AbstractWindow*()>& open,
                                  Callback<> onClosed) {
    // Doesn't wait until the other windows are closed: one of them may wait for the request whose failure the
    // new window reports.
    if (Game::Windows) Game::Windows->CloseAllScreens(lock);
    AbstractWindow* window = Game::Windows ? open() : nullptr;
    if (!window) return RunWhenCreationAvailable(std::move(onClosed));
    // The lock comes after both steps above: taken earlier, it would keep `CloseAllScreens` from
    // closing anything and make `ScreenChange` refuse the new window.
    Game::Windows->AddNewWindowsCreationAvailableLockOnce(lock);
    window->ClosePromise.Then(window, [lock, onClosed = std::move(onClosed)] {
        // Released before the callback, so that `onClosed` can open a window itself.
        Game::Windows->RemoveAllNewWindowsCreationAvailableLocks(lock);
        if (onClosed) onClosed();
    });
}

// --- Windows that open after the game has been loaded again ---

void WindowsController::OpenWindowOnRestart(WindowFactory factory) {
    _restartWindowsQueue.push_back(std::move(factory));
    LogMessage(std::string(TAG) +
               " Add window on restart. Count = " + std::to_string(_restartWindowsQueue.size()));
}

Promise<> WindowsController::CheckRestartWindowQueue() {
    while (!_restartWindowsQueue.empty()) {
        const WindowFactory factory = std::move(_restartWindowsQueue.front());
        // The factory leaves the queue before it runs. One that is added while its window is open
        // is therefore served by the same loop.
        _restartWindowsQueue.pop_front();
        if (!factory) break;
        co_await AbstractWindow::WhenClosed(factory());
    }
}
