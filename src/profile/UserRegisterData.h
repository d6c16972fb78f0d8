#pragma once

#include "engine/core/Event.h"
#include "engine/core/FieldTable.h"

#include <optional>
#include <string>

/// The uid and the key of the player's account, and those of this installation (`MobileUid`,
/// `MobileAuthKey`), as they are saved.
struct RegisterDataFile {
    std::string Uid;
    std::string AuthKey;
    std::string MobileUid;
    std::string MobileAuthKey;

    RECORD(RegisterDataFile);
};

/// The uids and keys by which the server recognises a player. Of other players only the uid is known. The
/// current player's uids and keys are saved both in a file and in the preferences. The keys must never be
/// logged.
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
    /// Saves the uid and the key of a new installation, and forgets that the player has consented to the
    /// privacy terms.
    void Register(std::string mobileUid, std::string mobileAuthKey, bool needShowGDPR);

    /// True if the server wants the player to be asked for consent to the privacy terms. Empty unless this
    /// installation has just registered.
    std::optional<bool> NeedShowGDPR;
    static bool IsGDPRConfirmed();
    static void SetGDPRConfirmed(bool confirmed);

    // --- Ids of this device, and the link that led to the install; the server is told when an id changes ---

    const std::string& AttributionId() const { return _attributionId; }
    const std::string& AdvertisingId() const { return _advertisingId; }
    const std::string& CloudMessagingToken() const { return _cloudMessagingToken; }
    void SetAttributionId(const std::string& id);
    void SetAdvertisingId(const std::string& id);
    void SetCloudMessagingToken(const std::string& token);
    std::string InstallRef;

    /// The code of the language that the player has chosen on this device, or "".
    static std::string GetLocale();
    static void SaveLocale(const std::string& locale);

private:
    void SaveFile() const;
    void RegisterCopyAnew();

    std::string _attributionId;
    std::string _advertisingId;
    std::string _cloudMessagingToken;
};
