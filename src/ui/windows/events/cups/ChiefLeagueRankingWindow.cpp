/*
 * Shows the ranking of the league that the player has joined, with up to two prize items in a row.
 * Init fills the list, subscribes to the league's updates and starts a countdown that closes the
 * window at the end of the room's time. The first fill and the later ones go through UpdateLeague,
 * which closes the window if no league is joined.
 */
#include "ui/windows/events/cups/ChiefLeagueRankingWindow.h"

#include "config/items/Item.h"
#include "core/Game.h"
#include "core/TextFormatting.h"
#include "engine/ui/Text.h"
#include "events/GlobalData.h"
#include "events/leagues/GlobalLeague.h"
#include "events/leagues/GlobalLeagues.h"
#include "foundation/ObservableUtils.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/controls/items/ItemCountView.h"
#include "ui/framework/windows/HintFactory.h"
#include "ui/framework/windows/TextHint.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(ChiefLeagueRankingElement, FIELD(_firstReward), FIELD(_secondReward), FIELD(_rewardButton),
                 FIELD(goldIcons));
COMPONENT_FIELDS(ChiefLeagueRankingWindow, FIELD(_title), FIELD(_timerText), FIELD(_playersView));

void ChiefLeagueRankingElement::ShowPrize(int place, const std::vector<ItemCount>& prize) {
    _firstReward->Owner()->SetActive(!prize.empty());
    _secondReward->Owner()->SetActive(prize.size() > 1);
    if (prize.empty()) return;
    const bool isGold = prize[0].Item() && prize[0].Item()->IsMoney1() && !goldIcons.empty();
    // Places count from 1. With three icons, place 2 takes index 1, and place 7 takes min(7, 3) -
    // 1 = 2, the last icon.
    _firstReward->SetItemCount(prize[0],
                               isGold ? goldIcons[std::min<std::size_t>(place, goldIcons.size()) - 1] : "");
    if (prize.size() < 2) return;
    _secondReward->SetItemCount(prize[1]);
    // The item is read at the tap, not captured here, so a row that is reused for another prize
    // shows the right description.
    _rewardButton->SetOnClick(this, [this] {
        auto* hint = HintFactory::Create<TextHint>();
        if (hint && _secondReward->GetItem())
            hint->Show(_rewardButton->Owner(), _secondReward->GetItem()->Description());
    });
}

ChiefLeagueRankingWindow* ChiefLeagueRankingWindow::Of() {
    return Game::Windows->ScreenChange<ChiefLeagueRankingWindow>(
        OtherWindows::Minimize, [](ChiefLeagueRankingWindow* window) { window->Init(); });
}

void ChiefLeagueRankingWindow::Init() {
    _title->Set(Game::Localize("chef_league_title"));
    UpdateLeague();
    // Without a league, UpdateLeague has just closed the window, and Joined() below would be null.
    if (IsClosing()) return;
    Game::Global->Leagues->Updated.Add(
        this, [this] { Streams::NextFrame().Then(this, [this] { UpdateLeague(); }); });
    // Read once and captured by value, so the countdown doesn't depend on the league object
    // staying alive.
    const std::int64_t end = GlobalLeagues::Joined()->Room.RoomTimeEnd;
    ObservableUtils::SetupGameTimer(
        Owner(), end,
        [this, end] { _timerText->Set(TextFormatting::GetCharNumericTime(GameTime::Until(end), true, 2)); },
        [this] { Close(); });
}

void ChiefLeagueRankingWindow::UpdateLeague() {
    // Updates arrive a frame late, when the window may already be closing.
    if (IsClosing() || !Exists()) return;
    const GlobalLeague* league = GlobalLeagues::Joined();
    if (!league) {
        LogMessage("LeagueWindow: no league");
        return Close();
    }
    _playersView->Show(
        league->Room.RatingData, [league](int place) { return league->GetRewardForPlace(place); },
        RankingList::Players::ShownAnew);
}
