/*
 * Lists the lives waiting among the player's items as Item::LIVE, one row for each, and uses one
 * up when the button in its row is pressed. A callback that runs every second adds rows for lives
 * that arrive while the window is open, and a finished use lowers the row count again. The slider,
 * its text and the note for an empty list all follow the item count, while `_rows` remembers how
 * many of those lives already have a row.
 */
#include "ui/windows/level/lives/FreeLivesWindow.h"

#include "config/Settings.h"
#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "core/Utils.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "foundation/Format.h"
#include "foundation/GameTime.h"
#include "profile/GameChecks.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/UserLivesInfo.h"
#include "social/teams/UserCommunity.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/controls/lists/FadeRowOut.h"
#include "ui/framework/controls/lists/PrototypeList.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/framework/windows/WindowsHolder.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/menu/MenuSlider.h"
#include "ui/hud/profile/ForeignText.h"

COMPONENT_FIELDS(FreeLiveView, FIELD(_userName), FIELD(_btnTake));
COMPONENT_FIELDS(FreeLivesWindow, FIELD(_title), FIELD(_progressText), FIELD(_progressSlider),
                 FIELD(_viewTemplate), FIELD(_progressContainer), FIELD(_descContainer), FIELD(_noLivesDesc),
                 FIELD(_btnTeams));

static const bool KNOWN =
    WindowsHolder::KnowOpener("FreeLivesWindow", []() -> AbstractWindow* { return FreeLivesWindow::Of(); });

static int Gifts() {
    return (*Game::User->Items)[Item::LIVE];
}

static std::string WordsForNone() {
    if (Game::User->Community->HasCommunity()) return Game::Localize("no_free_gifts");
    if (Game::Checks->IsCommunityAvailable()) return Game::Localize("no_free_lives");
    return Utils::Localize("no_free_lives_yet", std::to_string(Game::Settings->LEVEL_NEED_COMMUNITY));
}

void FreeLiveView::Init(const std::string& userName, Callback<bool()> onTake) {
    ForeignText::Show(_userName, userName);
    _btnTake->SetText(Game::Localize("take"));
    // The handler is removed only after `onTake` accepts, so a refused press can be repeated but a
    // life that was taken can't be taken twice from the same row.
    _btnTake->SetOnClick(this, [this, onTake] {
        if (onTake()) _btnTake->RemoveOnClick();
    });
}

FreeLivesWindow* FreeLivesWindow::Of() {
    return Game::Windows->ScreenChange<FreeLivesWindow>(OtherWindows::Close,
                                                        [](FreeLivesWindow* window) { window->Init(); });
}

void FreeLivesWindow::Init() {
    _title->Set(Game::Localize("free_lives_title"));
    // The text with this key is "Teams".
    _btnTeams->SetText(Game::Localize("ask"));
    _btnTeams->SetOnClick(this, &FreeLivesWindow::GoToTeams);
    _btnTeams->Owner()->SetActive(Game::Checks->IsCommunityAvailable());
    UpdateProgress();
    // Nothing else fills in the note for an empty list or creates rows, so the list depends on
    // this callback from the start.
    GameTime::NowAndEverySecond(this, [this] {
        _noLivesDesc->Set(WordsForNone()); // the player can join a team meanwhile
        AddNewGifts();
    });
}

void FreeLivesWindow::AddNewGifts() {
    // Leaving early matters because UpdateProgress restarts the slider's animation, which would
    // otherwise begin anew every second.
    if (_rows >= Gifts()) return;
    // `_rows` is both the number of rows and the index of the next gift: with 2 rows and 5 gifts,
    // the loop makes rows for the senders at 2, 3 and 4.
    for (; _rows < Gifts(); ++_rows) {
        FreeLiveView* row = CopyOfPrototype(_viewTemplate.Get());
        row->Init(Game::User->Lives->GetHelpUser(_rows), {this, [this, row] { return TakeLive(row); }});
    }
    UpdateProgress();
}

void FreeLivesWindow::UpdateProgress() {
    _descContainer->SetActive(Gifts() == 0);
    _progressContainer->SetActive(Gifts() > 0);
    const int most = Game::Settings->COMMUNITY_REQUEST_MAX_ITEMS_LIVES();
    _progressSlider->SetLimits(0, static_cast<float>(most));
    // The previous animation must stop first, or two of them would write to the slider in turn.
    // The new one starts from the value the slider has reached.
    _progress.Kill();
    _progress =
        Tween::Value(_progressSlider, _progressSlider->Value(), static_cast<float>(Gifts()), 1,
                     [this, most](float value) {
                         // Rounding up keeps the text whole while the slider moves: on the way
                         // from 3 to 2, a value of 2.4 still reads as 3.
                         _progressSlider->SetValue(value);
                         _progressText->Set(Format("{}/{}", static_cast<int>(std::ceil(value)), most));
                     })
            .Ease(Easing::InOutCubic);
}

bool FreeLivesWindow::TakeLive(FreeLiveView* row) {
    // With full lives the gift stays in the items and the row keeps its button.
    if (Game::User->Lives->IsMax()) {
        Utils::ShowFloatingText(row->Owner()->Position(), Game::Localize("lives_max"));
        return false;
    }
    FadeRowOut(row->Owner());
    Game::User->Items->ItemUse(Game::Static->Items->Live(), 1).Then(this, [this] {
        // Lowered only after the use has finished. Earlier, with the life still in the item count,
        // AddNewGifts would find one row too few and make another for the same life.
        --_rows;
        UpdateProgress();
    });
    return true;
}

void FreeLivesWindow::GoToTeams() {
    Close();
    Game::HUD->Content->MenuPanel->SelectTab(MenuSlider::TAB_COMMUNITY);
}
