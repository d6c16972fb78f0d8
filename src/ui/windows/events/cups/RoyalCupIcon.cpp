/*
 * Drives the icon of the royal cup: its alarm, its countdown with the player's rank, and the
 * window that may follow a drop. Each method allows for an icon without a cup.
 */
#include "ui/windows/events/cups/RoyalCupIcon.h"

#include "core/TextFormatting.h"
#include "engine/ui/Text.h"
#include "events/cups/UserCupBase.h"
#include "ui/windows/events/cups/RoyalCupWindow.h"

COMPONENT_FIELDS(RoyalCupIcon);

bool RoyalCupIcon::NeedShowAlarm() const {
    const auto* cup = DataAs<UserRoyalCup>();
    return cup && (!cup->IsAvailable() || !cup->IsInited());
}

void RoyalCupIcon::OnTimer() {
    EventIcon::OnTimer();
    const auto* cup = DataAs<UserRoyalCup>();
    if (!cup) return;
    if (cup->IsAvailable()) timeText->Set(TextFormatting::GetCharNumericTime(cup->TimeLeft(), true, 2, true));
    // A place of 0 or less counts as no rank and clears the text.
    SetRank(cup->Room.Place() > 0 ? std::to_string(cup->Room.Place()) : "");
}

Promise<> RoyalCupIcon::AfterDrop() {
    auto* cup = DataAs<UserRoyalCup>();
    return AbstractWindow::WhenClosed(cup && cup->Room.Scores() == 1 ? RoyalCupWindow::Of(cup) : nullptr);
}
