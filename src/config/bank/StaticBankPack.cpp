/*
 * Binds a pack's fields to their keys. Those marked OmitNull are the purchase limits and the
 * possible sources of the contents, which a pack may lack.
 */
#include "config/bank/StaticBankPack.h"

RECORD_FIELDS_FROM(StaticBankPack, StaticCollectionItem, KEY("slevel", SLevel), KEY("elevel", ELevel),
                   KEY("sweight", SWeight).OmitNull(), KEY("eweight", EWeight).OmitNull(),
                   KEY("bookmark", Bookmark), KEY("group", Group), KEY("type", Type), KEY("icon", Icon),
                   KEY("bank_pos", BankPos).OmitNull(), KEY("advert_id", AdvertId).OmitNull(),
                   KEY("shop_pos", ShopPos).OmitNull(), KEY("items", BuyItems).OmitNull());
