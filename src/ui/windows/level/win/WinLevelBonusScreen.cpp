/*
 * Shows the result of a bonus level: a jackpot with an open chest, or a mouse that fits the
 * outcome. `Of` runs Begin and Init on the new window, and Init lets CustomizeWindow choose
 * between them. The choice is kept in `_currentMouse`, which OpenAnimation reads after the delay
 * set in Begin. On closing, the rewards fly once the menu is due.
 */
#include "ui/windows/level/win/WinLevelBonusScreen.h"

#include "config/SoundManager.h"
#include "config/levels/LevelData.h"
#include "core/ChipType.h"
#include "core/Game.h"
#include "engine/ui/Text.h"
#include "foundation/AbstractAnimationController.h"
#include "foundation/Format.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(WinLevelBonusScreen, FIELD(_title), FIELD(_jackpotTitle), FIELD(_cashBoxTitle),
                 FIELD(_coinsCount), FIELD(_mouseBonusText), FIELD(_btnContinue), FIELD(_mouseBonusPanel),
                 FIELD(_chestAnim), FIELD(_mouseHaveRewardAnim), FIELD(_mouseLoseAnim), FIELD(_mouseCashbox));

WinLevelBonusScreen* WinLevelBonusScreen::Of(const BaseApiResponse& resp, Keep<GameStats> stats,
                                             Callback<> onContinueClick, Callback<Promise<>()> beforeClose) {
    return Game::Windows->ScreenChange<WinLevelBonusScreen>(
        OtherWindows::Close, [&](WinLevelBonusScreen* window) {
            // Begin must come first, because Init reads the `_stats` that it stores.
            window->Begin(resp, stats, onContinueClick, beforeClose);
            window->Init();
        });
}

void WinLevelBonusScreen::Init() {
    const int opened = _stats->GetChipCollectedCount(ChipType::CASHBOX);
    if (Game::Sound) opened > 0 ? Game::Sound->PlaySoundWinGameBonus() : Game::Sound->PlaySoundWinGame();
    _title->Set(Game::Localize("bonus_level"));
    _coinsCount->Set(std::to_string(_stats->Money));
    _btnContinue->SetText(Game::Localize("continue"));
    _btnContinue->SetOnClick(this, [this] {
        // Tested before the lock: Close ignores a tap that comes too early, and the button would
        // otherwise stay locked.
        if (!TakesTaps()) return;
        _btnContinue->SetLock(true);
        Close();
    });
    CustomizeWindow(opened, _stats->LevelData->ChipsCount(ChipType::CASHBOX));
}

void WinLevelBonusScreen::CustomizeWindow(int opened, int all) {
    // Opening 5 of 5 is a jackpot if there is money. 0 of 0 with money counts too, so the text for
    // an empty level needs both no cash boxes and no money.
    const bool isJackpot = opened == all && _stats->Money > 0;
    _jackpotTitle->Set(Game::Localize(isJackpot ? "jackpot" : "reward"));
    _mouseBonusPanel->SetActive(!isJackpot);
    // `_currentMouse` stays unset on this path; OpenAnimation takes that as the sign to play the
    // chest.
    if (isJackpot) return _cashBoxTitle->Set(Game::Localize("reward"));

    _currentMouse = opened > 0 ? _mouseHaveRewardAnim : _mouseLoseAnim;
    _mouseBonusText->Set(opened > 0 ? Game::Localize("bonus_level_win", {Format("{}/{}", opened, all)})
                                    : Game::Localize(all > 0 ? "bonus_level_lose" : "bonus_level_empty"));
}

void WinLevelBonusScreen::OpenAnimation() {
    if (!_currentMouse) {
        _chestAnim->Owner()->SetActive(true);
        _chestAnim->PlaySequence({"open", "idle_open"}, true);
        return;
    }
    _currentMouse->Owner()->SetActive(true);
    _currentMouse->PlaySequence({"in", "idle"}, true);
    _mouseCashbox->Play("lose", true);
}

Promise<> WinLevelBonusScreen::CloseAnimation() {
    co_await WaitForMenu();
    DropRewards({}, true);
}
