#pragma once

#include "net/operations/LevelOperations.h"

#include <string>
#include <vector>

/// After these actions a device uploads its saved game. If the device itself gives the reward of a new
/// action, add that action here: otherwise the player could get the reward once more on another device.
inline const std::vector<std::string> UploadActions = {
    "info",
    "uname",
    "addServDrop",
    "itembuy",
    "adshow",
    "quest_end",
    "loc_advance",
    "marathon",
    "return_reward_update",
    "comm_join_rwrd",
    // levels
    "lvlend",
    LevelEndOperation::AfterRestart,
    "lvl_money_ad",
    // purchases
    "add_pp",
    "payment",
    "buy_bank_save",
    "buy_bank_pack_advert",
    // offers
    "offer_update",
    "offer_multi_update",
    "action_close",
    "sp_buy",
    "cp_buy",
    "eg_buy",
    "bp_buy",
    "bt_buy",
    "caribbean_offer_buy",
    "pb2_add",
    "collect_init",
    "collect_get_rwrd",
    "ladder_drop",
    "ladder_buy",
    "actionrwrd",
    "local_offer_team_cmmnt_reward",
    // events
    "race_cd",
    "chest_threshold_rwrd",
    "hunger_init",
    "hunger_end",
    "temple_open_block",
    "temple_finish_field",
    "temple_collect_field_item",
    "pass_init",
    "pass_rwrd",
    "pass_end",
    "pass_gift",
    "wheel_get_token",
    "wheel_spin",
    // collections
    "cllscraft",
    "cllsuse",
    "local_clls_change",
    "local_clls_exchange",
    "card_col_rwrd",
    "card_col_change",
};
