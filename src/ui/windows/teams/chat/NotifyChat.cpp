/*
 * Picks the badge's colour and text from the first case that applies: teams unavailable, no team
 * or no network, something to ask for, and last what waits in the chat. Recompute() runs when
 * HasNotify reports a change and once a second, and passes its result to UpdateNotify(), which
 * starts a fade only for a new colour.
 */
#include "ui/windows/teams/chat/NotifyChat.h"

#include "config/SoundManager.h"
#include "core/Game.h"
#include "engine/ui/Text.h"
#include "foundation/GameTime.h"
#include "foundation/TweenUtils.h"
#include "net/GameNetwork.h"
#include "profile/GameChecks.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"
#include "social/chat/UserChat.h"
#include "social/teams/UserCommunity.h"
#include "ui/windows/teams/chat/ChatItemRequestBtn.h"

COMPONENT_FIELDS(NotifyChat, FIELD(_badge), FIELD(_bgGreen), FIELD(_bgRed), FIELD(_text));

void NotifyChat::OnStart() {
    if (!Game::User || !Game::User->Community) return;
    Game::User->Community->Chat->HasNotify.Subscribe(this, [this](bool) { Recompute(); });
    // The chat doesn't report every change that matters here, such as the end of the pause after a request.
    GameTime::EverySecond(this, [this] { Recompute(); });
}

void NotifyChat::Recompute() {
    if (!Game::User || !Game::Checks->IsCommunityAvailable()) return UpdateNotify(NotifyType::None, "");
    const bool isMember = UserCommunity::OwnTeam();
    if (!isMember || !Game::Network || !Game::Network->IsOnline()) {
        // -1 stands for no earlier count, so the first count after joining a team or going online
        // plays no sound. After that, a change from 3 to 4 sounds the alarm, and one from 4 to 2
        // doesn't.
        _lastOtherCount = -1;
        const bool invites = !isMember && !Game::User->Settings->WasCommunityJoinRewardWindowShown;
        return UpdateNotify(invites ? NotifyType::Green : NotifyType::None, "!");
    }

    const UserChat* chat = Game::User->Community->Chat;
    const int toAsk = ChatItemRequestBtn::IsReady(true) +
                      (Game::Checks->IsCollectionsAvailable() && ChatItemRequestBtn::IsReady(false));
    const int waiting =
        chat->AllRequestsCount() + chat->OtherOfferTeamRewardCount() + chat->GetCommunityGiftsCount();
    // This comes before the return for the green number, so the alarm also sounds while that
    // number is shown instead of the red one.
    if (const int before = std::exchange(_lastOtherCount, waiting);
        before >= 0 && before < waiting && Game::Sound)
        Game::Sound->PlaySoundChatAlarm();
    if (toAsk > 0) return UpdateNotify(NotifyType::Green, std::to_string(toAsk));
    UpdateNotify(waiting > 0 ? NotifyType::Red : NotifyType::None, std::to_string(waiting));
}

void NotifyChat::UpdateNotify(NotifyType type, const std::string& text) {
    _text->Set(text);
    _badge->SetActive(type != NotifyType::None);
    if (!_badge->Active()) return; // SetAlphaTween can't fade inactive objects
    // Hiding the badge leaves _lastType as it was, so a badge that returns in the same colour
    // needs no new fade.
    if (std::exchange(_lastType, type) == type) return;
    TweenUtils::SetAlphaTween(_bgGreen, type == NotifyType::Green ? 1 : 0, 0.25f);
    TweenUtils::SetAlphaTween(_bgRed, type == NotifyType::Red ? 1 : 0, 0.25f);
}
