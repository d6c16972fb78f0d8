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

/// Settings that the server can change for a group of players, read from the configuration file "sett". A key
/// that is missing there leaves the default value that stands here.
class Settings : public Counted {
public:
    // --- Logs and files ---

    int LogDelay = 4;     ///< seconds until the journal of operations is sent to the server
    int LogSaveDelay = 5; ///< seconds that a changed journal waits for `Journal::Save`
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
    int Group = 0; ///< the group of players that these settings are for

    // --- Seconds in the background after which the game refreshes its data, or reloads; 0 for never ---

    int INACTIVE_TIME = 1;
    int INACTIVE_RELOAD_MENU = 900;
    int INACTIVE_RELOAD_GAME = 3600;

    // --- Lives, levels and rewards ---

    int MaxLives = 0;
    int LiveTime = 0;                ///< seconds until the player gets a new life
    int LevelStarsReward = 1;        ///< stars for a won level
    float SuperboomOneMoveMoney = 0; ///< coins that each bomb pays in the finale of a won level
    int MOUSE_BONUS_LEVEL = 0;       ///< first level with the mouse bonus
    /// From this level on, players who don't have the mouse bonus yet see it as locked.
    int LEVEL_MOUSE_BONUS_NOT_AVAILABLE = 9;
    float LevelMoneyBonusPercent = 0; ///< share of a level's coins that the player gets again for an advert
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

    /// The items for which the members of a team may ask each other: lives, then pieces of a collection.
    std::vector<ItemCount> COMMUNITY_REQUEST_ITEMS;
    /// For each of `COMMUNITY_REQUEST_ITEMS`: a member who has this many of the item can't ask for more.
    std::vector<ObjectCnt<int>> COMMUNITY_REQUEST_MAX_ITEMS;
    /// For each of `COMMUNITY_REQUEST_ITEMS`: seconds until a member may ask for the item again.
    std::vector<ObjectCnt<std::int64_t>> COMMUNITY_REQUEST_ITEM_TIMERS;
    int COMMUNITY_MAX_USERS = 0;
    std::vector<ItemCount> COMMUNITY_INIT_PRICE;
    std::vector<ItemCount> REQUEST_HELP_REWARD;
    std::vector<ItemCount> REQUEST_HELP_COLL_REWARD;
    /// True if requests that the player can still fulfil stand at the chat's end.
    bool SORT_ITEM_REQ_BOTTOM = false;
    bool NeedCommunityTutor = false;
    std::vector<ItemCount> JoinCommunityReward;

    // --- Boosters and more moves ---

    std::vector<ItemCount> LevelBoosts;
    std::vector<ItemCount> GameBoosts;
    std::vector<AddMovesSetting> AddMovesSettings;
    std::vector<AddMovesAdvertSetting> AddMovesAdvertSettings;
    /// The shop's entries with the moves that a player gets for watching adverts, one for each advert. An
    /// entry is null if the shop doesn't have it.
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
    std::vector<::LevelDifficultyFactors> LevelDifficultyFactors; ///< index: a `LevelDifficulty`
    bool UseNewSections = false;
    bool NoSections = false;
    bool NoSectionsLeague = false;
    bool AddAttempts = false;

    // --- Notifications: the hours between which they may come, and the shortest delay ---

    int NotifyStart = 8;
    int NotifyEnd = 22;
    int NotifyMinSeconds = 600;
    /// If true, notifications that are due at night are spread over 50 minutes from `NotifyStart` on.
    /// Otherwise, they all come at `NotifyStart`.
    bool NotifyStartSeparate = false;

    // --- Adverts, bank, wheel and offers ---

    float RewardedInterstitialWaitTime = 5;
    AdSizeType BannerType = AdSizeType::Standard;
    int BannerReloadDelay = 30;
    OrderedMap<std::string, StateOptionSettings> StateOptions;
    int BankCountForMore = 4; ///< up to this many packs stand above the shop's button "more"
    float BankLoadWaitTime = 5;
    std::string IAPPrefix = "kx_";      ///< prefix of the product ids in the app store
    std::string IAPPrefixOld;           ///< prefix of the product ids that have the former prices
    int CASHBOX_COLLECT_NEAR_MONEY = 0; ///< coins for a hit that doesn't open the cash till yet
    float CASHBOX_COLLECT_MULT = 0;     ///< multiplies the coins in a cash till when another one is opened
    /// When the game loads, the player's progress to the next wheel token is reset, at most once in this many
    /// seconds.
    int WheelRefreshTime = 10;
    std::vector<ObjectCnt<int>> WheelLevels; ///< levels that the player must win for each wheel token
    int PayWheelWeight = 0; ///< a purchase of about this many dollars or more brings the wheel for payers
    bool USE_MULTI_OFFERS_UPDATER = true;
    bool NEED_SHOW_LOADER_WHEN_QUERY_LOCKS_SCREEN = true;
    int MAX_COLLECTIONS_ITEMS_ROW_1 = 5;
    float PlaceHintDuration = 4;
    /// Seconds from one item to the next in the PassRewardWindow.
    float PassRewardInterval = 2;
    std::int64_t LeaderboardPauseTime = 0;

    // --- Read from the file, but not used by the program ---

    int RATE_US_LOCATION_START = 0;
    int RATE_US_MIN_LEVEL = 0;
    std::vector<BoostAdProbabilityElement> BoostAdProbability;

    // --- Values that AfterRead converts from the file's tables ---

    std::vector<std::string> COMMUNITY_LANGS;
    OrderedMap<std::string, std::string> DeleteConfirmLangs;
    /// Factors for the coins in a cashbox on the board. Keys: how many purchases the player must have made.
    OrderedMap<int, float> CashboxCountKoef;
    std::vector<float> WINRATE_CURVES_STEPS;
    /// The least number of moves that TryAgainWindow sells. Keys: in how many attempts at the level the
    /// player must have seen that window, and the level's difficulty.
    OrderedMap<int, OrderedMap<int, int>> BoostAddMovesOnLose;

    /// What a team's member may ask the others for: lives, or pieces of a collection. Null if
    /// `COMMUNITY_REQUEST_ITEMS` has no such entry.
    const ItemCount* COMMUNITY_REQUEST_ITEM_LIVE() const;
    const ItemCount* COMMUNITY_REQUEST_ITEM_COLLECTION() const;
    int COMMUNITY_REQUEST_MAX_ITEMS_LIVES() const;
    int COMMUNITY_REQUEST_MAX_ITEMS_COLLECTION() const;
    std::int64_t COMMUNITY_REQUEST_ITEM_LIVE_TIMER() const;
    std::int64_t COMMUNITY_REQUEST_ITEM_COLLECTION_TIMER() const;

    /// The word that the player must type in this language to confirm that the account is deleted.
    std::string GetDeleteConfirmStringForLang(const std::string& lang) const;
    /// Returns how much this number of start boosters adds to the win rate that the game aims at, as a share
    /// from 0 to 1.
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
