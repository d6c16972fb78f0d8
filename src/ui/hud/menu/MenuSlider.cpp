/*
 * Moves a strip of screens and a bar of tab buttons, paired by index, so that one tab fills the
 * view. Taps and swipes that go far enough both end in SelectTab, which changes _currentIndex at
 * once and lets MoveToCurrent slide everything to the resting places of that index. While a finger
 * drags, OnSwipe places the strip itself, and SnapBack returns it if the swipe comes to nothing.
 * When a slide is over, EndMove hides the other screens and resolves SwipePromise.
 */
#include "ui/hud/menu/MenuSlider.h"

#include "core/Game.h"
#include "core/Locker.h"
#include "engine/core/Log.h"
#include "engine/device/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Pointer.h"
#include "foundation/GesturesController.h"
#include "net/ServerLogs.h"
#include "profile/UserData.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/location/LocationLoader.h"
#include "ui/hud/menu/MenuButtonSliderItem.h"
#include "ui/windows/teams/team/CommunityJoinRewardWindows.h"

#include <algorithm>
#include <cmath>

COMPONENT_FIELDS(MenuSlider, FIELD(_strip), FIELD(_indicator), FIELD(_tabButtons), FIELD(_swipeThreshold),
                 FIELD(_needSwipeScreen), FIELD(_selectedScreenWidth), FIELD(_needScrollLocation));

namespace {
constexpr float SnapBackSeconds = 0.3f;
/// How far the tabs follow a finger that pulls beyond the first or last tab, as a share of its way.
constexpr float GiveAtEnds = 0.2f;

void SetX(Object* object, float x) {
    object->SetAnchoredPosition({x, object->AnchoredPosition().y});
}

/// The button that contains this object, or the object itself if there is none.
const Object* Touched(const Object* thing) {
    for (const Object* object = thing; object; object = object->Parent())
        if (object->Get<BasicButton>()) return object;
    return thing;
}

bool IsSideways(const GestureEvent& swipe) {
    return swipe.Direction == SwipeDirection::Left || swipe.Direction == SwipeDirection::Right;
}
} // namespace

void MenuSlider::OnCreated() {
    for (const auto& child : _strip->Children())
        if (auto* screen = child->Get<MenuScreen>()) _screens.push_back(screen);
}

void MenuSlider::OnStart() {
    const auto gestures = Make<GesturesController>(_swipeThreshold, true, true);
    gestures->OnSwipe.Add(this, &MenuSlider::OnSwipe);
    gestures->OnSwipeEnded.Add(this, &MenuSlider::OnSwipeEnded);
    _swipeController = gestures;

    for (int i = 0; i < TabCount(); ++i) {
        GetTabButton(i)->Init(_otherWidth, {this, [this, i] {
                                                ServerLogs::MenuSliderClick(Game::User->Level(), i);
                                                SelectTab(i);
                                            }});
        GetTabButton(i)->SetSelected(i == _currentIndex);
    }
    // Comes after the buttons' Init, because it gives them their resting widths.
    Resize();
}

void MenuSlider::OnRectChanged() {
    // Until OnStart has made the controller, a change of size is ignored; OnStart calls Resize
    // itself.
    if (_swipeController && Owner()->Size().x != _screenWidth) Resize();
}

void MenuSlider::OnEnabled() {
    OnRectChanged();
    if (CurrentScreen() && CurrentScreen()->IsShowed) CurrentScreen()->OnShow();
}

void MenuSlider::OnDestroyed() {
    if (_swipeController) static_cast<GesturesController*>(_swipeController.Get())->Dispose();
}

void MenuSlider::Resize() {
    _screenWidth = Owner()->Size().x;
    _selectedWidth = _screenWidth * _selectedScreenWidth;
    // With a width of 1000, a share of 0.28 and 5 tabs, the others get 720 / 4 = 180 each. The
    // division needs at least two tabs.
    _otherWidth = (_screenWidth - _selectedWidth) / static_cast<float>(TabCount() - 1);
    _indicator->SetWidth(_selectedWidth);
    for (int i = 0; MenuScreen* screen = ScreenAt(i); ++i) {
        screen->Owner()->SetLayout({.anchorMin = {0, 0},
                                    .anchorMax = {0, 1},
                                    .position = {_screenWidth * (static_cast<float>(i) + 0.5f), 0},
                                    .sizeOffset = {}});
        screen->SetWidth(_screenWidth);
    }
    MoveToCurrent(0, Easing::Linear);
}

// --- Selecting a tab ---

