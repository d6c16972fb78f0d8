/*
 * Loads the player's team if there is one, then opens the window and fills it in. Init sets what
 * stays as it is while the window is open, such as the progress, while UpdateVisual sets the name
 * and picture and runs through the subscription to the current screen. The team plate can change
 * in two ways: for the player at this device a check every second picks up a different team, and
 * UpdateVisual hides the plate once the profile has no team.
 */
#include "ui/windows/menu/profile/UserProfileWindow.h"

#include "core/Game.h"
#include "engine/data/NumberText.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/Text.h"
#include "events/GlobalData.h"
#include "events/leagues/GlobalLeagues.h"
#include "foundation/TextUtils.h"
#include "profile/UserData.h"
#include "profile/UserGoldenName.h"
#include "profile/UserInfoStats.h"
#include "social/teams/GlobalCommunities.h"
#include "social/teams/UserCommunity.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/framework/controls/texts/TextHolder.h"
#include "ui/framework/windows/ButtonHint.h"
#include "ui/framework/windows/HintFactory.h"
#include "ui/framework/windows/Loader.h"
#include "ui/framework/windows/OpenWindowUpdates.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/profile/ForeignText.h"
#include "ui/hud/profile/UserAvatarView.h"
#include "ui/hud/profile/UserInfoStatsView.h"
#include "ui/windows/menu/profile/ChangeProfileWindow.h"

COMPONENT_FIELDS(UserProfileWindow, FIELD(_title), FIELD(_userName), FIELD(_avatar), FIELD(_community),
                 FIELD(_regDate), FIELD(_levelBig), FIELD(_level), FIELD(_league), FIELD(_statsView),
                 FIELD(_leagueStats), FIELD(_communityButton), FIELD(_editProfile));

Promise<> UserProfileWindow::Of(UserData* userData) {
    if (!userData) userData = Game::User;
    const Keep<UserData> user = userData;
    Keep<GlobalCommunity> team;
    if (user->Community->HasCommunity()) {
        const auto loading = Game::Global->Communities->GetCommunity(user->Community->Id());
        // Shared with the loader's callback, which can set it while this coroutine is suspended.
        const auto isGivenUp = std::make_shared<bool>(false);
        // A team that is already loaded needs no loader, so the window opens without showing one.
        if (loading.IsPending()) {
            Game::Loader->Show({user, [isGivenUp] { *isGivenUp = true; }});
            co_await loading.Finally([] { Game::Loader->Hide(true); });
        }
        // A player who gave up gets no window even if the team arrives afterwards. A failed load
        // ends here too.
        if (*isGivenUp || !loading.IsResolved()) co_return;
        team = loading.Get();
    }
    const auto init = [&](UserProfileWindow* window) {
        window->Init(user);
        window->ShowTeam(team);
    };
    co_await WhenClosed(Game::Windows->ScreenChange<UserProfileWindow>(OtherWindows::Minimize, init));
}

void UserProfileWindow::Init(UserData* userData) {
    _user = userData;
    // Must be read before UpdateVisual can turn a golden name white, or the normal colour would be
    // lost.
    _nameColor = _userName->color;
    _title->Set(Game::Localize("profile"));
    _editProfile->Owner()->SetActive(_user->IsCurrent());
    _editProfile->SetOnClick([] { ChangeProfileWindow::Of(); });
    ShowRegistrationDate();
    ShowProgress();
    // A team can accept the player while the window is open. `Follow` isn't used, because it ignores taps for
    // a moment after each change.
    if (_user->IsCurrent())
        OpenWindowUpdates::EverySecond(this, [this, shown = Keep(UserCommunity::OwnTeam())]() mutable {
            const Keep team = UserCommunity::OwnTeam();
            // The exchange stores the current team and returns the one of the previous check, so
            // the plate is filled in again only after a change.
            if (std::exchange(shown, team) != team) ShowTeam(team);
        });
    // The player can have changed the profile in another window.
    Game::Windows->CurrentScreen.Subscribe(this, [this](const Ref<AbstractWindow>&) { UpdateVisual(); });
}

void UserProfileWindow::ShowTeam(const GlobalCommunity* team) {
    _community->Owner()->SetActive(team != nullptr);
    if (!team) return;
    IconPlacer::LoadEmblem(_community->Icon(), team->EmblemPath());
    // Gives the label its final width, because the name is cut to fit.
    Layouts::RebuildNow(_community->Owner()->Parent());
    ForeignText::Show(_community->Owner()->FirstBelow<Text>(), team->Name);
    // Captures the id and not the team, so the callback doesn't depend on how long the team object
    // lives.
    const Callback<> showTeam{this, [id = team->Id] { GlobalCommunities::ShowInfo(id); }};
    _communityButton->SetOnClick(this, [this, showTeam] {
        if (auto* hint = HintFactory::Create<ButtonHint>())
            hint->Show(_communityButton->Owner(), Game::Localize("view_team"), showTeam);
    });
}

void UserProfileWindow::ShowRegistrationDate() {
    // A missing date counts as 0, and 0 hides the plate. The text is still set then, but on a
    // hidden object.
    const std::time_t time = _user->InfoStats->UserRegistrationDate.value_or(0);
    _regDate->Owner()->SetActive(time != 0);
    std::tm date{};
    // Converts to UTC, so the date doesn't depend on the time zone of the device.
    gmtime_r(&time, &date);
    _regDate->SetText(DateText(date, Game::Localize("reg_date_format")));
}

void UserProfileWindow::ShowProgress() {
    const UserInfoStats& stats = *_user->InfoStats.Get();
    // Two records of the score exist, and the higher one counts: with 0 and 120, the plate shows
    // 120.
    const int leagueScore = std::max(_user->LeagueScores(), stats.GetStatValue(StatType::league_score));
    // Players who have joined a league see their own plate even with a score of 0. For others, a
    // score above 0 is needed.
    const bool showsLeague = leagueScore > 0 || (_user->IsCurrent() && GlobalLeagues::Joined());
    // Past scores are enough here. With a current score of 0 and 300 in all, the league plate
    // stays hidden but the league statistics are shown.
    const bool knowsLeague = showsLeague || stats.GetStatValue(StatType::league_all_score) > 0;

    const auto show = [](CaptionedTextHolder* plate, bool isShown, const char* caption, int value) {
        plate->Owner()->SetActive(isShown);
        plate->SetCaption(Game::Localize(caption));
        plate->SetText(std::to_string(value));
    };
    // The big level plate and the normal one exclude each other: the big one fills in when there
    // is no league plate beside it.
    show(_levelBig, !showsLeague, "levels", _user->Level());
    show(_level, showsLeague, "levels", _user->Level());
    show(_league, showsLeague, "league", leagueScore);
    _statsView->Init(&stats, !knowsLeague && _user->IsCurrent());
    _leagueStats->SetActive(knowsLeague);
}

void UserProfileWindow::UpdateVisual() {
    // The player can have left the team in another window.
    if (!_user->Community->HasCommunity()) ShowTeam(nullptr);
    _avatar->SetUser(_user);
    ForeignText::Show(_userName, _user->FirstName());
    const bool isGolden = _user->GoldenName->IsGoldenName();
    // The name can turn golden or stop being so between two calls, so both the colour and the
    // shine are set again in either case.
    _userName->color = isGolden ? Color(1, 1, 1) : _nameColor;
    if (isGolden)
        TextUtils::MakeGoldenShineText(_userName);
    else
        TextUtils::RemoveGoldenShineText(_userName);
}
