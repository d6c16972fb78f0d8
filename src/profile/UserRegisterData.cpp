/*
 * Keeps the ids and keys of the account and of this installation in a JSON file, with copies in
 * the preferences. `InitCurrent` has to run first: it loads the file and fills empty fields from
 * the copies. `ChangeUid` and `Register` then write both places, so that either can restore the
 * other's loss at the next start. Consent and language live in the preferences alone, and changed
 * device ids are reported to the server.
 */
#include "profile/UserRegisterData.h"

#include "config/store/FileResourcesLoader.h"
#include "core/Game.h"
#include "engine/data/Preferences.h"
#include "engine/device/LastingSecret.h"
#include "net/IServiceProvider.h"
#include "net/operations/UserOperations.h"
#include "profile/UserData.h"

RECORD_FIELDS(RegisterDataFile, KEY("uid", Uid), KEY("auth_key", AuthKey).HiddenInLogs(),
              KEY("muid", MobileUid), KEY("mauth_key", MobileAuthKey).HiddenInLogs());

static constexpr const char* LocaleKey = "locale";
static constexpr const char* ConsentKey = "gdpr";
static constexpr const char* DeviceKey = "device";

// Gives empty keys as long as there is no player with register data.
static const bool KNOWN = AccountKeys::Current.Answer([]() -> AccountKeys {
    if (!Game::User || !Game::User->RegisterData) return {};
    const UserRegisterData& data = *Game::User->RegisterData;
    return {data.Uid(), data.AuthKey(), data.MobileUid(), data.MobileAuthKey()};
});

// --- The account ---

void UserRegisterData::InitCurrent() {
    // If no record can be loaded, an empty one is used, and the preferences may still fill it.
    DataFile = FileResourcesLoader::NoGroup()
                   .TryLoadJsonFromFile<RegisterDataFile>(REGISTER_DATA_FILE)
                   .value_or(RegisterDataFile());
    // Must come before the fields are filled. It deletes the mobile copies in the preferences too,
    // which would otherwise bring the old registration back.
    RegisterCopyAnew();
    bool wasFilled = false;
    const auto fill = [&](std::string& field, const char* key, const char* otherwise = "") {
        if (!field.empty()) return;
        field = Preferences::GetText(key, otherwise);
        wasFilled |= !field.empty();
    };
    // On a first start the uid becomes the default "-1". That counts as filled, so the file is
    // written.
    fill(DataFile.Uid, UID_KEY, UserData::DEFAULT_UID);
    fill(DataFile.AuthKey, AUTH_KEY_KEY);
    fill(DataFile.MobileUid, MOBILE_UID_KEY);
    fill(DataFile.MobileAuthKey, MOBILE_AUTH_KEY_KEY);
    if (wasFilled) SaveFile();
    // The default uid isn't announced.
    if (HasValidUid()) OnChangeUid.Raise(Uid());
}

/// Deletes the registration of this installation if the saved files come from another device. The game then
/// registers anew. Otherwise, the server could take journal records of one device for repeated records of the
/// other.
void UserRegisterData::RegisterCopyAnew() {
    const std::string here = LastingSecret::KeptOfDevice("install");
    // Without a device secret, devices can't be told apart, so nothing is deleted or noted.
    if (here.empty()) return;
    // If no device was noted yet, `here` is compared with itself, and the registration stays.
    if (Preferences::GetText(DeviceKey, here) != here) {
        LogMessage("The saved game comes from another device");
        // Only the mobile id and key go. `Uid` and `AuthKey` stay, so the player keeps the
        // account.
        DataFile.MobileUid.clear();
        DataFile.MobileAuthKey.clear();
        SaveFile();
        Preferences::Delete(MOBILE_UID_KEY);
        Preferences::Delete(MOBILE_AUTH_KEY_KEY);
    }
    // Noted after the deletion, so that the next start on this device keeps its new registration.
    Preferences::SetText(DeviceKey, here);
}

bool UserRegisterData::HasValidUid() const {
    return !Uid().empty() && Uid() != UserData::DEFAULT_UID;
}

void UserRegisterData::ChangeUid(std::string uid, std::string authKey) {
    DataFile.Uid = std::move(uid);
    DataFile.AuthKey = std::move(authKey);
    Preferences::SetText(UID_KEY, Uid());
    Preferences::SetText(AUTH_KEY_KEY, AuthKey());
    Preferences::Flush();
    SaveFile();
    // Raised last, when both places hold the new account, so listeners can already use it.
    OnChangeUid.Raise(Uid());
}

void UserRegisterData::Register(std::string mobileUid, std::string mobileAuthKey, bool needShowGDPR) {
    DataFile.MobileUid = std::move(mobileUid);
    DataFile.MobileAuthKey = std::move(mobileAuthKey);
    NeedShowGDPR = needShowGDPR;
    Preferences::SetText(MOBILE_UID_KEY, MobileUid());
    Preferences::SetText(MOBILE_AUTH_KEY_KEY, MobileAuthKey());
    // A new registration needs a new consent. This call also flushes the preferences, including
    // the two texts set just above.
    SetGDPRConfirmed(false);
    SaveFile();
}

void UserRegisterData::SaveFile() const {
    FileResourcesLoader::NoGroup().SaveJson(REGISTER_DATA_FILE, DataFile);
}

bool UserRegisterData::IsGDPRConfirmed() {
    return Preferences::GetNumber(ConsentKey) > 0;
}

void UserRegisterData::SetGDPRConfirmed(bool confirmed) {
    Preferences::SetNumber(ConsentKey, confirmed);
    Preferences::Flush();
}

std::string UserRegisterData::GetLocale() {
    return Preferences::GetText(LocaleKey);
}

void UserRegisterData::SaveLocale(const std::string& locale) {
    Preferences::SetText(LocaleKey, locale);
    Preferences::Flush();
}

// --- The device's names ---

static void Report(const char* what, const UserNameOperation& operation) {
    LogMessage(what + std::string(" has changed"));
    Game::ServiceProvider->MultiRequest(operation);
}

void UserRegisterData::SetAttributionId(const std::string& id) {
    // The new id is stored before the comparison with the old one, so a repeated call with the
    // same id sends nothing.
    if (std::exchange(_attributionId, id) != id)
        Report("AttributionId", UserNameOperation({.AttributionId = id}));
}

void UserRegisterData::SetAdvertisingId(const std::string& id) {
    if (std::exchange(_advertisingId, id) != id)
        Report("AdvertisingId", UserData::WithLocale(UserNameOperation({.AdvertId = id})));
}

void UserRegisterData::SetCloudMessagingToken(const std::string& token) {
    if (std::exchange(_cloudMessagingToken, token) != token)
        Report("CloudMessagingToken",
               UserData::WithLocale(UserNameOperation({.CloudMessagingToken = token})));
}
