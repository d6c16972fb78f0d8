#pragma once

#include "engine/time/Tween.h"
#include "engine/ui/PointerHandlers.h"
#include "ui/hud/menu/MenuScreen.h"

class GesturesController;
class MenuButtonSliderItem;
struct GestureEvent;

/// The menu: five screens side by side on a strip, and the bar of their buttons. Taps and swipes move the
/// strip, and the location behind it slides along with the main tab.
///
/// It takes drags only so that a swipe which began on a button is no click.
class MenuSlider : public Component, public DragHandler, public CatchHandler {
    COMPONENT(MenuSlider, Component)
public:
    static constexpr int TAB_COLLECTIONS = 0, TAB_RATING = 1, TAB_MAIN = 2, TAB_COMMUNITY = 3,
                         TAB_CARD_COLLECTIONS = 4;
    static constexpr float FADE_DURATION = 0.5f;

    /// Resolved at the end of the next move, and replaced then.
    Promise<Ref<MenuScreen>> SwipePromise = Promise<Ref<MenuScreen>>::Pending();

    int CurrentIndex() const { return _currentIndex; }
    MenuScreen* CurrentScreen() const;
    bool HasPrev() const { return _currentIndex > 0; }
    bool HasNext() const { return _currentIndex + 1 < TabCount(); }
    /// Null for a place outside the bar.
    MenuButtonSliderItem* GetTabButton(int index) const;
    template <class T>
    T* GetTab() const {
        return static_cast<T*>(ScreenAt(IndexOf(T::StaticClass())));
    }

    /// With `force` the strip jumps.
    void SelectTab(int index, bool force = false);
    /// Doesn't wait for the move.
    template <class T>
    Promise<> SelectTab(bool force = false) {
        SelectTab(IndexOf(T::StaticClass()), force);
        return Promise<>::Resolved();
    }
    void NextTab() { SelectTab(_currentIndex + 1); }
    void PrevTab() { SelectTab(_currentIndex - 1); }
    /// Resolved when that tab is current; rejected when the next move ends elsewhere.
    template <class T>
    Promise<> WaitOnScreenSelect() {
        return WaitOnTab(IndexOf(T::StaticClass()));
    }
    /// On the teams' tab, offers the reward for joining one.
    void CheckTab();

    /// One flag, whatever the keys: it stops taps, swipes and SelectTab.
    void Lock(const std::string& key);
    void Unlock(const std::string& key);
    bool ClickLocked() const;
    /// Also under a window, while the input is locked, and while the HUD has stepped back.
    bool SwipeLocked() const;

    /// While the strip slides, only what stays under the finger is meant.
    bool OnPointerCatch(const PointerEvent& event) override;
    void OnCreated() override;
    void OnStart() override;
    void OnRectChanged() override;
    /// The screen may have changed during a level, and the level may have opened this very tab.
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
    /// From wherever strip, buttons and indicator are, to where they rest on the current tab.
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
    float _swipeThreshold = 40;        ///< pixels
    float _needSwipeScreen = 0.4f;     ///< share of the screen that a swipe must cover
    float _selectedScreenWidth = 0.3f; ///< share of the bar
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
    bool _isScrolling = false; ///< until the next press: the finger has turned to go up or down
};