MenuScreen* MenuSlider::ScreenAt(int index) const {
    // The null past the last screen is what ends the loops over ScreenAt.
    return index >= 0 && index < std::ssize(_screens) ? _screens[static_cast<std::size_t>(index)].Get()
                                                      : nullptr;
}

MenuScreen* MenuSlider::CurrentScreen() const {
    return ScreenAt(_currentIndex);
}

MenuButtonSliderItem* MenuSlider::GetTabButton(int index) const {
    return index >= 0 && index < TabCount() ? _tabButtons[static_cast<std::size_t>(index)].Get() : nullptr;
}

int MenuSlider::IndexOf(const ClassInfo& type) const {
    for (int i = 0; const MenuScreen* screen = ScreenAt(i); ++i)
        if (screen->Class().IsA(type)) return i;
    return -1;
}

void MenuSlider::SelectTab(int index, bool force) {
    if (ClickLocked() || !GetTabButton(index) || index == _currentIndex) return;
    // The new index is stored before the call, which gets the old one: going from 1 to 3 shows 1,
    // 2 and 3.
    ShowScreensUpTo(std::exchange(_currentIndex, index)); // also shows the tabs that only slide past
    for (int i = 0; i < TabCount(); ++i) GetTabButton(i)->SetSelected(i == index);
    MoveToCurrent(force ? 0 : FADE_DURATION, Easing::OutCubic);
}

Promise<> MenuSlider::WaitOnTab(int index) {
    // _currentIndex changes when a slide begins, so this can resolve while the tab is still moving
    // into place.
    if (index == _currentIndex) return Promise<>::Resolved();
    return SwipePromise.Then(this, [this, index](const Ref<MenuScreen>&) {
        return index == _currentIndex ? Promise<>::Resolved() : Promise<>::Rejected();
    });
}

void MenuSlider::CheckTab() {
    if (_currentIndex != TAB_COMMUNITY) return;
    CommunityJoinRewardWindow::Of();
}

// --- Locks against taps and swipes ---

void MenuSlider::Lock(const std::string& key) {
    // A flag, not a count: one Unlock ends all earlier Locks, whatever their keys, which are just
    // logged.
    _forceLock = true;
    LogMessage("[MenuSlider] Lock " + key);
}

void MenuSlider::Unlock(const std::string& key) {
    _forceLock = false;
    LogMessage("[MenuSlider] Unlock " + key);
}

bool MenuSlider::ClickLocked() const {
    return !Owner() || !Owner()->Active() || _forceLock;
}

// An open window or Game::Locker stops swipes but not SelectTab, so code can still change the tab
// then.
bool MenuSlider::SwipeLocked() const {
    return ClickLocked() || !CanvasGroup::Interactable(Owner()) ||
           (Game::Windows && Game::Windows->CurrentScreen.Get()) || (Game::Locker && Game::Locker->IsLocked);
}

// Returns true if a press on the moving strip hits something else than it would once the strip is
// at rest. A strip 40 pixels right of its resting place will bring what is now 40 pixels right of
// the finger under it, so that point is compared. Two parts of one button count as the same.
bool MenuSlider::OnPointerCatch(const PointerEvent& event) {
    if (!event.under->IsBelow(_strip)) return false;
    const float wayToGo = (_strip->AnchoredPosition().x - RestingStripX()) * Screen::PixelsPerUnit();
    if (std::abs(wayToGo) < 1) return false;
    return Touched(Pointer::FrontAt(event.position + Vector2{wayToGo, 0})) != Touched(event.under);
}

// --- Swipes from tab to tab ---

/// Ends a swipe whose end GesturesController doesn't report, for example because the press was cancelled.
void MenuSlider::OnUpdate() {
    // A held press keeps its swipe, and in the frame of its release OnSwipeEnded may still come.
    // With a new press or none, both swipe flags are reset.
    if (!Pointer::Pressed() && (Pointer::Held() || Pointer::Released())) return;
    _isScrolling = false;
    SnapBack();
}

void MenuSlider::SnapBack() {
    if (std::exchange(_onSwipeProgress, false)) MoveToCurrent(SnapBackSeconds, Easing::OutQuad);
}

