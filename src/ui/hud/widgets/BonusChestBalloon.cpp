/*
 * Flies a bonus chest's balloon in from one canvas height below its resting place and later out at
 * the top. The handlers in KNOWN look up the HUD on each request, so a request that comes while
 * there is no HUD has no effect. Show fills the balloon and starts the flight, Hide starts the
 * flight out, and Dispose ends the cycle. _current stays set until Dispose, while _isVisible is
 * already false on the way out; the two together tell Show whether to start, ignore or queue a
 * request.
 */
#include "ui/hud/widgets/BonusChestBalloon.h"

#include "config/items/Item.h"
#include "core/Game.h"
#include "core/TextFormatting.h"
#include "engine/device/Screen.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/CanvasGroup.h"
#include "profile/UserData.h"
#include "profile/rewards/UserBonusChestData.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"

COMPONENT_FIELDS(BonusChestBalloon, FIELD(_balloons));

namespace {
/// The text for a reward: "+45", or "+15m" for an item that lasts 15 minutes.
std::string Gain(const ItemCount& reward) {
    const Item* item = reward.Item();
    if (!item || !item->TimeItem()) return "+" + std::to_string(reward.Count);
    // The item's time is multiplied by the count, so two items of 15 minutes show half an hour in
    // all.
    return "+" + TextFormatting::GetCharNumericTime(item->ValueToTime() * reward.Count, true, 1);
}

BonusChestBalloon* OfHud() {
    return Game::HUD && Game::HUD->Content ? Game::HUD->Content->BonusChestBalloon.Get() : nullptr;
}

// The array is there for its initialisers, which register the handlers at program start.
const bool KNOWN[] = {
    UserBonusChestData::IsBalloonVisible.Answer([] { return OfHud() && OfHud()->IsVisible(); }),
    UserBonusChestData::ShowBalloon.Answer([](const BonusChestSettings* settings) {
        if (OfHud() && settings) OfHud()->Show(settings);
    }),
    UserBonusChestData::HideBalloon.Answer([] {
        if (OfHud()) OfHud()->Hide();
    }),
};
} // namespace

void BonusChestBalloon::OnCreated() {
    _touches = Owner()->GetOrAdd<CanvasGroup>();
}

void BonusChestBalloon::Show(const BonusChestSettings* settings) {
    const auto kind = static_cast<std::size_t>(settings->Type);
    // A request is dropped, not queued, while a balloon is visible. With three balloons, a type of
    // 3 is ignored too.
    if (_isVisible || kind >= _balloons.size()) return;
    // Here the old balloon is still flying out. Only the latest request is kept.
    if (_current) {
        _next = settings;
        return;
    }
    _isVisible = true;
    _current = _balloons[kind];
    _current->Owner()->SetActive(true);
    _current->SetOnClick(this, [settings] { Game::User->BonusChest->TryShowBonusWindow(settings); });
    if (settings->RewardCount() > 0) _current->SetText(Gain(settings->Reward().front()));
    Owner()->SetAnchoredPosition({0, -Screen::CanvasSize().y});
    FlyTo(0, FLY_DURATION).OnComplete(this, [this] { _touches->blocksTouches = true; });
}

void BonusChestBalloon::Hide() {
    // Hide also cancels a queued balloon, even when nothing is visible.
    _next = nullptr;
    if (!std::exchange(_isVisible, false)) return;
    _current->RemoveOnClick();
    FlyTo(Screen::CanvasSize().y, FLY_OUT_DURATION).OnComplete(this, [this] {
        // Dispose clears _next, so it is copied first. Show must come after Dispose, because it
        // would only queue the chest again while _current is set.
        const BonusChestSettings* next = _next;
        Dispose();
        if (next) Show(next);
    });
}

Tween BonusChestBalloon::FlyTo(float y, float seconds) {
    _touches->blocksTouches = false;
    _flight.Kill();
    return _flight = AnchoredMoveTween(Owner(), {0, y}, seconds);
}

void BonusChestBalloon::Dispose() {
    _flight.Kill();
    _next = nullptr;
    _isVisible = false;
    if (!_current) return;
    _current->SetText("");
    std::exchange(_current, nullptr)->Owner()->SetActive(false);
}
