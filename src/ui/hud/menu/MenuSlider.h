#pragma once

#include "engine/time/Tween.h"
#include "engine/ui/PointerHandlers.h"
#include "ui/hud/menu/MenuScreen.h"

class GesturesController;
class MenuButtonSliderItem;
struct GestureEvent;

/// The menu: five tabs side by side, and the bar with their buttons. Taps and swipes move the tabs sideways,
/// and the location behind the menu moves along with the main tab.
///
/// Implements DragHandler only so that a swipe that begins on a button isn't a click on this button.
class MenuSlider : public Component, public DragHandler, public CatchHandler {
    COMPONENT(MenuSlider, Component)
public:
    static constexpr int TAB_COLLECTIONS = 0, TAB_RATING = 1, TAB_MAIN = 2, TAB_COMMUNITY = 3,
                         TAB_CARD_COLLECTIONS = 4;
    static constexpr float FADE_DURATION = 0.5f;

    /// Resolved with the selected tab when the next movement of the tabs ends. A new promise then takes its
    /// place.
    Promise<Ref<MenuScreen>> SwipePromise = Promise<Ref<MenuScreen>>::Pending();

    int CurrentIndex() const { return _currentIndex; }
    MenuScreen* CurrentScreen() const;
    bool HasPrev() const { return _currentIndex > 0; }
    bool HasNext() const { return _currentIndex + 1 < TabCount(); }
    /// The button of the tab at this index. Null if there is no such tab.
    MenuButtonSliderItem* GetTabButton(int index) const;
    template <class T>
    T* GetTab() const {
        return static_cast<T*>(ScreenAt(IndexOf(T::StaticClass())));
    }

    /// Selects the tab at this index. With `force` the tabs jump there without an animation.
    void SelectTab(int index, bool force = false);
    /// Selects the tab of class T. The promise is resolved at once, and not at the end of the animation.
    template <class T>
    Promise<> SelectTab(bool force = false) {
        SelectTab(IndexOf(T::StaticClass()), force);
        return Promise<>::Resolved();
    }
    void NextTab() { SelectTab(_currentIndex + 1); }
    void PrevTab() { SelectTab(_currentIndex - 1); }
    /// Resolved when the tab of class T is the selected one. Rejected if the next movement ends at another
    /// tab.
    template <class T>
    Promise<> WaitOnScreenSelect() {
        return WaitOnTab(IndexOf(T::StaticClass()));
    }
    /// Invites the player to join a first team, only once and only on the teams' tab.
    void CheckTab();

    /// Blocks swipes and SelectTab until Unlock. The keys only stand in the log: a single Unlock ends all
    /// locks.
    void Lock(const std::string& key);
    void Unlock(const std::string& key);
    bool ClickLocked() const;
    /// True if swipes are blocked, such as by Lock or an open window.
    bool SwipeLocked() const;

    /// True if a press meets the moving tabs, and another control will be under the finger when they stop.
    /// Such a press can't become a click.
    bool OnPointerCatch(const PointerEvent& event) override;
    void OnCreated() override;
    void OnStart() override;
    void OnRectChanged() override;
    /// Adapts the menu to a new screen size, and refreshes the current tab, which a level may have unlocked.
    void OnEnabled() override;
    void OnUpdate() override;
    void OnDestroyed() override;

private:
    int TabCount() const { return static_cast<int>(_tabButtons.size()); }
    int IndexOf(const ClassInfo& type) const;
    MenuScreen* ScreenAt(int index) const;
    Promise<> WaitOnTab(int index);

    void Resize();
    void OnSwipe(const GestureEvent& swipe);
    void OnSwipeEnded(const GestureEvent& swipe);
    void SnapBack();
    /// Moves tabs, buttons and indicator from where they are now to their positions for the current tab.
    void MoveToCurrent(float seconds, Easing easing);
    void EndMove();
    void ShowScreensUpTo(int farEnd);
    void PlaceButtons();
    void PlaceStrip(float x);
    float RestingWidth(int index) const { return index == _currentIndex ? _selectedWidth : _otherWidth; }
    float RestingStripX() const { return -_screenWidth * static_cast<float>(_currentIndex); }
    float RestingIndicatorX() const { return _otherWidth * static_cast<float>(_currentIndex); }

    Ref<Object> _strip;
    Ref<Object> _indicator;
    std::vector<Ref<MenuButtonSliderItem>> _tabButtons;
    float _swipeThreshold = 40;        ///< least length of a swipe, in pixels
    float _needSwipeScreen = 0.4f;     ///< share of the screen that a swipe must cover to select the next tab
    float _selectedScreenWidth = 0.3f; ///< width of the selected button, as a share of the bar
    bool _needScrollLocation = true;

    std::vector<Ref<MenuScreen>> _screens;
    Keep<Counted> _swipeController;
    int _currentIndex = TAB_MAIN;
    float _screenWidth = 0;
    float _selectedWidth = 0;
    float _otherWidth = 0;
    Tween _move;
    bool _forceLock = false;
    bool _onSwipeProgress = false;
    bool _isScrolling = false; ///< the swipe has become vertical, and no longer moves the tabs
};
