#include "net/operations/LocalSaveOperations.h"

OPERATION_KIND(LocalSaveServerProfileOperation, "save_profile", OnDevice);
REQUEST_FIELDS(LocalSaveServerProfileOperation::Request, KEY("ServerUser", User), KEY("ServerGlobal", Global),
               FIELD(Sync));

OPERATION_KIND(LocalSaveServerGlobalDataOperation, "local_save_global", OnDeviceUnlogged);
REQUEST_FIELDS(LocalSaveServerGlobalDataOperation::Request, KEY("ServerGlobalData", Global));

OPERATION_KIND(LocalSaveServerAdOperation, "local_save_serv_ad", OnDeviceUnlogged);
REQUEST_FIELDS(LocalSaveServerAdOperation::Request, FIELD(Data));

OPERATION_KIND(LocalSaveServerUserAdvertDataOperation, "local_save_user_advert_data", OnDevice);
REQUEST_FIELDS(LocalSaveServerUserAdvertDataOperation::Request, FIELD(AdvertsData));

OPERATION_KIND(LocalSaveServerUserBankOperation, "local_save_user_bank", OnDevice);
REQUEST_FIELDS(LocalSaveServerUserBankOperation::Request, FIELD(Bank));

OPERATION_KIND(LocalSaveServerUserCommunityOperation, "local_save_user_cmmnt", OnDevice);
REQUEST_FIELDS(LocalSaveServerUserCommunityOperation::Request, FIELD(UserCommunity));

OPERATION_KIND(LocalSaveServerUserFriendsOperation, "local_save_user_frnds", OnDevice);
REQUEST_FIELDS(LocalSaveServerUserFriendsOperation::Request, FIELD(Friends));

OPERATION_KIND(LocalSaveServerUserStateOperation, "local_save_user_state", OnDeviceUnlogged);
REQUEST_FIELDS(LocalSaveServerUserStateOperation::Request, FIELD(State));

OPERATION_KIND(LocalSaveLifeHelpNamesOperation, "local_save_life_help_names", OnDevice);
REQUEST_FIELDS(LocalSaveLifeHelpNamesOperation::Request, FIELD(Names));

OPERATION_KIND(DeleteProfileLocalOperation, "remove_local", OnDeviceUnlogged);

OPERATION_KIND(SendUserProfileToServerOperation, "profile", ToServer);
REQUEST_FIELDS(SendUserProfileToServerOperation::Request, KEY("serv_user", User).OmitNull(),
               KEY("serv_global", Global).OmitNull());
