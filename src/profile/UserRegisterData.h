#pragma once

#include "engine/core/Event.h"
#include "engine/core/FieldTable.h"

#include <optional>
#include <string>

/// The account of the game, and the registration of this install.
struct RegisterDataFile {
    std::string Uid;
    std::string AuthKey;
    std::string MobileUid;
    std::string MobileAuthKey;

    RECORD(RegisterDataFile);
};

/// Who a player is to the server. Of other players only the uid is known. The current player's account is
/// stored twice, in a file and in the preferences, so that either can be lost; its keys are never logged.
class UserRegisterData : public Counted {
public:
    static constexpr const char* REGISTER_DATA_FILE = "register_data";
    static constexpr const char *UID_KEY = "uid", *AUTH_KEY_KEY = "auth_key", *MOBILE_UID_KEY = "muid",
                                *MOBILE_AUTH_KEY_KEY = "mauth_key";

    explicit UserRegisterData(std::string uid = "") { DataFile.Uid = std::move(uid); }
    /// Reads the account that is stored on this device.
    void InitCurrent();

    RegisterDataFile DataFile;
    const std::string& Uid() const { return DataFile.Uid; }
    const std::string& AuthKey() const { return DataFile.AuthKey; }
    const std::string& MobileUid() const { return DataFile.MobileUid; }
    const std::string& MobileAuthKey() const { return DataFile.MobileAuthKey; }
    bool HasValidUid() const;

    void ChangeUid(std::string uid, std::string authKey);
    Event<const std::string&> OnChangeUid;
    /// A new install hasn't consented to anything.
    void Register(std::string mobileUid, std::string mobileAuthKey, bool needShowGDPR);

    /// Whether the server wants the player asked for consent; none until it has said so in this run.
    std::optional<bool> NeedShowGDPR;
    static bool IsGDPRConfirmed();
    static void SetGDPRConfirmed(bool confirmed);

    // --- The device's names to others; the server hears when one of the first three changes ---

    const std::string& AttributionId() const { return _attributionId; }
    const std::string& AdvertisingId() const { return _advertisingId; }
    const std::string& CloudMessagingToken() const { return _cloudMessagingToken; }
    void SetAttributionId(const std::string& id);
    void SetAdvertisingId(const std::string& id);
    void SetCloudMessagingToken(const std::string& token);
    std::string InstallRef;

    /// The language that the player chose; "" if none was.
    static std::string GetLocale();
    static void SaveLocale(const std::string& locale);

private:
    void SaveFile() const;
    void RegisterCopyAnew();

    std::string _attributionId;
    std::string _advertisingId;
    std::string _cloudMessagingToken;
};
