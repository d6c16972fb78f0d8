/*
 * Dresses the button for a level or for a league round, and keeps the timer of double rewards on
 * it. Both UpdateButtonVisual overloads choose a label and a colour and pass the colour to
 * SetLook, which ends by redrawing the timer. UpdateDoubleTimer reads two flags, _needShowBaloon
 * and _needDifficultyFrame, so these have to be set before it runs.
 */
#include "ui/hud/main/StartLevelButton.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "config/levels/LevelsData.h"
#include "core/Game.h"
#include "core/TextFormatting.h"
#include "core/Utils.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/GameTime.h"
#include "profile/UserData.h"
#include "profile/locations/UserLocations.h"
#include "ui/hud/main/LeagueState.h"
#include "ui/windows/level/panels/ColorableObject.h"

RECORD_FIELDS(StartLevelButton::ButtonVisual, FIELD(ButtonBack), FIELD(TextMaterial), FIELD(TimerBack));
COMPONENT_FIELDS(StartLevelButton, FIELD(_buttonBackground), FIELD(_visuals), FIELD(_doubleBaloon),
                 FIELD(_doubleTimerBackground), FIELD(_doubleTimer), FIELD(_goldenFrame),
                 FIELD(_frameEffect));

void StartLevelButton::OnAwake() {
    if (const Item* doubled = Game::Static->Items->DoubleRewardsTime())
        doubled->UserReactive().Subscribe(this, [this](int) { UpdateDoubleTimer(); });
}

void StartLevelButton::UpdateButtonVisual(int levelId, bool forceBlock) {
    const Keep<LevelData> level = forceBlock ? nullptr : Game::Static->Levels->Get(levelId);
    const bool isBonus = level && level->IsBonusLevel();
    _needShowBaloon = !isBonus;
    // The league overload may have started the animation, and a level doesn't use it.
    SetInviteAnim(false);
    if (!level) {
        // Without a next level, the button leads to what is left to rebuild.
        if (Game::User->Locations->HasWork())
            SetLabel(Game::Localize("build"), false);
        else
            forceBlock ? SetLabel(Game::Localize("play"), false) : SetTextComingSoon();
        return SetLook(FrameColor::Violet, false);
    }
    SetTextByLevel(levelId, isBonus);
    const LevelDifficulty difficulty = level->GameDifficulty();
    // A bonus level is blue whatever its difficulty, but a difficulty other than Normal still
    // keeps the golden frame away.
    SetLook(isBonus ? FrameColor::Blue : ColorableObject::GetColorByDifficulty(difficulty),
            difficulty != LevelDifficulty::Normal);
}

void StartLevelButton::UpdateButtonVisual(const LeagueState& league) {
    _needShowBaloon = true;
    SetLook(FrameColor::Blue, false);
    SetLabel(Utils::Localize("round_n", std::to_string(league.NextRound)), false);
    // Invites just to the first round, and not while the button is locked.
    SetInviteAnim(league.NextRound == 1 && !Locked());
}

void StartLevelButton::SetTextByLevel(int levelId, bool isBonus) {
    SetLabel(isBonus ? Game::Localize("bonus_level") : Utils::Localize("level_n", std::to_string(levelId)),
             isBonus);
}

void StartLevelButton::SetTextComingSoon() {
    SetLabel(Game::Localize("coming_soon"), true);
}

void StartLevelButton::SetLabel(const std::string& label, bool wrap) {
    text->SetWrap(wrap);
    SetText(label);
}

void StartLevelButton::SetLook(FrameColor color, bool isDifficult) {
    // Throws if _visuals has no entry for this colour.
    const ButtonVisual& look = _visuals.at(static_cast<std::size_t>(color));
    _buttonBackground->SetPicture(look.ButtonBack);
    _doubleTimerBackground->SetPicture(look.TimerBack);
    _doubleTimer->material = look.TextMaterial;
    // A locked button's label keeps the material it has.
    if (!Locked()) text->material = look.TextMaterial;
    _needDifficultyFrame = isDifficult;
    UpdateDoubleTimer();
}

void StartLevelButton::UpdateDoubleTimer() {
    const Item* doubled = Game::Static->Items->DoubleRewardsTime();
    // The item's amount is the moment at which the double rewards end: with an amount of 1000, a
    // time of 940 leaves 60, and at 1000 they are over.
    const std::int64_t left = doubled ? doubled->UserAmount() - GameTime::Now() : 0;
    const bool running = left > 0;
    _doubleBaloon->SetActive(running && _needShowBaloon);
    _doubleTimerBackground->Owner()->SetActive(running && _needShowBaloon);
    _goldenFrame->SetActive(running && !_needDifficultyFrame);
    _frameEffect->SetActive(running);
    if (!running) return _countdown.End();
    _doubleTimer->Set(TextFormatting::GetNumericTime(left, true, true));
    // SetLook and changes of the item come here too, so a countdown that already runs is kept
    // instead of starting a second.
    if (!_countdown.Active()) _countdown = GameTime::EverySecond(this, [this] { UpdateDoubleTimer(); });
}
