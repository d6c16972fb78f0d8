/*
 * Picks a frame colour from a level's difficulty and paints the pictures of a window, tooltip or
 * HUD with it. A colour enters through `SetByLevel` or `SetByColor`, is recorded as chosen and
 * goes on to the subclass's `SetColor`. On start, an object without a chosen colour takes that of
 * the current level, unless `ignoreAutoSet` is set.
 */
#include "ui/windows/level/panels/ColorableObject.h"

#include "config/levels/LevelData.h"
#include "core/BaseTemplates.h"
#include "core/Game.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

COMPONENT_FIELDS(ColorableObject, FIELD(ignoreAutoSet));
COMPONENT_FIELDS(ColorableLevelFrame, FIELD(top), FIELD(back), FIELD(frame), FIELD(pattern), FIELD(title));
COMPONENT_FIELDS(ColorableLevelTooltip, FIELD(tooltip));
COMPONENT_FIELDS(ColorableHud, FIELD(backgroundTop), FIELD(backgroundBot), FIELD(settingsButton));

static void Paint(Image* image, ColorTemplateDictionary ColorableDictionary::* part, FrameColor color) {
    // `part` selects one table of the dictionary and `color` the entry in it. Without a picture or
    // loaded templates, nothing changes.
    if (image && Game::BaseTemplates)
        image->SetPicture((Game::BaseTemplates->colorableDictionary.*part)[color]);
}

/// The material for white letters on a ribbon of this colour.
static const char* LettersOn(FrameColor color) {
    switch (color) {
    case FrameColor::Blue:
    case FrameColor::Violet:
        return "white_blue";
    case FrameColor::Red:
    case FrameColor::Pink:
        return "white_red";
    case FrameColor::Purple:
        return "white_grape";
    default:
        return "white_brown";
    }
}

FrameColor ColorableObject::GetColorByDifficulty(LevelDifficulty difficulty) {
    switch (difficulty) {
    case LevelDifficulty::Medium:
        return FrameColor::Red;
    case LevelDifficulty::Hard:
        return FrameColor::Purple;
    case LevelDifficulty::Event:
        return FrameColor::Pink;
    default:
        return FrameColor::Blue;
    }
}

void ColorableObject::SetByLevel(const LevelData* level) {
    // A null level leaves `_colorSet` false, so `OnStart` may still choose a colour.
    if (level) SetByColor(GetColorByDifficulty(level->GameDifficulty()));
}

void ColorableObject::SetByColor(FrameColor color) {
    // Keeps a colour given before the start from being overwritten in `OnStart` by that of the
    // current level.
    _colorSet = true;
    SetColor(color);
}

void ColorableObject::OnStart() {
    if (!ignoreAutoSet && !_colorSet) TakeColorOfLevelInPlay();
}

void ColorableObject::TakeColorOfLevelInPlay() {
    SetByLevel(Game::CurrentLevelReactive);
}

void ColorableLevelFrame::SetColor(FrameColor color) {
    Paint(top, &ColorableDictionary::PopupTop, color);
    Paint(back, &ColorableDictionary::PopupBack, color);
    Paint(frame, &ColorableDictionary::PopupFrame, color);
    Paint(pattern, &ColorableDictionary::PopupPattern, color);
    // The letters follow the ribbon: a Hard level gives Purple, and so the material "white_grape".
    title->material = Material(LettersOn(color));
}

void ColorableLevelTooltip::SetColor(FrameColor color) {
    Paint(tooltip, &ColorableDictionary::PopupTooltip, color);
}

void ColorableHud::SetColor(FrameColor color) {
    Paint(backgroundTop, &ColorableDictionary::GameTop, color);
    Paint(backgroundBot, &ColorableDictionary::GameTop, color);
    Paint(settingsButton, &ColorableDictionary::GameSettingsButton, color);
}
