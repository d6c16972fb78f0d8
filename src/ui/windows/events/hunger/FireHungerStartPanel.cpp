/*
 * Presents the prize and then a row of arriving players, while a counter runs up to the full
 * number of players. SetupAndShow() shrinks everything to zero and records the order of arrival in
 * _arrivals. ShowAnim() depends on that list and brings the headings, the pictures and the button
 * in one after another. The button leads to Hide(), which fades the panel and switches it off.
 */
#include "ui/windows/events/hunger/FireHungerStartPanel.h"

#include "core/Utils.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Text.h"
#include "events/hunger/UserHungerBase.h"
#include "foundation/Format.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/controls/items/ItemCountView.h"
#include "ui/hud/profile/UserAvatarView.h"

#include <ranges>

COMPONENT_FIELDS(FireHungerStartPanel, FIELD(_title), FIELD(_bigPrizeText), FIELD(_findingPlayersText),
                 FIELD(_loadingText), FIELD(_prizeView), FIELD(_userAvatar), FIELD(_botsAvatars),
                 FIELD(_playButton));

static constexpr float ELEMENT_SHOW_TIME = 0.1f, ELEMENT_SHOW_DELAY = 0.05f, HIDE_TIME = 0.25f;
static constexpr float ONE_AVATAR_TIME = 0.1f, ONE_AVATAR_TIME_DIFF = 0.03f, ONE_AVATAR_DELAY_JUMP = 0.03f;

void FireHungerStartPanel::SetupAndShow(const UserHungerBase& hunger) {
    Owner()->SetActive(true);
    _title->Set(hunger.Title());
    if (!hunger.Reward.empty()) _prizeView->SetItemCount(hunger.Reward.front());
    // Must be set before ShowFound(), which prints it as the total.
    _playersCount = hunger.InitialPlayersCount;
    ShowFound(0);
    SetUpButton(_playButton, "continue", this, [this] { Hide(); });
    _playButton->Owner()->SetActive(false);
    for (Object* heading : Headings()) heading->SetScale(0);

    _userAvatar->SetUser(Game::User.Get());
    _userAvatar->Owner()->SetScale(0);
    // The player is always in the list, so ShowAnim() never divides by zero.
    _arrivals = {_userAvatar->Owner()};
    UserHungerBase::Players others = hunger.Others();
    // The template lists the pictures from back to front. Those in the front row appear first.
    for (UserAvatarView* avatar : std::views::reverse(_botsAvatars)) {
        avatar->Owner()->SetScale(0);
        // With fewer players than pictures, the remaining pictures stay at scale zero and never
        // arrive.
        if (others.empty()) continue;
        avatar->SetUser(Utils::TakeRandomElement(others));
        _arrivals.push_back(avatar->Owner());
    }
}

void FireHungerStartPanel::Hide() {
    auto* group = Owner()->GetOrAdd<CanvasGroup>();
    // Touches pass through from the start of the fade, not only after it.
    group->blocksTouches = false;
    Pointer::IgnoreSecondTap(); // a second tap would hit the button behind this panel
    FadeTween(group, 0, HIDE_TIME).OnComplete(this, [this] { Owner()->SetActive(false); });
}

std::vector<Object*> FireHungerStartPanel::Headings() const {
    // The prize is scaled through its parent, so the view keeps its own scale.
    return {_title->Owner(), _bigPrizeText->Owner(), _prizeView->Owner()->Parent(),
            _findingPlayersText->Owner(), _loadingText->Owner()};
}

Promise<> FireHungerStartPanel::ShowAnim() {
    for (Object* heading : Headings()) {
        ScaleTween(heading, 1, ELEMENT_SHOW_TIME);
        // The wait is half as long as the tween, so neighbouring headings overlap.
        co_await DelayedCall::Wait(ELEMENT_SHOW_DELAY, this);
    }
    // Each picture stands for an equal part of the players, and the last one takes the rest of the
    // division. With 50 players and 8 pictures, the counter stops at 6, 12 and so on up to 42,
    // then goes to 50.
    const int count = static_cast<int>(_arrivals.size()), step = _playersCount / count;
    for (int i = 1; i <= count; ++i) co_await DropIn(_arrivals[i - 1], i == count ? _playersCount : i * step);

    _playButton->Owner()->SetActive(true);
    ScaleTween(_playButton->Owner(), 1, ELEMENT_SHOW_TIME).From(Vector3{});
    co_await DelayedCall::Wait(ELEMENT_SHOW_TIME, this);
}

Promise<> FireHungerStartPanel::DropIn(Object* avatar, int playersFound) {
    const float time = ONE_AVATAR_TIME + (Random::Share() - 0.5f) * ONE_AVATAR_TIME_DIFF;
    // The place in the layout is read first, as the tween starts 50 units above it and has to end
    // there.
    const Vector2 place = avatar->AnchoredPosition();
    ScaleTween(avatar, 1, time);
    AnchoredMoveTween(avatar, place, time)
        .From(place + Vector2{0, 50})
        .Delay(ONE_AVATAR_DELAY_JUMP)
        .Ease(Easing::OutBack);
    // The counter runs for the tween's time plus its delay, so it ends together with the landing,
    // and the next arrival waits for it. ShowFound() stores each value, from which the next run
    // continues.
    return Tween::Value(this, _currentLoaded, playersFound, time + ONE_AVATAR_DELAY_JUMP,
                        [this](int found) { ShowFound(found); })
        .Ending();
}

void FireHungerStartPanel::ShowFound(int count) {
    _currentLoaded = count;
    _loadingText->Set(Format("{}/{}", count, _playersCount));
}
