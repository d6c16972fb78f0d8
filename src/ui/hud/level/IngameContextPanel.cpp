/*
 * Opens and closes the small level menu by animating its height and opacity together. Show, Hide
 * and Toggle all end in Unroll, which sets _isActive, and this flag decides whether a toggle's
 * change is written to the user's settings. While the menu is open, a subscription watches for
 * presses outside it.
 */
#include "ui/hud/level/IngameContextPanel.h"

#include "core/Game.h"
#include "engine/time/ObjectTweens.h"
#include "engine/time/TweenSequence.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Pointer.h"
#include "foundation/ObservableUtils.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"
#include "ui/framework/controls/buttons/BasicToggle.h"
#include "ui/framework/windows/WindowsHolder.h"
#include "ui/hud/level/InGameHUD.h"

COMPONENT_FIELDS(IngameContextPanel, FIELD(_fadeDuration), FIELD(_tglMusic), FIELD(_tglSound),
                 FIELD(_btnExit), FIELD(_opener));

void IngameContextPanel::OnCreated() {
    // Must be read before Hide, which folds the height to 0.
    _defaultSize = Owner()->Size();
    Hide(true);
    _btnExit->SetOnClick(this, [this] { Exit(); });
    // Toggles also report values that the program sets. Only a change while the menu is open comes from the
    // player.
    _tglMusic->OnValueChanged.Add(this, [this](bool isOn) {
        if (_isActive) Game::User->Settings->IsMusic = isOn;
    });
    _tglSound->OnValueChanged.Add(this, [this](bool isOn) {
        if (_isActive) Game::User->Settings->IsSound = isOn;
    });
}

void IngameContextPanel::Toggle() {
    Pointer::IgnoreSecondTap();
    if (_isActive)
        Hide();
    else
        Show();
}

void IngameContextPanel::Show() {
    // The toggles are set before Unroll turns _isActive on, so that their reports don't write the
    // settings back.
    _tglMusic->SetValue(Game::User->Settings->IsMusic);
    _tglSound->SetValue(Game::User->Settings->IsSound);
    Unroll(true, _fadeDuration);
    // Comes after Unroll, because Unroll ends this subscription.
    _pressElsewhere = ObservableUtils::DoWhenMouseDownOutsideOfRectOrNotOverUI(Owner(), this, [this] {
        const Object* front = Pointer::FrontAt(Pointer::Position());
        // The opener's own click calls Toggle. If the menu closed here already, Toggle would open
        // it again.
        if (front == _opener) return;
        Hide();
        if (!front) Pointer::Drop(); // the press was meant to close the menu, not to move the chip there
    });
}

void IngameContextPanel::Hide(bool force) {
    Unroll(false, _fadeDuration);
    if (force) _animation.Complete();
}

void IngameContextPanel::Unroll(bool isOpen, float seconds) {
    _isActive = isOpen;
    _pressElsewhere.End();
    // Brings a running animation to its end first, so that two of them don't change the size and
    // opacity at once.
    _animation.Complete();
    auto* group = Get<CanvasGroup>();
    group->blocksTouches = isOpen;
    _animation = TweenSequence(this)
                     .Append(SizeTween(Owner(), {_defaultSize.x, isOpen ? _defaultSize.y : 0}, seconds))
                     .Join(FadeTween(group, isOpen ? 1 : 0, seconds));
}

void IngameContextPanel::Exit() {
    Hide();
    PlayfieldView* level = Game::PlayField;
    // The menu closes in any case, but a decided level or an open boost keeps the player in the
    // level.
    if (!level || level->IsDecided() || InGameHUD::Current()->IsBoostOpened()) return;
    // A bonus level ends right away, without the window for leaving.
    if (level->Stats()->IsBonusLevel()) {
        level->OnEndBonusLevel();
        level->OnLevelEnd.Raise();
        return;
    }
    WindowsHolder::Open("LeaveLevelWindow");
}
