/*
 * Compares the kinds of operation the program knows with a table written out by hand, so that a
 * changed action, place of handling or flag shows up as a failure. Both sides are turned into one
 * line of text per operation, kept in sorted sets and subtracted from each other in both
 * directions. No request is sent and no player is set up: the test reads the descriptions listed
 * by OperationKind::All() and asks LocalServiceProvider which of them it knows.
 */
#include "net/operations/Operation.h"
#include "service/local/LocalServiceProvider.h"

#include <sstream>

namespace {
/// What the server and the game have agreed on. C: checks the connection, W: a failure opens a window, R:
/// sent again when that closes, L: journaled. The last row belongs to tests/example.
constexpr const char* Agreed = R"(
LevelStartOperation                         lvlstart                       device --RL
LevelEndOperation                           lvlend                         device --RL
LevelStartUseBoostOperation                 start_boost_use                device --RL
LevelGetAdvertBoostOperation                lvlgetadboost                  device --RL
LevelBonusAdOperation                       lvl_money_ad                   device --RL
ClearLevelSectionsOperation                 clear_sections                 device --R-
LocalResetMovesOperation                    reset_moves                    device --RL
ItemBuyOperation                            itembuy                        device --RL
ItemUseOperation                            itemuse                        device --RL
AddServerDropOperation                      addServDrop                    device --RL
BankItemBuyOperation                        buy_bank_save                  device --RL
BuyBankItemPackWithAdOperation              buy_bank_pack_advert           device --RL
ShowBankPosOperation                        showbankpos                    server --RL
AdShowOperation                             adshow                         device --RL
UserInfoOperation                           info                           device --RL
ServerUserInfoOperation                     info_server                    server --RL
LoadUserOperation                           load_profile                   server --RL
UserNameOperation                           uname                          device --RL
SettingsSetOperation                        sett                           device --RL
SaveAvatarOperation                         set_ava                        device --R-
SaveUserInfoStatsOperation                  save_user_stats                device --R-
SaveUserInfoOperation                       save_user_profile              server --R-
OnlineOperation                             online                         server --RL
UpdateReturnRewardOperation                 return_reward_update           device --RL
DeleteProfileOperation                      unlink                         server CW-L
FBDeleteConfirmOperation                    fb_delete                      server CWRL
OfferUpdateOperation                        offer_update                   device --R-
OfferMultiUpdateOperation                   offer_multi_update             device --R-
OfferWindowShowedOperation                  offer_win                      device --RL
InitOfferOperation                          offer_init                     server --RL
ActionCloseOperation                        action_close                   device --RL
FriendInviteGetPrizeOperation               actionrwrd                     device --RL
CollectOfferInitOperation                   collect_init                   device --RL
CollectOfferRewardOperation                 collect_get_rwrd               device --RL
LadderOfferBuyOperation                     ladder_buy                     device --RL
LadderOfferDropOperation                    ladder_drop                    device --RL
LocalOfferTeamCmmntRewardOperation          local_offer_team_cmmnt_reward  device --RL
MoneyBoxProgressOperation                   pb2_add                        device --RL
StarterKitBuyOperation                      sp_buy                         device --RL
ChiefPackBuyOperation                       cp_buy                         device --RL
OfferElectroBuyOperation                    eg_buy                         device --RL
OfferBoostersPackBuyOperation               bp_buy                         device --RL
BoostersTrolleyBuyOperation                 bt_buy                         device --RL
CaribbeanOfferBuyOperation                  caribbean_offer_buy            device --RL
CheckPaymentOperation                       check_payment                  server --RL
CheckPaymentHuaweiOperation                 check_payment                  server --RL
PaymentOperation                            payment                        device --RL
PaymentHuaweiOperation                      payment                        device --RL
AddMetaPaymentOperation                     add_pp                         device --RL
DeleteMetaPaymentOperation                  del_pp                         device --RL
GetMetaPaymentOperation                     get_pp                         device --RL
GetClosingOfferMetaPaymentOperation         get_pp_close                   device --R-
RaceStartOperation                          race_init                      server CW-L
RaceEndOperation                            race_end                       server CW-L
RaceCooldownOperation                       race_cd                        device --R-
RaceCooldownEndOperation                    race_end_cd                    device --R-
RaceSetNoNeedReinitOperation                race_set_no_reinit             device --R-
RaceShowEndOperation                        race_show_end                  device --RL
CupInitOperation                            cup_init                       server CW-L
CupEndOperation                             cup_end                        server CW-L
LeagueInitOperation                         league_init                    server CW-L
LeagueEndOperation                          league_end                     server CW-L
LeagueResetRoundsCountOperation             league_reset_rounds            device --RL
ContestStartOperation                       contest_init                   server CW-L
ContestEndOperation                         contest_end                    server CW-L
ContestWeeklyClearDataOperation             contest_clear                  device --RL
HungerStartOperation                        hunger_init                    device --RL
HungerEndOperation                          hunger_end                     device --RL
CommunityEventStartOperation                cmmnt_event_start              server CW-L
EventRewardOperation                        cmmnt_event_reward             server CW-L
LocalEventEndOperation                      event_end                      device --RL
LocalEventTeamChestJoinLevelOperation       team_chest_join_lvl            device --RL
LocalEventTeamChestThresholdRewardOperation chest_threshold_rwrd           device --RL
TempleInitOperation                         temple_init                    server CW-L
TempleEndOperation                          temple_end                     server C--L
TempleClearOperation                        temple_clear                   device --RL
TempleOpenBlockOperation                    temple_open_block              device --RL
TempleCollectFieldItemsOperation            temple_collect_field_item      device --RL
TempleFinishFieldOperation                  temple_finish_field            device --RL
PassStartOperation                          pass_init                      device --RL
PassEndOperation                            pass_end                       device --RL
PassRewardOperation                         pass_rwrd                      device --RL
LocalPassCmmntGiftOperation                 pass_gift                      device --RL
CommunityInitOperation                      cmmntinit                      server CW-L
CommunityUpdateOperation                    cmmntupd                       server CW-L
CommunityEnterOperation                     cmmntenter                     server CW-L
CommunityExitOperation                      cmmntexit                      server CW-L
CommunityInfoOperation                      cmmntinfo                      server CW-L
CommunityListOperation                      cmmntlist                      server CW-L
CommunityOfferOperation                     cmmntoffer                     server CW-L
CommunityInviteOperation                    cmmntsndinvt                   server CW-L
CommunityInviteAnswerOperation              cmmntinvt                      server CW-L
CommunityRequestOperation                   cmmntsndrqst                   server CW-L
CommunityRequestAnswerOperation             cmmntrqst                      server CW-L
CommunitySetParticipantRoleOperation        cmmntrole                      server CW-L
CommunitySaveOperation                      cmnt_save                      server --RL
CommunityJoinRewardOperation                comm_join_rwrd                 device --RL
ChatSendMessageOperation                    cmmntchat                      server CWRL
CommunityRequestItemSendOperation           cmmnt_items_request_send       server C-RL
CommunityRequestItemsAddOperation           cmmnt_items_request_add        server CW-L
CommunityRequestItemsGetOperation           cmmnt_items_request_get        server C--L
GetUidsOperation                            getuids                        server CWRL
GetSnUidsOperation                          getsnuids                      server CWRL
GetFriendInfoOperation                      frndinfo                       server CWRL
GetRatingOperation                          getrating                      server CW-L
LocalSaveServerProfileOperation             save_profile                   device --RL
LocalSaveServerLookOperation                local_save_look                device --R-
LocalSaveServerGlobalDataOperation          local_save_global              device --R-
LocalSaveServerAdOperation                  local_save_serv_ad             device --R-
LocalSaveServerUserAdvertDataOperation      local_save_user_advert_data    device --RL
LocalSaveServerUserBankOperation            local_save_user_bank           device --RL
LocalSaveServerUserCommunityOperation       local_save_user_cmmnt          device --RL
LocalSaveServerUserFriendsOperation         local_save_user_frnds          device --RL
LocalSaveServerUserStateOperation           local_save_user_state          device --R-
LocalSaveLifeHelpNamesOperation             local_save_life_help_names     device --RL
DeleteProfileLocalOperation                 remove_local                   device --R-
SendUserProfileToServerOperation            profile                        server --RL
AddItemsTestOperation                       add_items_test                 device --RL
AddMoneyTestOperation                       add_money_test                 device --RL
PassCheatOperation                          pass_cheat                     device --R-
CollectionCraftOperation                    cllscraft                      device --RL
CollectionUseOperation                      cllsuse                        device --RL
LocalCollectionChangeOperation              local_clls_change              device --RL
LocalCollectionExchangeVirtual              local_clls_exchange            device --RL
CardCollectionChangeOperation               card_col_change                device --RL
CardCollectionGetRewardOperation            card_col_rwrd                  device --RL
WheelSpinOperation                          wheel_spin                     device --RL
WheelGetTokenOperation                      wheel_get_token                device --RL
WheelRefreshDataOperation                   wheel_refresh                  device --RL
GashaponWinOperation                        gashapon_end                   server --RL
TaskGenerateOperation                       task_generate                  server --RL
TaskGetRewardOperation                      task_rwrd                      server --RL
QuestFinishOperation                        quest_end                      device --RL
LocationAdvanceOperation                    loc_advance                    device --RL
MarathonGetRewardOperation                  marathon                       device --RL
TimeRewardGetChestOperation                 time_rwrd_get                  server --RL
LogOperation                                fllogs                         device --RL
LogQueriesOperation                         fllogs2                        server --RL
MultiRequestOperation                       requests                       server --RL
GetServerOperation                          server                         server -WRL
UpdateStaticDataOperation                   getrawfiles                    server --RL
SoupGiveOperation                           soup_give                      device --RL
)";
} // namespace