void MenuSlider::OnSwipe(const GestureEvent& swipe) {
    if (_onSwipeProgress && !IsSideways(swipe)) {
        _isScrolling = true; // the swipe has become vertical, so the tabs move back
        SnapBack();
    }
    // The locks are checked when a swipe begins, not at each step; OnSwipeEnded checks them again.
    if (_isScrolling || !IsSideways(swipe) || (!_onSwipeProgress && SwipeLocked())) return;
    if (!Owner()->Active()) return; // a level has begun during the swipe
    _onSwipeProgress = true;
    // Otherwise the running slide and the finger would both place the strip.
    _move.Complete();

    // A distance of 270 on a screen of 1080 pixels gives 0.25, which moves the strip a quarter
    // screen to the left and the indicator a quarter of _otherWidth to the right. At the last tab,
    // 0.05 is left of it.
    float share = swipe.Distance / static_cast<float>(Screen::Width());
    ShowScreensUpTo(_currentIndex + (share > 0 ? 1 : -1));
    if (share > 0 ? !HasNext() : !HasPrev()) share *= GiveAtEnds;
    SetX(_indicator, RestingIndicatorX() + _otherWidth * share);
    PlaceStrip(RestingStripX() - _screenWidth * share);
}

void MenuSlider::OnSwipeEnded(const GestureEvent& swipe) {
    if (!_onSwipeProgress) OnSwipe(swipe); // a very quick swipe only reports its end
    if (!_onSwipeProgress) return;
    const int target = _currentIndex + (swipe.Direction == SwipeDirection::Right ? 1 : -1);
    const bool farEnough = swipe.AbsDistance() > _needSwipeScreen * static_cast<float>(Screen::Width());
    // SnapBack needs _onSwipeProgress still set, so the flag is cleared after this line.
    if (SwipeLocked() || !IsSideways(swipe) || !farEnough || !GetTabButton(target)) return SnapBack();
    _onSwipeProgress = false;
    SelectTab(target);
}

// --- Movement of the tabs ---

void MenuSlider::MoveToCurrent(float seconds, Easing easing) {
    // Starting from the present widths and positions, a slide that replaces another goes on
    // without a jump.
    std::vector<float> widths;
    for (const auto& button : _tabButtons) widths.push_back(button->Width());
    const auto step = [this, widths, strip = _strip->AnchoredPosition().x,
                       indicator = _indicator->AnchoredPosition().x](float share) {
        for (int i = 0; i < TabCount(); ++i)
            GetTabButton(i)->SetWidth(std::lerp(widths[static_cast<std::size_t>(i)], RestingWidth(i), share));
        PlaceButtons();
        SetX(_indicator, std::lerp(indicator, RestingIndicatorX(), share));
        PlaceStrip(std::lerp(strip, RestingStripX(), share));
    };
    _move.Kill();
    // Places everything within this call; the tween is still made, as its end calls EndMove.
    if (seconds == 0) step(1);
    _move = Tween::Value(this, 0.f, 1.f, seconds, step).Ease(easing).OnComplete(this, &MenuSlider::EndMove);
}

void MenuSlider::EndMove() {
    ShowScreensUpTo(_currentIndex);
    for (int i = 0; MenuScreen* screen = ScreenAt(i); ++i)
        if (i != _currentIndex && screen->Owner()->ActiveSelf()) screen->OnHide();
    if (HasPrev() && CurrentScreen()) CurrentScreen()->OnSwipeToComplete();
    // A new promise is in place before the old one resolves, so a WaitOnTab called from a handler
    // waits for the next move.
    std::exchange(SwipePromise, Promise<Ref<MenuScreen>>::Pending()).ResolveOnce(CurrentScreen());
    CheckTab();
}

void MenuSlider::ShowScreensUpTo(int farEnd) {
    for (int i = std::min(_currentIndex, farEnd); i <= std::max(_currentIndex, farEnd); ++i)
        if (MenuScreen* screen = ScreenAt(i); screen && !screen->IsShowed) screen->OnShow();
}

void MenuSlider::PlaceButtons() {
    float left = 0;
    for (const auto& button : _tabButtons) {
        // Positions are the buttons' centres: widths of 180 and 280 give 90 and 320.
        SetX(button->Owner(), left + button->Width() / 2);
        left += button->Width();
    }
}

void MenuSlider::PlaceStrip(float x) {
    SetX(_strip, x);
    if (!_needScrollLocation || !Game::LocationLoader) return;
    // Zero when the strip is at -_screenWidth * TAB_MAIN, so the location travels with the main
    // tab: a strip 250 to the right of there gives 250, converted to world units.
    const float shift = (x + _screenWidth * TAB_MAIN) * Canvas::WorldUnits;
    Game::LocationLoader->LocationPlace()->SetLocalPosition({shift, 0});
}
