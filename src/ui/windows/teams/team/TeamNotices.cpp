// Tells players once that a team has removed them or declined their request.
#include "core/Game.h"
#include "core/Screens.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"
#include "social/chat/UserChat.h"
#include "ui/framework/windows/WindowsQueueController.h"
#include "ui/hud/profile/ForeignText.h"

static const bool KNOWN = UserChat::ShowNotice.Answer([](const CommunityNotice& notice) {
    const bool isInvitation = notice.Type == ChatNoticeType::Invite;
    // Invitations are left out here. LastNotice is the time of the latest notice shown, so one
    // with the same or an earlier time is skipped.
    if (isInvitation || notice.Time() <= Game::User->Settings->LastNotice || !Game::WindowsQueueController)
        return;
    const std::string team = notice.Community ? ForeignText::Line(notice.Community->Name) : "";
    // Holds copies, since the notice may be gone when the queue runs this. LastNotice moves only
    // when the window is shown, so a notice that still waits doesn't count as seen.
    const auto show = [time = notice.Time(), team, text = notice.Text()] {
        Game::User->Settings->LastNotice = time;
        return Screens::ShowInfo(team, text, Game::Localize("ok"));
    };
    const std::string name = "team_notice " + std::to_string(notice.Time());
    Game::WindowsQueueController->AddToQueue(WindowsQueueController::Entry(nullptr, show), name);
    Game::WindowsQueueController->Check();
});
