#pragma once

#include "config/AddMovesSetting.h"
#include "config/SettingsRecords.h"
#include "config/items/ItemCount.h"
#include "engine/core/Counted.h"
#include "engine/core/OrderedMap.h"
#include "engine/data/Json.h"

#include <string>
#include <vector>

enum class AdSizeType { Standard = 0, SmartBanner = 1, AnchoredAdaptive = 2 };

/// What the server may tune for a group of players, read from the configuration file "sett". What the file
/// leaves out keeps the value given here. Game::Settings is the present one.
class Settings : public Counted {
public:
    // --- Logs and files ---

    int LogDelay = 4;     ///< seconds until the journal is sent
    int LogSaveDelay = 5; ///< seconds until the journal is written
    bool CheckFreeSpace = true;
    bool LOG_MOVES_EFFICIENCY = true;

    // --- The account ---

    std::vector<ItemCount> StartItems;
    std::string GDPR_TERM1_HREF;
    std::string GDPR_TERM2_HREF;
    bool GDPRDefaultValue = true;
    bool CAN_DELETE_PROGRESS = true;
    bool NEED_SHOW_SAVE_PROGRESS_IN_PRELOADER = false;
    bool NEED_SHOW_SAVE_PROGRESS_IN_PRELOADER_REG = false;
    std::string ONE_LINK_LANDING;
    int Group = 0; ///< the player group this file belongs to

    // --- Seconds of absence after which the player is refreshed or the game loads anew; 0: never ---

    int INACTIVE_TIME = 1;
    int INACTIVE_RELOAD_MENU = 900;
    int INACTIVE_RELOAD_GAME = 3600;

    // --- Lives, levels and rewards ---

    int MaxLives = 0;
    int LiveTime = 0;                        ///< seconds for one life
    int LevelStarsReward = 1;                ///< stars for a won level
    float SuperboomOneMoveMoney = 0;         ///< coins for a move left over
    int MOUSE_BONUS_LEVEL = 0;               ///< first level with the win bonus
    int LEVEL_MOUSE_BONUS_NOT_AVAILABLE = 9; ///< below it the win bonus shows as closed
    float LevelMoneyBonusPercent = 0;        ///< share of the level's coins that an advert adds
    std::vector<BonusChestSettings> BonusChestOptions;
    bool AUTO_COMPLETION_LOCATION = false;
    int ProfileNotificationLevel = 29;

    // --- Levels at which parts of the game open ---

    int LEVEL_NEED_COMMUNITY = 0;
    int LEVEL_NEED_COLLECTIONS = 0;
    int LEVEL_NEED_CARD_COLLECTIONS = 43;
    int LEVEL_NEED_LEADERBOARD = 0;
    int LevelNeedWheel = 10;

    // --- Teams ---

    std::vector<ItemCount>
        COMMUNITY_REQUEST_ITEMS; ///< what members may ask for: lives, then collection items
    std::vector<ObjectCnt<int>> COMMUNITY_REQUEST_MAX_ITEMS;            ///< how many of them at once
    std::vector<ObjectCnt<std::int64_t>> COMMUNITY_REQUEST_ITEM_TIMERS; ///< seconds until the next request
    int COMMUNITY_MAX_USERS = 0;
    std::vector<ItemCount> COMMUNITY_INIT_PRICE;
    std::vector<ItemCount> REQUEST_HELP_REWARD;
    std::vector<ItemCount> REQUEST_HELP_COLL_REWARD;
    bool SORT_ITEM_REQ_BOTTOM = false; ///< in the chat
    bool NeedCommunityTutor = false;
    std::vector<ItemCount> JoinCommunityReward;

    // --- Boosters and more moves ---

    std::vector<ItemCount> LevelBoosts;
    std::vector<ItemCount> GameBoosts;
    std::vector<AddMovesSetting> AddMovesSettings;
    std::vector<AddMovesAdvertSetting> AddMovesAdvertSettings;
    /// What the shop gives for adverts, offer by offer; null for an entry that it doesn't have.
    std::vector<ShopItem*> AddMovesAdvert() const;
    std::int64_t BUY_MOVES_NEW_LOGIC_TIME = 0;
    std::int64_t BUY_MOVES_NEW_LOGIC_AD_TIME = 0;
    int BUY_MOVES_NEW_LOGIC_TRY_COUNT = 0;
    int BUY_MOVES_NEW_LOGIC_MAX_LEVEL = 0;
    int BUY_MOVES_TURN_OFF_AD_LEVEL = 0;
    int BUY_MOVES_SET_MAX_AD_LEVEL = 0;
    int BUY_MOVES_TURN_OFF_AD_COUNT = 0;
    int TRY_AGAIN_ADVERT_PAYMENT_TURN = 0;

