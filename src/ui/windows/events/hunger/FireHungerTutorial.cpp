/*
 * Leads the player through a series of animated steps, each with its own text and closed by a tap.
 * The number of texts in _tutorTextCanvas sets the number of steps. Play() alternates between
 * PlayStep() and NextTap(), and finally switches the whole object off.
 */
#include "ui/windows/events/hunger/FireHungerTutorial.h"

#include "core/Game.h"
#include "core/Locker.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Pointer.h"
#include "foundation/Format.h"
#include "foundation/SkeletalAnimationController.h"
#include "profile/UserData.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/hud/profile/UserAvatarView.h"

COMPONENT_FIELDS(FireHungerTutorial, FIELD(_tutorAnim), FIELD(_tutorUserAvatar), FIELD(_tutorButton),
                 FIELD(_tutorTextCanvas), FIELD(_prompt));

static constexpr float FADE_TUTOR_TIME = 0.25f, FADE_TUTOR_DELAY_TIME = 0.75f;
static constexpr float WAIT_FIRST_TUTOR_TIME = 1.3f, WAIT_TUTOR_TIME = 2;

void FireHungerTutorial::OnCreated() {
    _tutorUserAvatar->SetUser(Game::User.Get());
}

void FireHungerTutorial::OnLateUpdate() {
    // The picture is not part of the skeleton, so it has to be put back on the bone in each late
    // update.
    _tutorUserAvatar->Owner()->SetAnchoredPosition(_tutorAnim->GetBone("player").Position());
}

Promise<> FireHungerTutorial::Play() {
    for (int step = 0; step < std::ssize(_tutorTextCanvas); ++step) {
        co_await PlayStep(step);
        co_await NextTap();
        FadeTween(_tutorTextCanvas[step].Get(), 0, FADE_TUTOR_TIME);
    }
    Owner()->SetActive(false);
    Pointer::IgnoreSecondTap(); // a second tap could hit the button below, which starts a level
}

Promise<> FireHungerTutorial::PlayStep(int step) {
    const LockHold lock = Locker::Hold("FireHungerWindow_tutor");
    _prompt->SetActive(false);
    // The text is fully visible after 1 s, before the prompt appears at 1.3 s in the first step or
    // 2 s in later ones.
    FadeTween(_tutorTextCanvas[step].Get(), 1, FADE_TUTOR_TIME).Delay(FADE_TUTOR_DELAY_TIME);
    // Step 0 plays "st_0-1" and then "st_1".
    _tutorAnim->PlaySequence({Format("st_{}-{}", step, step + 1), Format("st_{}", step + 1)}, true);
    co_await DelayedCall::Wait(step == 0 ? WAIT_FIRST_TUTOR_TIME : WAIT_TUTOR_TIME, this);
    _prompt->SetActive(true);
}

Promise<> FireHungerTutorial::NextTap() {
    // A new promise for each step means that an earlier tap cannot skip this one. Further taps on
    // the same step do nothing.
    _tap = Promise<>::Pending();
    _tutorButton->SetOnClick(this, [this] { _tap.ResolveOnce(); });
    return _tap;
}
