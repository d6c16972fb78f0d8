/*
 * Rereads the player's lives once a second and whenever they change, and shows their number, a
 * status and the spare lives. Both signals and the first fill go through Update, which hands the
 * number to SetAmount and from there to the base class with its pulse. The two subscriptions last
 * from OnEnabled to OnDisabled.
 */
#include "ui/hud/counters/LivesPanel.h"

#include "config/items/Item.h"
#include "core/Game.h"
#include "core/TextFormatting.h"
#include "engine/ui/Text.h"
#include "foundation/GameTime.h"
#include "profile/GameChecks.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/UserLivesInfo.h"
#include "ui/framework/windows/WindowsHolder.h"

COMPONENT_FIELDS(LivesPanel, FIELD(_text), FIELD(_extraLives), FIELD(_plusButton));

namespace {
constexpr std::int64_t Endless = std::numeric_limits<std::int32_t>::max();

std::string StatusOf(const UserLivesInfo& lives) {
    if (!lives.IsEndless() && lives.IsMax()) return Game::Localize("lives_full");
    const std::int64_t left =
        lives.IsEndless() ? GameTime::Until(lives.EndlessTimer()) : lives.TimeLeftForEnergy();
    return TextFormatting::GetNumericTime(left, false, true);
}
} // namespace

void LivesPanel::OnEnabled() {
    if (!Game::User) return;
    _tick = GameTime::EverySecond(this, [this] { Update(true); });
    _changes = Game::User->Lives->Updated.Add(this, [this] { Update(true); });
    // Not animated, so a number that changed while the panel was disabled causes no pulse.
    Update(false);
}

void LivesPanel::OnDisabled() {
    _tick.End();
    _changes.End();
}

void LivesPanel::Update(bool anim) {
    if (!Game::User || !Game::User->Lives) return;
    SetAmount(Game::User->Lives->TotalCount(), anim);
    _text->Set(StatusOf(*Game::User->Lives));
    const int kept = (*Game::User->Items)[Item::LIVE];
    _extraLives->Set(std::to_string(kept));
    _extraLives->Owner()->Parent()->SetActive(kept > 0);
}

void LivesPanel::SetAmount(std::int64_t count, bool anim) {
    // Endless lives count as the largest 32-bit number, so going from 5 lives to endless is a rise
    // and pulses the icon. The base class writes that number as digits, so the sign has to replace
    // them afterwards.
    if (Game::User->Lives->IsEndless()) count = Endless;
    ResourcePanel::SetAmount(count, anim);
    if (count == Endless) amount->Set("∞");
    _plusButton->SetActive(count < Game::User->Lives->Max());
}

void LivesPanel::OnAddClick() {
    if (Game::User->Lives->IsMax() || Game::User->Lives->IsEndless()) // the player needs no more lives now
        WindowsHolder::Open("FreeLivesWindow");
    else
        GameChecks::ShowNoMoreLives();
}