    // --- How hard levels are ---

    int MIN_MOVES_BY_LEVEL = 10;
    int MAX_MOVES_BY_LEVEL = 40;
    float WIN_RATE_KOEF = 0.7f;
    float WIN_RATE_KOEF_2 = 0.8f;
    float LEVELS_FOR_WIN_RATE = 15;
    float LEVELS_FOR_CALC_KOEF = 15;
    int MIN_WR_2_WINS_COUNT = 999;
    int MIN_WR_2_RESET_LOOSE_COUNT = 999;
    std::vector<::LevelDifficultyFactors> LevelDifficultyFactors; ///< by the difficulty's number
    bool UseNewSections = false;
    bool NoSections = false;
    bool NoSectionsLeague = false;
    bool AddAttempts = false;

    // --- Notifications: the hours between which they come, and the shortest delay ---

    int NotifyStart = 8;
    int NotifyEnd = 22;
    int NotifyMinSeconds = 600;
    bool NotifyStartSeparate = false; ///< what is moved to the first hour keeps some of its minutes

    // --- Adverts, bank, wheel and offers ---

    float RewardedInterstitialWaitTime = 5;
    AdSizeType BannerType = AdSizeType::Standard;
    int BannerReloadDelay = 30;
    OrderedMap<std::string, StateOptionSettings> StateOptions;
    int BankCountForMore = 4; ///< positions shown before the button for more
    float BankLoadWaitTime = 5;
    std::string IAPPrefix = "kx_";           ///< of the store's product ids
    std::string IAPPrefixOld;                ///< still recognised
    int CASHBOX_COLLECT_NEAR_MONEY = 0;      ///< coins for a hit that doesn't open it yet
    float CASHBOX_COLLECT_MULT = 0;          ///< how its amount grows
    int WheelRefreshTime = 10;               ///< seconds until its progress is asked for again
    std::vector<ObjectCnt<int>> WheelLevels; ///< progress for each token
    int PayWheelWeight = 0;                  ///< from it on players get the payers' wheel
    bool USE_MULTI_OFFERS_UPDATER = true;
    bool NEED_SHOW_LOADER_WHEN_QUERY_LOCKS_SCREEN = true;
    int MAX_COLLECTIONS_ITEMS_ROW_1 = 5;
    float PlaceHintDuration = 4;
    float PassRewardInterval = 2; ///< seconds between two of a pass's rewards
    std::int64_t LeaderboardPauseTime = 0;

    // --- Kept for the server; nothing hangs on them ---

    int RATE_US_LOCATION_START = 0;
    int RATE_US_MIN_LEVEL = 0;
    std::vector<BoostAdProbabilityElement> BoostAdProbability;

    // --- Made from the file's tables after reading ---

    std::vector<std::string> COMMUNITY_LANGS;
    OrderedMap<std::string, std::string> DeleteConfirmLangs;
    OrderedMap<int, float> CashboxCountKoef; ///< by the number of purchases
    std::vector<float> WINRATE_CURVES_STEPS;
    OrderedMap<int, OrderedMap<int, int>> BoostAddMovesOnLose; ///< by losses, then by difficulty

    /// Null where the list is shorter.
    const ItemCount* COMMUNITY_REQUEST_ITEM_LIVE() const;
    const ItemCount* COMMUNITY_REQUEST_ITEM_COLLECTION() const;
    int COMMUNITY_REQUEST_MAX_ITEMS_LIVES() const;
    int COMMUNITY_REQUEST_MAX_ITEMS_COLLECTION() const;
    std::int64_t COMMUNITY_REQUEST_ITEM_LIVE_TIMER() const;
    std::int64_t COMMUNITY_REQUEST_ITEM_COLLECTION_TIMER() const;

    /// The word to type before an account is deleted.
    std::string GetDeleteConfirmStringForLang(const std::string& lang) const;
    /// What so many start boosters add to the target win rate, as a share.
    float AddWinRateByBoostsCount(int boostsCount) const;
    float GetCashboxCountKoefForPayCount(int payCount) const;
    int GetBoostAddMovesOnLose(int loseCount, int difficulty) const;

    RECORD(Settings);
    void AfterRead();

private:
    int MaxLocalLogs() const;
    void SetMaxLocalLogs(int count);

    OrderedMap<std::string, Json> _communityLangs;
    OrderedMap<std::string, Json> _deleteConfirmLangs;
    OrderedMap<int, Json> _cashboxCountKoef;
    OrderedMap<int, Json> _boostAddMovesOnLose;
    std::vector<ObjectCnt<float>> _winrateCurvesSteps;
    std::vector<ObjectCnt<int>> _addWinRateByBoostsCount;
};
