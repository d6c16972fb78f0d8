#pragma once

#include "core/OtherWindows.h"
#include "engine/data/Template.h"
#include "ui/framework/windows/AbstractWindow.h"

#include <deque>
#include <functional>

/// Opens and closes windows. Open windows lie on a stack: the top one is current, and those below are usually
/// hidden until it closes. While a creation lock is held, `ScreenChange` refuses all windows except
/// ChooseSaveWindow.
///
/// A window that closes itself stays on the stack for one more frame. So WindowClosedAllEvent isn't raised if
/// another window opens at once.
class WindowsController : public Component {
    COMPONENT(WindowsController, Component)
public:
    static constexpr const char* TAG = "[WindowsController]";
    using LogParams = Json::Map;

    /// The parent object of new windows.
    Object* HOLDER();

    /// The window on top of the stack; null if none is open.
    Observable<Ref<AbstractWindow>> CurrentScreen;

    /// Raised when a window opens, before its opening animation begins.
    Event<AbstractWindow*> WindowOpenEvent;
    Event<AbstractWindow*> WindowClosedEvent;
    /// Raised when no window is left open, with the one that was closed last, or with null.
    Event<AbstractWindow*> WindowClosedAllEvent;
    /// Raised when the player does something in the window of an event or an offer, such as joining or
    /// buying.
    Event<AbstractWindow*> WindowSomeAction;
    void DispatchSomeWindowAction(AbstractWindow* window) { WindowSomeAction.Raise(window); }

    // --- Opening ---

    /// Opens a window, and lets `action` set it up. Null if the window is refused, mostly because a creation
    /// lock is held.
    template <class T, class Action = std::nullptr_t>
    T* ScreenChange(OtherWindows others, Action action = nullptr, const LogParams& addLogParams = {}) {
        return static_cast<T*>(
            ScreenChange(T::StaticClass(), others, Plain<T>(std::move(action)), addLogParams));
    }
    /// Opens a window above all others, without checking for locks and without hiding or closing other
    /// windows.
    template <class T, class Action = std::nullptr_t>
    T* OpenScreen(Action action = nullptr, const LogParams& addLogParams = {}) {
        return static_cast<T*>(OpenScreen(T::StaticClass(), Plain<T>(std::move(action)), addLogParams));
    }
    /// The template of this window class; it tests false if its file is missing. Throws if WindowsHolder
    /// doesn't list the class.
    template <class T>
    static Template GetWindow() {
        return GetWindow(T::StaticClass());
    }
    /// The topmost open window of this class; null if there is none.
    template <class T>
    T* GetOpenWindow() const {
        return static_cast<T*>(FindOpenWindow([](AbstractWindow* w) { return dynamic_cast<T*>(w); }));
    }
    AbstractWindow* FindOpenWindow(const std::function<bool(AbstractWindow*)>& fits) const;
    int OpenedWindowsCount() const;

    // --- Closing. A window whose `CanClose` is false stays open, unless `force` is set ---

    void CloseTopScreen();
    void CloseCommand() { CloseTopScreen(); }
    void CloseAllScreens(const std::string& tag = "");
    /// Calls each window's `Close` as soon as its `CanClose` is true, but does nothing while a creation lock
    /// is held. With `force`, closes all windows at once in any case.
    Promise<> CloseAllScreensPromise(const std::string& tag, bool force = false);
    Promise<> WhenAllClosed();
    /// Resolved when no window is open. If one was open, also waits for windows that open in the next frame.
    static Promise<> WhenAtRest();
    void MinimizeTopScreen();
    /// Takes the window off the stack in the next frame. Called by a window that closes.
    void RemoveFromController(AbstractWindow* window);

    // --- A queue that nothing fills. Windows that open by themselves wait in WindowsQueueController ---

    std::deque<std::pair<Ref<AbstractWindow>, std::function<void(AbstractWindow*)>>> WindowsQueue;
    int QueueCount() const { return static_cast<int>(WindowsQueue.size()); }
    void ClearQueue() { WindowsQueue.clear(); }

    // --- Locks that keep new windows from opening ---

    bool NewWindowsCreationAvailable() const { return _newWindowsCreationLocks.empty(); }
    void AddNewWindowsCreationAvailableLockOnce(const std::string& key);
    void RemoveAllNewWindowsCreationAvailableLocks(const std::string& key);
    void ClearAllNewWindowsCreationAvailableLockers();
    /// Resolved when no creation lock is held.
    Promise<> WhenCreationAvailable();
    /// Calls the action when no creation lock is held, but not before the next frame.
    static void RunWhenCreationAvailable(Callback<> action);
    /// Opens a window, and holds a creation lock until that window is closed. `onClosed` is called
    /// afterwards, even if the window was refused.
    static void OpenAlone(const std::string& lock, const std::function<AbstractWindow*()>& open,
                          Callback<> onClosed);

    // --- Windows that open after the game has been loaded again ---

    using WindowFactory = Callback<AbstractWindow*()>;
    void OpenWindowOnRestart(WindowFactory factory);
    /// Opens the windows that were passed to `OpenWindowOnRestart`, one after another. Resolved when the last
    /// one has closed.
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
    /// Calls `Close` of all windows, without raising WindowClosedAllEvent. Does nothing while a creation lock
    /// is held.
    void CloseAll(const std::string& tag);
    /// Takes a closed window off the stack, or all closing ones if `closed` is null. The new top window
    /// appears again.
    void Drop(const AbstractWindow* closed);
    /// Drops a window that was destroyed without being closed, and resolves its ClosePromise.
    void OnWindowGone(AbstractWindow* window);
    void TellIfAllClosed(AbstractWindow* closed);
    void SetCurrent(AbstractWindow* window);
    void CheckBackKey();
    static bool LevelMayBeLeft();
    std::string Locks() const;

    Ref<Object> _holder;
    std::vector<Ref<AbstractWindow>> _stack; ///< the open windows; the last one is on top
    Promise<> _allClosed;
    std::vector<std::string> _newWindowsCreationLocks;
    Promise<> _creationAvailable;
    std::deque<WindowFactory> _restartWindowsQueue;
};
