/*
 * Moves a slider and its percentage label together, with `Show` setting both at each step of the
 * tween.
 */
#include "ui/windows/menu/places/LocationProgressBar.h"

#include "core/Game.h"
#include "core/Utils.h"
#include "engine/time/Tween.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"

COMPONENT_FIELDS(LocationProgressBar, FIELD(_progressTitle), FIELD(_progressSlider), FIELD(_progressText),
                 FIELD(_chest));

void LocationProgressBar::OnCreated() {
    _progressTitle->Set(Game::Localize("location_progress"));
    Show(_progressSlider->Value());
}

Promise<> LocationProgressBar::GlideTo(float progress) {
    // An earlier glide would otherwise go on writing its own values.
    Tween::KillAll(this);
    return Tween::Value(this, _progressSlider->Value(), progress, 0.5f, [this](float share) { Show(share); })
        .Ending();
}

void LocationProgressBar::Show(float progress) {
    _progressSlider->SetValue(progress);
    // The cast drops the fraction, so 0.996 shows as 99 percent, not 100.
    _progressText->Set(Utils::Localize("percent", std::to_string(static_cast<int>(progress * 100))));
}
