#include "ui/windows/teams/chat/UserChatEntryView.h"

#include "core/Game.h"
#include "core/Utils.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Text.h"
#include "foundation/Format.h"
#include "foundation/GameTime.h"
#include "profile/UserData.h"
#include "profile/UserGoldenName.h"
#include "ui/hud/profile/ForeignText.h"
#include "ui/windows/teams/chat/VisibleChatEntries.h"

COMPONENT_FIELDS(UserChatEntryView, FIELD(DestroyAnimationTime));

void UserChatEntryView::Init(UserChatMessage* message) {
    _message = message;
    for (UserData* user : {message->UserDataSender(), message->UserData1(), message->UserData2()})
        if (user)
            user->Updated.Add(this, [this] {
                if (Owner()->Active()) Redraw();
            });
    OnInit();
    Redraw();
    OnSecond();
}

void UserChatEntryView::OnEnabled() {
    _tick = GameTime::EverySecond(this, [this] { Tick(); });
    if (!_message) return;
    OnSecond();
    // The message may have changed while the view was out of sight. Redrawing may change the view's height,
    // so it waits until the caller has gone through its list of views.
    DelayedCall::Tied(this, 0, [this] { Redraw(); });
}

void UserChatEntryView::Tick() {
    if (!_message || !Game::User) return;
    OnSecond();
    if (!VisibleChatEntries::IsMessageNeedDraw(_message) && !std::exchange(_isGoing, true))
        DestroyAnimation();
}

void UserChatEntryView::DestroyAnimation() {
    Utils::DOFade(Owner(), 0, DestroyAnimationTime);
    ScaleTween(Owner(), 0.2f, DestroyAnimationTime).Ease(Easing::InQuad).OnComplete(this, [this] {
        FadedOut.Raise();
    });
}

void UserChatEntryView::ShowSender(Text* name, const Material& own, const Material& others) const {
    ForeignText::Show(name, _message->SenderName());
    ForeignText::Gild(name, _message->UserDataSender(), _message->AuthorSelf() ? own : others);
}

void UserChatEntryView::ShowHeader(Text* header, const std::string& action) const {
    const UserData* sender = _message->UserDataSender();
    const std::string nickname = ForeignText::Line(_message->SenderName());
    // A golden name has the header's own material, so the brown material ends before the name and begins
    // again after it.
    const std::string name = sender && sender->GoldenName->IsGoldenName()
                                 ? Format("</material>{}<material=brown>", nickname)
                                 : Format("<material={}>{}</material>",
                                          _message->AuthorSelf() ? "white_salad" : "white_red", nickname);
    ForeignText::Gild(header, sender);
    header->Set(Format("<material=brown>{}</material>",
                       Utils::Localize(action, Format("<size=160%>{}</size> ", name))));
}
