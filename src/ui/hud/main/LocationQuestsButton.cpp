/*
 * Draws the current location's title, progress and badge, or a single text once the location is
 * finished. A change to the locations redraws everything at once, while a change in the star count
 * touches just the badge. The animated path compares the location's count with _lastFinished, the
 * count stored last, to decide whether the slider has to move.
 */
#include "ui/hud/main/LocationQuestsButton.h"

#include "core/Game.h"
#include "core/Utils.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/locations/UserLocations.h"
#include "ui/hud/icons/AlarmWithText.h"

COMPONENT_FIELDS(LocationQuestsButton, FIELD(Particles), FIELD(_progressView), FIELD(_locationName),
                 FIELD(_progressText), FIELD(_slider), FIELD(_textSolo), FIELD(_notifyTasks));

namespace {
UserLocation* Current() {
    return Game::User ? Game::User->Locations->Current : nullptr;
}
} // namespace

void LocationQuestsButton::OnAwake() {
    _textSolo->Set(Game::Localize("new_location"));
    if (Observable<std::int64_t>* stars = Game::User->Items->ReactiveStars())
        stars->Subscribe(this, [this](int) { UpdateNotif(); });
    Game::User->Locations->Updated.Add(this, [this] { UpdateState(); });
    UpdateState();
}

void LocationQuestsButton::UpdateState(bool fake) {
    const UserLocation* location = Current();
    if (_updateLock || !location) return;
    ShowFinished(location->IsFinished);
    ShowTitle(*location);
    ShowProgress(*location, fake);
    UpdateNotif();
}

Promise<> LocationQuestsButton::UpdateStateAnim() {
    const Keep<UserLocation> location = Current();
    if (_updateLock || !location || (location->IsFinished && _textSolo->ActiveAndEnabled())) co_return;
    ShowFinished(false);
    ShowTitle(*location);

    const int finished = location->GetLocationProgressInt();
    if (finished > 0 && finished > _lastFinished) {
        // Stored before the wait, so that a call made during the tween doesn't start another for
        // the same count.
        _lastFinished = finished;
        co_await Tween::Value(this, _slider->Value(), location->GetLocationProgress(), ANIM_TIME,
                              [this](float share) { _slider->SetValue(share); })
            .Ending();
        UpdateNotif();
    }
    // The text takes the new count only now, after the slider has arrived.
    ShowProgress(*location, false);
    if (location->IsFinished) co_await FadeToFinished();
}

void LocationQuestsButton::UpdateNotif() {
    const UserLocation* location = Current();
    if (_updateLock || !location) return;
    const int affordable = location->CountAllCanFinishQuestsClamped();
    // CanAdvance wins over the count: the alarm shows even when 3 quests are affordable. With
    // neither, the badge is hidden.
    _notifyTasks->Owner()->SetActive(location->CanAdvance() || affordable > 0);
    if (location->CanAdvance())
        _notifyTasks->SetAlarm();
    else
        _notifyTasks->SetText(std::to_string(affordable));
}

void LocationQuestsButton::ShowFinished(bool finished) {
    _progressView->alpha = 1;
    _progressView->Owner()->SetActive(!finished);
    _textSolo->Owner()->SetActive(finished);
}

void LocationQuestsButton::ShowTitle(const UserLocation& location) {
    if (std::exchange(_lastLocation, location.Id()) == location.Id()) return;
    _locationName->Set(Utils::Localize("zone_title", std::to_string(location.Id())));
    // Lets the first count above 0 at a new location pass as a rise, even if the old location's
    // was higher: 1 > -1, but not 1 > 7.
    _lastFinished = -1;
}

void LocationQuestsButton::ShowProgress(const UserLocation& location, bool fake) {
    // A fake update stores the lower count too, so UpdateStateAnim then finds a rise: 2 is stored,
    // 3 are finished, and the slider moves.
    _lastFinished = location.GetLocationProgressInt(fake);
    _progressText->Set(std::to_string(_lastFinished) + "/" + std::to_string(location.Quests.size()));
    _slider->SetValue(location.GetLocationProgress(fake));
}

Promise<> LocationQuestsButton::FadeToFinished() {
    _textSolo->Owner()->SetActive(true);
    FadeTween(_progressView.Get(), 0, ANIM_TIME);
    co_await Utils::DOFade(_textSolo->Owner(), 1, ANIM_TIME, 0).Ending();
    // Also puts the alpha back to 1 on the view that has just faded out, so it is visible when
    // shown again.
    ShowFinished(true);
}
