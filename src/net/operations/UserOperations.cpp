/*
 * Binds the operations for the player's data to their command names, sets options for some of
 * them, and maps request and response members to wire keys. Some keys are short, such as "fn" for
 * FirstName, so these rows are where a key is matched to its member. One constructor is defined
 * here too: it adds the device's data to what the caller passes.
 */
#include "net/operations/UserOperations.h"

#include "net/operations/DeviceInfo.h"

OPERATION_KIND(UserInfoOperation, "info");
REQUEST_FIELDS(UserInfoOperation::Request, KEY("versions", Versions), KEY("model_data", ModelData).OmitNull(),
               KEY("deviceInfo", DeviceInfo));

UserInfoOperation::UserInfoOperation(OrderedMap<std::string, std::int64_t> versions,
                                     std::optional<ModelVersionData> modelData)
    : UserInfoOperation(Request{.Versions = std::move(versions),
                                .ModelData = modelData,
                                .DeviceInfo = DeviceInfo::WithDiagonal()}) {}

OPERATION_KIND(ServerUserInfoOperation, "info_server");
REQUEST_FIELDS(ServerUserInfoOperation::Request, KEY("relogin", Relogin).OmitDefault(),
               KEY("saves", Saves).OmitDefault());

// Has no request or response of its own, so there is only a name to bind.
OPERATION_KIND(LoadUserOperation, "load_profile");

OPERATION_KIND(UserNameOperation, "uname");
// The two avatar ids are optionals, so an id of 0 can be told from one that isn't set; they
// therefore have no OmitDefault.
REQUEST_FIELDS(UserNameOperation::Request, KEY("fn", FirstName).OmitDefault(),
               KEY("ln", LastName).OmitDefault(), KEY("advert_id", AdvertId).OmitDefault(),
               KEY("fcm_token", CloudMessagingToken).OmitDefault(), KEY("af_id", AttributionId).OmitDefault(),
               KEY("avatar_id", AvatarId), KEY("frame_id", AvatarFrameId), KEY("lang", Lang).OmitDefault(),
               KEY("tz", TimeZoneOffset).OmitDefault());

OPERATION_KIND(SettingsSetOperation, "sett");
REQUEST_FIELDS(SettingsSetOperation::Request, LATE_ROWS KEY("sett", Settings));

OPERATION_KIND(SaveAvatarOperation, "set_ava", Unlogged);
// An id of 0 is left out: avatar 7 with frame 0 sends "a" but not "f".
REQUEST_FIELDS(SaveAvatarOperation::Request, KEY("a", AvatarId).OmitDefault(),
               KEY("f", FrameId).OmitDefault());

OPERATION_KIND(SaveUserInfoStatsOperation, "save_user_stats", Unlogged);
REQUEST_FIELDS(SaveUserInfoStatsOperation::Request, FIELD(Info));

OPERATION_KIND(SaveUserInfoOperation, "save_user_profile", {.NeedLog = false});
REQUEST_FIELDS(SaveUserInfoOperation::Request, FIELD(Data));

OPERATION_KIND(OnlineOperation, "online");

// Sends no fields of its own but reads some back.
OPERATION_KIND(UpdateReturnRewardOperation, "return_reward_update");
RESPONSE_FIELDS(UpdateReturnRewardOperation::Response, FIELD(rs), KEY("rewardAdded", RewardAdded).OmitNull());

OPERATION_KIND(DeleteProfileOperation, "unlink", ToServerOrTell);
REQUEST_FIELDS(DeleteProfileOperation::Request, LATE_ROWS KEY("confirm", Confirm).OmitNull(),
               KEY("advert_id", AdvertId).OmitNull());
RESPONSE_FIELDS(DeleteProfileOperation::Response, KEY("success", Success));

OPERATION_KIND(FBDeleteConfirmOperation, "fb_delete", ToServerUntilSent);
