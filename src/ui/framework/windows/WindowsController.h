#pragma once

#include "core/OtherWindows.h"
#include "engine/data/Template.h"
#include "ui/framework/windows/AbstractWindow.h"

#include <deque>
#include <functional>

/// Opens and closes windows. The open ones lie on a stack: the top one is current, those below fade out and
/// come back. While somebody holds a creation lock no window opens.
///
/// After AbstractWindow::Close a window stays on the stack for one more frame. So code that closes one window
/// and at once opens the next doesn't raise WindowClosedAllEvent.
class WindowsController : public Component {
    COMPONENT(WindowsController, Component)
public:
    static constexpr const char* TAG = "[WindowsController]";
    using LogParams = Json::Map;

    /// The parent of all windows; a child of the main canvas unless set.
    Object* HOLDER();

    /// The top of the stack, or none.
    Observable<Ref<AbstractWindow>> CurrentScreen;

    /// After the opener has set the window up.
    Event<AbstractWindow*> WindowOpenEvent;
    Event<AbstractWindow*> WindowClosedEvent;
    /// With the last one to go; null when all were closed at once.
    Event<AbstractWindow*> WindowClosedAllEvent;
    /// The player pressed the main button of a window about an event or an offer.
    Event<AbstractWindow*> WindowSomeAction;
    void DispatchSomeWindowAction(AbstractWindow* window) { WindowSomeAction.Raise(window); }

    // --- Opening ---

    /// Null when refused: a creation lock is held, the top window may not close for this one, or there is no
    /// template. `action` sets the window up before anybody sees it.
    template <class T, class Action = std::nullptr_t>
    T* ScreenChange(OtherWindows others, Action action = nullptr, const LogParams& addLogParams = {}) {
        return static_cast<T*>(
            ScreenChange(T::StaticClass(), others, Plain<T>(std::move(action)), addLogParams));
    }
    /// Without those checks, over whatever is open.
    template <class T, class Action = std::nullptr_t>
    T* OpenScreen(Action action = nullptr, const LogParams& addLogParams = {}) {
        return static_cast<T*>(OpenScreen(T::StaticClass(), Plain<T>(std::move(action)), addLogParams));
    }
    /// What its windows are made of; false when there is no such file. Throws for a class that the game's
    /// table of windows lacks.
    template <class T>
    static Template GetWindow() {
        return GetWindow(T::StaticClass());
    }
    /// The first one from the top.
    template <class T>
    T* GetOpenWindow() const {
        return static_cast<T*>(FindOpenWindow([](AbstractWindow* w) { return dynamic_cast<T*>(w); }));
    }
    AbstractWindow* FindOpenWindow(const std::function<bool(AbstractWindow*)>& fits) const;
    int OpenedWindowsCount() const;

    // --- Closing. A window that may not close stays where it is. ---

    void CloseTopScreen();
    void CloseCommand() { CloseTopScreen(); }
    void CloseAllScreens(const std::string& tag = "");
    /// Closes each window as soon as it may. With `force` they all may, whoever holds a lock: for the start
    /// of a level and for loading the game anew, which free what the windows show.
    Promise<> CloseAllScreensPromise(const std::string& tag, bool force = false);
    Promise<> WhenAllClosed();
    /// The same, and whoever has closed the last one has neither opened another by the next frame nor gone
    /// into a level.
    static Promise<> WhenAtRest();
    void MinimizeTopScreen();
    /// Called by a window that closes.
    void RemoveFromController(AbstractWindow* window);

    // --- Windows that wait until no other is open. None do so far: see also OpenWindowOnRestart. ---

    std::deque<std::pair<Ref<AbstractWindow>, std::function<void(AbstractWindow*)>>> WindowsQueue;
    int QueueCount() const { return static_cast<int>(WindowsQueue.size()); }
    void ClearQueue() { WindowsQueue.clear(); }

    // --- Creation locks ---

    bool NewWindowsCreationAvailable() const { return _newWindowsCreationLocks.empty(); }
    void AddNewWindowsCreationAvailableLockOnce(const std::string& key);
    void RemoveAllNewWindowsCreationAvailableLocks(const std::string& key);
    void ClearAllNewWindowsCreationAvailableLockers();
    /// Resolved when no lock is held.
    Promise<> WhenCreationAvailable();
    /// For those whose window was refused, and who must go on all the same: not before the next frame. Also
    /// where there are no windows at all.
    static void RunWhenCreationAvailable(Callback<> action);
    /// Nothing else opens until this window is closed. `onClosed` runs once in any case: then, by whatever
    /// way it closes, or, when another such window is in the way, after that one.
    static void OpenAlone(const std::string& lock, const std::function<AbstractWindow*()>& open,
                          Callback<> onClosed);

    // --- After the game has loaded anew ---

    using WindowFactory = Callback<AbstractWindow*()>;
    void OpenWindowOnRestart(WindowFactory factory);
    /// Opens those, one after another; resolved after the last one.
    Promise<> CheckRestartWindowQueue();

    void OnCreated() override;
    void OnUpdate() override;

private:
    using Setup = std::function<void(AbstractWindow*)>;
    template <class T, class Action>
    static Setup Plain(Action action) {
        if constexpr (std::is_null_pointer_v<Action>)
            return {};
        else
            return [action = std::move(action)](AbstractWindow* w) mutable { action(static_cast<T*>(w)); };
    }
    AbstractWindow* ScreenChange(const ClassInfo& type, OtherWindows others, const Setup& action,
                                 const LogParams& addLogParams);
    static Template GetWindow(const ClassInfo& type);
    AbstractWindow* OpenScreen(const ClassInfo& type, const Setup& action, const LogParams& addLogParams);
    AbstractWindow* Top() const;
    /// Closes those that may close, and tells nobody yet.
    void CloseAll(const std::string& tag);
    /// Takes a closed window off the stack, or with null all that are closing; the new top comes back.
    void Drop(const AbstractWindow* closed);
    /// A window that is destroyed without being closed counts as closed.
    void OnWindowGone(AbstractWindow* window);
    void TellIfAllClosed(AbstractWindow* closed);
    void SetCurrent(AbstractWindow* window);
    void CheckBackKey();
    static bool LevelMayBeLeft();
    std::string Locks() const;

    Ref<Object> _holder;
    std::vector<Ref<AbstractWindow>> _stack; ///< the current one last
    Promise<> _allClosed;
    std::vector<std::string> _newWindowsCreationLocks;
    Promise<> _creationAvailable;
    std::deque<WindowFactory> _restartWindowsQueue;
};
