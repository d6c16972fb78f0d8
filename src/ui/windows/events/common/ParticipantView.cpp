/*
 * Fills one row of an event's rating with a player, the player's team and the place. `ShowPlayer`
 * looks up the team in the rating and passes it to `ShowTeam`, which also sets the height of the
 * name. `ShowPlace` works on its own. Many fields are optional, so one class serves different
 * layouts, and a missing part is skipped.
 */
#include "ui/windows/events/common/ParticipantView.h"

#include "core/Game.h"
#include "core/Util.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/GlobalData.h"
#include "foundation/TextColorEvalute.h"
#include "profile/UserData.h"
#include "social/teams/CommunityEmblem.h"
#include "social/teams/GlobalCommunities.h"
#include "social/teams/GlobalCommunity.h"
#include "social/teams/UserCommunity.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/framework/windows/ButtonHint.h"
#include "ui/framework/windows/HintFactory.h"
#include "ui/framework/windows/TextItemCountsHint.h"
#include "ui/hud/profile/ForeignText.h"
#include "ui/hud/profile/UserProfileView.h"

COMPONENT_FIELDS(ParticipantView, FIELD(_score).Optional(), FIELD(_medal).Optional(),
                 FIELD(_profileView).Optional(), FIELD(_playerName), FIELD(_teamName).Optional(),
                 FIELD(_place).Optional(), FIELD(_teamLogo).Optional(), FIELD(_plateBg),
                 FIELD(_btnTeam).Optional(), FIELD(_myBg), FIELD(_myColorName));

static Promise<> OpenTeam(int id) {
    // `OwnTeam` is tested first, before the community's id is read. For another team, the info is
    // requested and awaited before the window opens.
    const bool isOwn = UserCommunity::OwnTeam() && Game::User->Community->Id() == id;
    if (!isOwn) co_await Game::Global->Communities->GetCommunityInfo(id, true);
    GlobalCommunities::ShowInfo(id);
}

void ParticipantView::ShowPrizeHint(const Object* anchor, int place, const std::vector<ItemCount>& prize) {
    if (prize.empty()) return;
    if (auto* hint = HintFactory::Create<TextItemCountsHint>())
        hint->Show(anchor, prize, Game::Localize("reward_place_hint", {std::to_string(place)}));
}

void ParticipantView::ShowPlayer(const EventUserData& line, const EventRatingData& rating) {
    UserData& user = *line.User;
    if (_profileView) _profileView->SetUser(&user);
    ShowTeam(rating.GetUserCommunity(&user).Get()); // before the name, whose height depends on the team
    ForeignText::Show(_playerName, user.Name());
    ForeignText::Gild(_playerName, &user);
    if (user.IsCurrent()) {
        _plateBg->SetPicture(_myBg);
        // A name with a `TextColorEvalute` component keeps the colour it has.
        if (!_playerName->Owner()->Get<TextColorEvalute>()) _playerName->color = _myColorName;
    }
}

void ParticipantView::ShowTeam(const ServerCommunityBySearch* team) {
    Util::SetActive(_teamName.Get(), team);
    if (_teamName) GiveNameRoom(!team);
    Util::SetActive(_teamLogo.Get(), team && team->Img);
    // The name and logo are hidden above, before this exit, so that a row used again doesn't keep
    // the former team.
    if (!team) return;
    if (_teamName) ForeignText::Show(_teamName, team->Name);
    if (_teamLogo && team->Img) IconPlacer::LoadEmblem(_teamLogo, CommunityEmblem{*team->Img}.Path());
    if (!_btnTeam) return;
    // Copies the id, because the tap comes later and `team` may be gone by then.
    _btnTeam->SetOnClick(this, [this, id = team->Id] {
        if (auto* hint = HintFactory::Create<ButtonHint>())
            hint->Show(_btnTeam->Owner(), Game::Localize("view_team"), {this, [id] { OpenTeam(id); }}, true,
                       {}, true);
    });
}

/// Gives the player's name room for a second line if no team's name stands below.
void ParticipantView::GiveNameRoom(bool isAlone) {
    Object* name = _playerName->Owner();
    // The original height is measured once, with 0 meaning not yet measured. Otherwise each call
    // would add to the last result: with a height of 30 and a team line of 20, two calls would
    // give 50 and then 70 instead of 50 both times.
    if (_nameHeight == 0) _nameHeight = name->Size().y;
    name->SetHeight(_nameHeight + (isAlone ? _teamName->Owner()->Size().y : 0));
    _playerName->SetWrap(isAlone);
}

// Place 2, if it is within `Medals`, loads "races/medal_2" and also shows the number. A place
// without a medal leaves the text empty unless `always` is true.
void ParticipantView::ShowPlace(int place, bool always) {
    const bool hasMedal = place >= 1 && place <= Medals;
    Util::SetActive(_medal.Get(), hasMedal);
    if (_medal && hasMedal) _medal->SetPicture(Picture::Load("races/medal_" + std::to_string(place)));
    if (_place) _place->Set(hasMedal || always ? std::to_string(place) : "");
}