// A changed operation shows up twice, as its new row and as its old one. If PassCheatOperation
// began to be journaled, "PassCheatOperation pass_cheat device --RL" would be unknown and the same
// row with --R- would be missing. An added operation is just unknown, a removed one just missing.
// Since the comparison runs both ways, SoupGiveOperation from tests/example has to be among the
// kinds too when this runs.
TEST(Catalogue, EveryActionIsAsAgreed) {
    // Sets, because set_difference needs both inputs sorted in the same way. The rows of the table
    // and the kinds in All() may therefore come in any order. The whole row is the key and not the
    // action, since operations may share one: check_payment and payment each stand in the table
    // twice under different names. Two identical rows would count as one.
    std::set<std::string> agreed, built;
    // Read word by word, so neither the padding of the columns nor the empty first line matters.
    std::istringstream table(Agreed);
    // The condition reads one row and ends the loop once fewer than four words are left. Line ends
    // count as plain space, so a row must have exactly four words: with one missing, the first
    // word of the next row would fill the gap and the rows after it would be shifted. The flags
    // are read as one word, which is why an unset flag is written as a dash and not as a blank.
    for (std::string name, action, where, flags; table >> name >> action >> where >> flags;)
        agreed.insert(name + " " + action + " " + where + " " + flags);

    for (const OperationKind* kind : OperationKind::All()) {
        // Looks at the first character of the action, so a kind with an empty one is left out and
        // needs no row. Action itself must point to a string, as it is not compared with null
        // first.
        if (!*kind->Action) continue;
        // Three of the flags sit in Options, while NeedLog belongs to the way itself.
        const OperationWay& way = kind->Way;
        // Has to give the same text as a table row joined with single blanks, hence the blanks
        // around device and server. The flags take four characters in the order C, W, R, L. An
        // operation known to the local provider that is sent again and journaled, without
        // connection check or window, gives "LevelStartOperation lvlstart device --RL"; one left
        // to the server gives, for example, "DeleteProfileOperation unlink server CW-L". The name
        // becomes a std::string first, so that the parts after it are appended as text.
        built.insert(std::string(kind->Name) + " " + kind->Action +
                     (LocalServiceProvider::Knows(*kind) ? " device " : " server ") +
                     (way.Options.NeedCheckInternet ? "C" : "-") +
                     (way.Options.NeedShowWindowError ? "W" : "-") +
                     (way.Options.NeedSendRequestOnErrorClose ? "R" : "-") + (way.NeedLog ? "L" : "-"));
    }
    std::vector<std::string> unknown, missing;
    // The first range minus the second: what the program has and the table does not. The vector
    // starts empty, so back_inserter is needed to make it grow with each row found.
    std::ranges::set_difference(built, agreed, std::back_inserter(unknown));
    // The other way round: rows that no kind matches, such as those of a removed operation or the
    // former state of a changed one.
    std::ranges::set_difference(agreed, built, std::back_inserter(missing));
    // EXPECT and not ASSERT, so that the missing rows are still reported after unknown ones. On
    // failure the matcher prints the list itself, which gives the text of the row to add, apart
    // from the padding.
    EXPECT_THAT(unknown, testing::IsEmpty()) << "new ones need a row in the table above";
    EXPECT_THAT(missing, testing::IsEmpty());
}
