/*
 * Draws a member's row and, after a tap on it, a bubble with the actions that the player may take
 * on that member. MayGive() is the one rule behind all of it: it decides whether the row reacts to
 * taps, which buttons the bubble offers and, after the player has confirmed, whether the change is
 * really sent. It looks both people up in the team at each call and doesn't rely on the role in
 * the copied member.
 */
#include "ui/windows/teams/team/CommunityParticipantViews.h"

#include "core/Game.h"
#include "core/Utils.h"
#include "engine/ui/Text.h"
#include "events/GlobalData.h"
#include "profile/UserData.h"
#include "social/teams/GlobalCommunities.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/windows/InfoWindow.h"
#include "ui/hud/profile/ForeignText.h"
#include "ui/hud/profile/UserProfileView.h"

COMPONENT_FIELDS(CommunityInfoParticipantHintView, FIELD(_btnPromote), FIELD(_btnDemote), FIELD(_btnKick));
COMPONENT_FIELDS(CommunityParticipantItemView, FIELD(_button), FIELD(_profileView), FIELD(_ownBack),
                 FIELD(_medals), FIELD(_place), FIELD(_memberName), FIELD(_role), FIELD(_helped),
                 FIELD(_level));

bool CommunityInfoParticipantHintView::MayGive(const CommunityParticipant& member, Roles role) {
    const GlobalCommunity* team = member.Community;
    const CommunityParticipant* me = team ? team->GetMe() : nullptr;
    const CommunityParticipant* other = team ? team->GetParticipantByUid(member.User->Uid()) : nullptr;
    // Players can't act on themselves, and both sides must be found in the team.
    if (!me || !other || me == other) return false;
    if (role == Roles::REMOVED) return me->CanKick(other->Role);
    // Allows only a real change. A co-leader can be demoted (false != true) but not promoted again
    // (true != true); for a pawn it is the other way round.
    return me->CanChangeRole() && (role == Roles::COLEADER) != (other->Role == Roles::COLEADER);
}

// Must cover the same roles as the buttons in SetTo(). With a role missing here, a row could stay
// untouchable although a button would apply.
bool CommunityInfoParticipantHintView::MayDoAnything(const CommunityParticipant& member) {
    return MayGive(member, Roles::COLEADER) || MayGive(member, Roles::PAWN) ||
           MayGive(member, Roles::REMOVED);
}

void CommunityInfoParticipantHintView::SetTo(const Object* toTransform,
                                             const CommunityParticipant& participant) {
    const auto offer = [&](ButtonText* button, const char* label, const char* question, Roles role) {
        // The capture copies the member, so the button still works after the list that the row was
        // filled from has gone.
        SetUpButton(button, label, this, [=, this] { Ask(question, participant, role); });
        button->Owner()->SetActive(MayGive(participant, role));
    };
    // Removes the bubble of the previous member first. If nothing is allowed for this one, it
    // stays hidden.
    Hide();
    if (!MayDoAnything(participant)) return;
    offer(_btnPromote, "cmnt_promote", "cmnt_promote_desc", Roles::COLEADER);
    offer(_btnDemote, "cmnt_demote", "cmnt_demote_desc", Roles::PAWN);
    offer(_btnKick, "cmnt_kick", "cmnt_kick_desc", Roles::REMOVED);
    SetPosition(toTransform);
    Show();
}

void CommunityInfoParticipantHintView::Ask(const char* question, const CommunityParticipant& member,
                                           Roles role) {
    Hide();
    InfoWindow* window = InfoWindow::Of(Game::Localize("attention"),
                                        Utils::Localize(question, ForeignText::Line(member.User->Name())));
    if (!window) return;
    const Callback<> give{this, [member, role] {
                              // Asked again, because roles may have changed while the question was
                              // open, for example if the player was demoted.
                              if (MayGive(member, role))
                                  Game::Global->Communities->SetParticipantRole(member, role);
                          }};
    window->AddButton(ButtonTemplate::RedSquareButtonWithText, Game::Localize("no"))
        ->AddButton(ButtonTemplate::GreenSquareButtonWithText, Game::Localize("yes"), nullptr, give)
        ->FinishAddingButtons();
}

void CommunityParticipantItemView::Init(int place, const CommunityParticipant& participant,
                                        CommunityInfoParticipantHintView* hint) {
    UserData* user = participant.User;
    _profileView->SetUser(user);
    _ownBack->SetActive(user->IsCurrent());
    // Place 1 turns on medal 0, place 2 medal 1, and a place beyond the last medal none. The
    // others are turned off explicitly, because rows are reused.
    for (int i = 0; i < std::ssize(_medals); ++i) _medals[i]->SetActive(place == i + 1);
    _place->Set(std::to_string(place));
    ForeignText::Show(_memberName, user->Name());
    ForeignText::Gild(_memberName, user, Material(user->IsCurrent() ? "green" : "brown"));
    _role->Set(participant.CanEditCommunity() ? participant.RoleName() : "");
    // Without a role the name sits at y = 3; with one it moves to 16 to make room. The x position
    // is kept.
    _memberName->Owner()->SetAnchoredPosition(
        {_memberName->Owner()->AnchoredPosition().x, _role->Get().empty() ? 3.f : 16.f});
    _helped->Set(std::to_string(participant.HelpedCount));
    _level->Set(std::to_string(participant.Score()));
    _button->SetOnClick(this, [this, participant, hint = Ref(hint)] { hint->SetTo(Owner(), participant); });
    // Decided when the row is drawn; SetTo() checks again at the tap.
    _button->SetTouchable(CommunityInfoParticipantHintView::MayDoAnything(participant));
}
