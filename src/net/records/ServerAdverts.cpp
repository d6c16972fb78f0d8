/*
 * Binds the members of the advert records to their JSON keys, nearly all of them left out when
 * empty.
 */
#include "net/records/ServerAdverts.h"

#include "net/records/Rows.h"

RECORD_FIELDS(ServerAdReward, IF_SET("items", Items), IF_SET("transl_key", TranslKey),
              IF_SET("transl_args", TranslArgs));
RECORD_FIELDS(ServerAdPartner, IF_SET("id", PointId), IF_SET("partner", Name), IF_SET("available", Available),
              IF_SET("reward", Reward));
RECORD_FIELDS(ServerAd, IF_SET("tm", Time), IF_SET("cnt", Count), IF_SET("partners", Partners),
              IF_SET("type", AdvertType));
RECORD_FIELDS(ServerUserAdvertSavedData, IF_SET("buy_moves", BuyMovesWatched));
// Both numbers use KEY, without OmitDefault, so a 0 is not dropped as a default.
RECORD_FIELDS(UserServerAdvert, KEY("id", Id), KEY("aid", OfferId));
