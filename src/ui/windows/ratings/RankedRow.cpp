/*
 * Fills the parts that all ranking rows share. Subclasses call SetPlace(), SetScore() and either
 * ShowPlayer() or ShowTeam(). Both of these end in ShowEmblem(), which loads the emblem and also
 * connects the buttons that lead to the team's window.
 */
#include "ui/windows/ratings/RankedRow.h"

#include "core/Game.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "profile/UserData.h"
#include "social/teams/GlobalCommunities.h"
#include "social/teams/UserCommunity.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/framework/windows/ButtonHint.h"
#include "ui/framework/windows/HintFactory.h"
#include "ui/hud/profile/ForeignText.h"
#include "ui/hud/profile/UserProfileView.h"

COMPONENT_FIELDS(RankedRow, FIELD(_place), FIELD(_nameText), FIELD(_score), FIELD(_medals), FIELD(_ownBack),
                 FIELD(_profileView), FIELD(_emblem), FIELD(_detail));

void LeaderboardHintView::SetToCommunity(const Object* source, int teamId) {
    if (auto* hint = HintFactory::Create<ButtonHint>())
        hint->Show(source, Game::Localize("view_team"),
                   {nullptr, [teamId] { GlobalCommunities::ShowInfo(teamId); }});
}

// A medal replaces the number. With three medals, place 2 shows the second medal and an empty
// text, while place 4 gives medal 0, which hides all medals and shows "4".
void RankedRow::SetPlace(int place, bool withMedal) {
    const int medal = withMedal && place <= std::ssize(_medals) ? place : 0;
    for (int i = 0; i < std::ssize(_medals); ++i) _medals[i]->SetActive(i + 1 == medal);
    _place->Set(medal > 0 ? "" : std::to_string(place));
}

void RankedRow::SetScore(int score) {
    _score->Set(std::to_string(score));
}

void RankedRow::ShowPlayer(UserData* user, const ServerCommunityBySearch* team) {
    _ownBack->SetActive(user->IsCurrent());
    _profileView->Owner()->SetActive(true);
    _profileView->SetUser(user);
    ForeignText::Show(_nameText, user->Name());
    ForeignText::Gild(_nameText, user, Material("brown"));
    // A player without a team has no line below the name. It is switched on again when the row is
    // reused for a player with a team.
    _detail->Owner()->SetActive(team);
    if (team) ForeignText::Show(_detail, team->Name);
    ShowEmblem(team);
}

// Leaves _detail alone, so the caller has to fill that line itself.
void RankedRow::ShowTeam(const ServerCommunityBySearch& team) {
    _ownBack->SetActive(team.Id == Game::User->Community->Id());
    // The row has no player's picture here, but the same object may be used by ShowPlayer()
    // elsewhere.
    _profileView->Owner()->SetActive(false);
    ForeignText::Show(_nameText, team.Name);
    ShowEmblem(&team);
}

void RankedRow::SetEmblemShown(bool isShown) {
    _emblem->Owner()->SetActive(isShown);
}

void RankedRow::ShowEmblem(const ServerCommunityBySearch* team) {
    // A team without an image of its own gets the default emblem, as does a player without a team.
    if (team && team->Img)
        IconPlacer::LoadEmblem(_emblem, CommunityEmblem{*team->Img}.Path(), true);
    else
        IconPlacer::LoadFromAssets(_emblem, CommunityEmblem::DEFAULT, true, true, true);
    // Covers the button on the emblem and the one on the row itself; either may be absent.
    for (auto* button : {_emblem->Get<BasicButton>(), Get<BasicButton>()}) {
        if (!button) continue; // only a team's whole row is a button
        button->SetTouchable(team);
        // The lambda takes a copy of the id, because the team's record needn't outlive this call.
        // The id 0 stands for no team, and the button can't be touched then.
        button->SetOnClick(this, [this, id = team ? team->Id : 0] {
            LeaderboardHintView::SetToCommunity(_emblem->Owner(), id);
        });
    }
}
