/*
 * Names the actions that save server data on the device, delete the saved game or upload it, and
 * maps their members to JSON keys. Some kinds are marked Unlogged and others aren't, so a new kind
 * needs that choice made for it.
 */
#include "net/operations/LocalSaveOperations.h"

OPERATION_KIND(LocalSaveServerProfileOperation, "save_profile");
// "Sync" is the member's own name, because FIELD takes no separate key; renaming the member
// changes the JSON.
REQUEST_FIELDS(LocalSaveServerProfileOperation::Request, KEY("ServerUser", User), KEY("ServerGlobal", Global),
               FIELD(Sync));

OPERATION_KIND(LocalSaveServerLookOperation, "local_save_look", Unlogged);
REQUEST_FIELDS(LocalSaveServerLookOperation::Request, FIELD(Look));

OPERATION_KIND(LocalSaveServerGlobalDataOperation, "local_save_global", Unlogged);
// LastWordAt has no row here, which is what keeps it on the device.
REQUEST_FIELDS(LocalSaveServerGlobalDataOperation::Request, KEY("ServerGlobalData", Global));

OPERATION_KIND(LocalSaveServerAdOperation, "local_save_serv_ad", Unlogged);
REQUEST_FIELDS(LocalSaveServerAdOperation::Request, FIELD(Data));

OPERATION_KIND(LocalSaveServerUserAdvertDataOperation, "local_save_user_advert_data");
REQUEST_FIELDS(LocalSaveServerUserAdvertDataOperation::Request, FIELD(AdvertsData));

OPERATION_KIND(LocalSaveServerUserBankOperation, "local_save_user_bank");
REQUEST_FIELDS(LocalSaveServerUserBankOperation::Request, FIELD(Bank));

OPERATION_KIND(LocalSaveServerUserCommunityOperation, "local_save_user_cmmnt");
REQUEST_FIELDS(LocalSaveServerUserCommunityOperation::Request, FIELD(UserCommunity));

OPERATION_KIND(LocalSaveServerUserFriendsOperation, "local_save_user_frnds");
REQUEST_FIELDS(LocalSaveServerUserFriendsOperation::Request, FIELD(Friends));

OPERATION_KIND(LocalSaveServerUserStateOperation, "local_save_user_state", Unlogged);
REQUEST_FIELDS(LocalSaveServerUserStateOperation::Request, FIELD(State));

OPERATION_KIND(LocalSaveLifeHelpNamesOperation, "local_save_life_help_names");
REQUEST_FIELDS(LocalSaveLifeHelpNamesOperation::Request, FIELD(Names));

// Has no field table, since it declares no Request of its own.
OPERATION_KIND(DeleteProfileLocalOperation, "remove_local", Unlogged);

OPERATION_KIND(SendUserProfileToServerOperation, "profile");
// A part that is null is left out, so an upload can carry the user, the global data or both.
REQUEST_FIELDS(SendUserProfileToServerOperation::Request, KEY("serv_user", User).OmitNull(),
               KEY("serv_global", Global).OmitNull());
