/*
 * Fills a chat entry with its sender, text and age, and turns seconds into the localized texts for
 * ages and last visits. Redraw also fits the entry's height to the text and raises Resized when
 * that height changes, while OnSecond renews the age alone. The static functions build on one
 * another: a point in time becomes a duration, and GetElapsedTimeText words it.
 */
#include "ui/windows/teams/chat/ChatBaseMessageView.h"

#include "core/Game.h"
#include "core/TextFormatting.h"
#include "core/Utils.h"
#include "engine/ui/Text.h"
#include "foundation/GameTime.h"
#include "profile/UserData.h"
#include "ui/hud/profile/ForeignText.h"
#include "ui/hud/profile/UserAvatarView.h"

COMPONENT_FIELDS(ChatBaseMessageView, FIELD(userName).Optional(), FIELD(text), FIELD(timeText).Optional(),
                 FIELD(avatar).Optional());

namespace {
constexpr int Minute = 60, Hour = 3600;
constexpr int MostLetters = 200;
} // namespace

void ChatBaseMessageView::Redraw() {
    // Names have coloured letters, because white ones would be hard to read on a light bubble.
    if (userName) ShowSender(userName, Material("green"), Material("red"));
    if (UserData* sender = Message().UserDataSender(); avatar && sender) avatar->SetUser(sender);
    text->Set(ForeignText::Line(Message().Text(), MostLetters));

    // The text's box is stretched with the entry, so both change by the same height.
    const Vector2 box = text->Owner()->Size();
    // The difference can be negative: a text that needs 40 in a box of 60 makes the entry 20
    // lower. Differences below 1 are ignored, so they don't raise Resized.
    const float missing = text->PreferredSize(box.x).y - box.y;
    if (std::abs(missing) < 1) return;
    Owner()->SetHeight(Owner()->Size().y + missing);
    Resized.Raise();
}

void ChatBaseMessageView::OnSecond() {
    if (timeText) timeText->Set(GetElapsedTimeFromSendTimeLocalized(Message().Time()));
}

std::string ChatBaseMessageView::GetElapsedTimeText(std::int64_t seconds) {
    // Two hours and ten minutes get two units, five hours get one, and 26 hours get two again.
    // From 24 to 25 hours there is one unit, as the hours beside the day would be zero.
    const bool needsTwoParts = seconds < 3 * Hour || (seconds > 25 * Hour && seconds < 48 * Hour);
    return TextFormatting::GetCharNumericTime(seconds, false, needsTwoParts ? 2 : 1);
}

std::string ChatBaseMessageView::GetElapsedTimeLocalized(std::int64_t seconds) {
    return seconds > Minute ? GetElapsedTimeText(seconds) : Game::Localize("chat_just_one");
}

std::string ChatBaseMessageView::GetElapsedTimeFromSendTimeLocalized(std::int64_t sendTime) {
    // A send time ahead of this clock counts as now, which gives an age of 0 instead of a negative
    // one.
    return GetElapsedTimeLocalized(GameTime::Now() - std::clamp<std::int64_t>(sendTime, 0, GameTime::Now()));
}

std::string ChatBaseMessageView::GetOfflineText(std::int64_t seconds) {
    return seconds > Minute ? Utils::Localize("chat_absent_ago", GetElapsedTimeText(seconds))
                            : Game::Localize("chat_just_one");
}

std::string ChatBaseMessageView::GetLastSeenText(std::int64_t now, std::int64_t lastWasOnline) {
    // A last visit of 0 or less counts as online. So does one exactly 300 seconds ago; from 301
    // the player is away.
    const bool isAway = lastWasOnline > 0 && now - lastWasOnline > OFFLINE_INTERVAL;
    return isAway ? GetOfflineText(now - lastWasOnline) : Game::Localize("chat_online");
}
