// Requests by which the current player changes name, avatar or language, or deletes the account.

#include "profile/UserData.h"

#include "config/Settings.h"
#include "config/items/StaticProfileItem.h"
#include "core/GameLocalization.h"
#include "core/Locker.h"
#include "engine/data/Unicode.h"
#include "engine/time/Clock.h"
#include "engine/time/DelayedCall.h"
#include "foundation/GameTime.h"
#include "net/QueryErrors.h"
#include "net/operations/LocalSaveOperations.h"
#include "net/operations/UserOperations.h"
#include "platform/analytics/MobileAnalytics.h"
#include "profile/RewardScreens.h"
#include "profile/SendAndApply.h"
#include "profile/UserRegisterData.h"
#include "profile/UserSettings.h"
#include "service/AccountDeletion.h"

// A missing item gives no id at all, so requests built from this leave the field unset.
// `SetAvatar` differs: it turns a missing id into 0.
static std::optional<int> IdOf(const StaticProfileItem* item) {
    return item ? std::optional(item->Id) : std::nullopt;
}

// `FirstName()` never gives an empty name here, so a player without a name is sent with the
// default one, such as "Player_123".
static UserNameOperation NameAndAvatarOf(const UserData& user) {
    return UserData::WithLocale(UserNameOperation({.FirstName = user.FirstName(),
                                                   .LastName = user.LastName,
                                                   .AvatarId = IdOf(user.Avatar),
                                                   .AvatarFrameId = IdOf(user.AvatarFrame)}));
}

UserNameOperation UserData::WithLocale(UserNameOperation operation) {
    // The smaller of the offsets now and in half a year is usually the one without summer time.
    const std::int64_t now = Clock::Utc();
    // 182 days are about half a year, so one of the two moments normally falls outside summer
    // time.
    const std::int64_t halfYear = 182 * GameTime::ONE_DAY_SECONDS;
    operation.RequestObject().Lang = GameLocalization::Locale;
    // The sign is turned round: if the two offsets are 60 and 120 minutes, the smaller is 60 and
    // the request gets -60.
    operation.RequestObject().TimeZoneOffset =
        -std::min(Clock::ZoneOffsetMinutes(now), Clock::ZoneOffsetMinutes(now + halfYear));
    return operation;
}

void UserData::SaveUserNameAndAvatar() const {
    Game::ServiceProvider->MultiRequest(NameAndAvatarOf(*this));
}

Promise<> UserData::SaveUserNameAndAvatarRequest(bool needUpdateFromResponse) const {
    if (needUpdateFromResponse) return SendAndApply(NameAndAvatarOf(*this)).WithoutValue();
    return Game::ServiceProvider->RequestPromise(NameAndAvatarOf(*this)).WithoutValue();
}

// Unlike `NameAndAvatarOf`, this leaves the names unset in the request.
Promise<> UserData::SaveUserAvatarRequest() const {
    return SendAndApply(UserNameOperation({.AvatarId = IdOf(Avatar), .AvatarFrameId = IdOf(AvatarFrame)}))
        .WithoutValue();
}

static const bool KNOWN = GameLocalization::SaveLocale.Answer([] {
    // The device keeps the language even if there is no player or server connection object yet.
    // The steps after the check need both.
    UserRegisterData::SaveLocale(GameLocalization::Locale);
    if (!Game::User || !Game::User->Settings || !Game::ServiceProvider) return;
    Game::User->Settings->SetLangPref(GameLocalization::Locale);
    Game::User->SaveLocale();
});
void UserData::SaveLocale() const {
    Game::ServiceProvider->MultiRequest(WithLocale(UserNameOperation(UserNameOperation::Request())));
}

// The fields `Avatar` and `AvatarFrame` aren't assigned here. The ids go out in two operations,
// which must carry the same values.
void UserData::SetAvatar(const StaticProfileItem* avatar, const StaticProfileItem* frame) const {
    const int avatarId = IdOf(avatar).value_or(0);
    const int frameId = IdOf(frame).value_or(0);
    SendAndApply(SaveAvatarOperation(avatarId, frameId));
    Game::ServiceProvider->MultiRequest(UserNameOperation({.AvatarId = avatarId, .AvatarFrameId = frameId}));
}

// `listener` is a parameter by value, so the coroutine keeps its own copy while it waits for the
// id.
static Promise<> TellAdvertisingId(Promise<std::string> listener) {
    const std::string id = co_await MobileAnalytics::GetAdvertisingId();
    listener.ResolveOnce(id);
}

/// The device's advertising id. Empty if the device doesn't tell it within ten seconds.
static Promise<std::string> AdvertisingIdInTime() {
    constexpr float longestWait = 10;
    const auto id = Promise<std::string>::Pending();
    TellAdvertisingId(id);
    // The id and this timer race. Both use `ResolveOnce`, since the slower one finds the promise
    // already resolved.
    DelayedCall::UnscaledWait(longestWait, nullptr).Then(Game::User, [id] { id.ResolveOnce(""); });
    return id;
}

// The text is taken by value because it is used again after the wait. The lock covers only the
// wait for the advertising id, not the request.
Promise<> UserData::RemoveProfile(std::string confirmString) const {
    if (!ValidateConfirmString(confirmString)) co_return;
    LockHold lock = Locker::Hold(REMOVE_PROFILE_LOCK);
    const std::string advertId = co_await AdvertisingIdInTime();
    lock.Release();
    // Noted before the request goes out, so the note exists even if the answer never arrives.
    AccountDeletion::NoteAsked();
    const auto asked = Game::ServiceProvider->RequestPromise(DeleteProfileOperation(confirmString, advertId));
    // A refusal may mean that an earlier request has deleted the account, and that only its answer was lost.
    asked.WithoutValue().Catch([](const Failure& why) {
        if (IsRefusal(why)) AccountDeletion::HasFailed();
        // A missing connection shows no text from here; other failures do.
        const bool isTold = why.Is<NoInternetException>();
        if (why && !isTold) RewardScreens::DropText(Game::Localize("team_request_failed"));
    });
    (co_await asked)->Success ? AccountDeletion::Complete() : AccountDeletion::Forget();
}

// The configured word is lowered but the typed one isn't, so "Delete" doesn't match "delete". The
// test for an empty text keeps an empty input from matching if no word is configured.
bool UserData::ValidateConfirmString(const std::string& confirm) {
    return !confirm.empty() &&
           confirm == ToLower(Game::Settings->GetDeleteConfirmStringForLang(GameLocalization::Locale));
}
