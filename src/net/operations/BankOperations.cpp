/*
 * Gives each shop and advert operation its action text, and lists which members of its request and
 * answer go into the JSON, under which keys. A member without a row, such as WeighUsd, isn't
 * written.
 */
#include "net/operations/BankOperations.h"

OPERATION_KIND(BankItemBuyOperation, "buy_bank_save");
REQUEST_FIELDS(BankItemBuyOperation::Request, FIELD(BankItem));

OPERATION_KIND(BuyBankItemPackWithAdOperation, "buy_bank_pack_advert");
REQUEST_FIELDS(BuyBankItemPackWithAdOperation::Request, KEY("packId", PackId));

OPERATION_KIND(ShowBankPosOperation, "showbankpos");
REQUEST_FIELDS(ShowBankPosOperation::Request, KEY("data", Data));

OPERATION_KIND(AdShowOperation, "adshow");
REQUEST_FIELDS(AdShowOperation::Request, KEY("adPoint", AdPoint), KEY("adPointChild", AdPointChild),
               KEY("reward", Reward).OmitNull(), KEY("needInfo", NeedInfo));
RESPONSE_FIELDS(AdShowOperation::Response, KEY("added_cards", AddedCards).OmitNull());
