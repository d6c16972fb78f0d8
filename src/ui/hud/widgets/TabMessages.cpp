/*
 * Writes the localized text of each notice panel once, in OnStart, into the _text that the panels
 * inherit from NoticePanel.
 */
#include "ui/hud/widgets/TabMessages.h"

#include "config/Settings.h"
#include "core/Game.h"
#include "core/Utils.h"
#include "engine/ui/Text.h"
#include "ui/framework/controls/buttons/BasicButton.h"

COMPONENT_FIELDS(NoticePanel, FIELD(_text));
COMPONENT_FIELDS(NoConnectionPanel);
COMPONENT_FIELDS(FBConnectPanel);
COMPONENT_FIELDS(TeamLowLevelPanel);
COMPONENT_FIELDS(ButtonWithTextLabel, FIELD(btn), FIELD(text));

void NoConnectionPanel::OnStart() {
    _text->Set(Game::Localize("no_connection"));
}

void FBConnectPanel::OnStart() {
    _text->Set(Game::Localize("fb_connect_desc"));
}

void TeamLowLevelPanel::OnStart() {
    const std::string level =
        Utils::Localize("of_level", std::to_string(Game::Settings->LEVEL_NEED_COMMUNITY));
    // The level has its own material tag inside the sentence's tag, so it stands out in red and
    // the brown goes on after it.
    _text->Set("<material=brown_white>" +
               Utils::Localize("team_low_level_desc", "<material=red_white>" + level + "</material>") +
               "</material>");
}
