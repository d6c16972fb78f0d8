/*
 * Writes one team from a search result into a row of the interface, in a single pass through
 * Init().
 */
#include "ui/windows/teams/team/CommunityView.h"

#include "config/Settings.h"
#include "core/Game.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/Format.h"
#include "net/records/ServerChat.h"
#include "social/teams/CommunityEmblem.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/hud/profile/ForeignText.h"

COMPONENT_FIELDS(CommunityView, FIELD(_emblem).Optional(), FIELD(_teamName).Optional(),
                 FIELD(_teamCount).Optional());

void CommunityView::Init(const ServerCommunityBySearch& community) {
    // A team without a picture gets emblem 0; CommunityEmblem turns the number into the path to
    // load.
    if (_emblem) IconPlacer::LoadEmblem(_emblem, CommunityEmblem{community.Img.value_or(0)}.Path());
    if (_teamName) ForeignText::Show(_teamName, community.Name);
    if (_teamCount) _teamCount->Set(Format("{}/{}", community.Count, Game::Settings->COMMUNITY_MAX_USERS));
}
