/*
 * Shows the state of one booster before a level and keeps its selection flag. UpdateVisual derives
 * the whole look from the player's level, the amount, the time left and that flag, and it runs
 * after each selection change and once a second. A tap is passed on unless the booster is locked;
 * the owner then decides whether to select it or to offer it for sale.
 */
#include "ui/windows/level/boosts/LevelBoostButton.h"

#include "config/items/Item.h"
#include "core/Game.h"
#include "core/TextFormatting.h"
#include "core/Utils.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Text.h"
#include "foundation/GameTime.h"
#include "profile/UserData.h"
#include "ui/framework/controls/items/UIChipView.h"
#include "ui/framework/controls/texts/FloatingText.h"

COMPONENT_FIELDS(LevelBoostButton, FIELD(_chip), FIELD(_lockIcon), FIELD(_countContainer), FIELD(_count),
                 FIELD(_selected), FIELD(_buy), FIELD(_timer), FIELD(_timeCount), FIELD(_yellowBack),
                 FIELD(_greenBack));

void LevelBoostButton::Init(Item* boost, Callback<> onClick, bool selected) {
    Boost = boost;
    _timerObserver.End();
    // Besides the countdown, this brings the button back to its normal look when the endless time
    // runs out.
    _timerObserver = Utils::ForEachSecond(this, [this] { UpdateVisual(); });
    _chip->SetItem(boost, true);
    SetOnClick(this, [this, onClick] { OnClick(onClick); });
    // Comes after Boost is set, because both the availability check and the drawing read it.
    SetSelected(selected);
}

void LevelBoostButton::AppearAnim(float delay, float duration) const {
    ScaleTween(Owner(), 1, duration).From(Vector3()).Delay(delay).Ease(Easing::OutBack);
}

void LevelBoostButton::SetSelected(bool selected) {
    // A locked booster stays unselected whatever the caller asks for. The amount isn't checked
    // here; BoostsPanel does that before it toggles.
    _isSelected = selected && IsAvailable();
    UpdateVisual();
}

bool LevelBoostButton::IsAvailable() const {
    const UserData* user = Game::User;
    return user && user->Level() >= Boost->NeedLevel;
}

std::int64_t LevelBoostButton::GetTimeLeft() const {
    const Item* endless = Boost->CorrespondingEternalBoost();
    // The amount of the endless variant is the time at which it ends. With an amount of 1000, a
    // clock at 940 gives 60, and a clock at 1010 gives 0 instead of -10.
    return endless ? std::max<std::int64_t>(endless->UserAmount() - GameTime::Now(), 0) : 0;
}

std::string LevelBoostButton::GetBoostAmount() const {
    return IsUnlimited() ? "∞" : std::to_string(Boost->UserAmount());
}

void LevelBoostButton::OnClick(const Callback<>& onClick) const {
    const auto say = [this](const char* key, const std::string& parameter) {
        FloatingText::SpawnFloatingText(Owner()->Position(), Game::Localize(key, {parameter}));
    };
    if (!IsAvailable()) return say("boost_level_available", std::to_string(Boost->NeedLevel));
    // The hint doesn't replace the callback: the owner hears of this tap too.
    if (IsUnlimited()) say("eternal_boost_hint", Boost->Name());
    onClick();
}

void LevelBoostButton::UpdateVisual() const {
    const bool isAvailable = IsAvailable();
    const bool isEndless = isAvailable && IsUnlimited(), isCounted = isAvailable && !isEndless;
    // The green back marks the boosters that go into the level, so an endless one has it without
    // being selected.
    const bool comesAlong = isEndless || (isCounted && _isSelected);
    _lockIcon->SetActive(!isAvailable);
    _chip->Owner()->SetActive(isAvailable);
    _greenBack->SetActive(comesAlong);
    _yellowBack->SetActive(!comesAlong);
    _countContainer->SetActive(isCounted && !_isSelected);
    _selected->SetActive(isCounted && _isSelected);
    _buy->SetActive(isCounted && Boost->UserAmount() < 1);
    _timer->SetActive(isEndless);
    if (isEndless)
        _timeCount->Set(TextFormatting::GetCharNumericTime(GetTimeLeft(), false));
    else
        _count->Set(GetBoostAmount());
}
