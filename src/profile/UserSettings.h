#pragma once

#include "engine/core/Event.h"
#include "engine/data/Json.h"
#include "foundation/UtilsRecords.h"

#include <optional>
#include <string>
#include <vector>

struct ServerLastJackpotWinner;

/// Small values about the player, such as "music is on" or "this hint was shown", which are part of the saved
/// profile. Known values are members that read and write like variables: `Settings->IsMusic = false`. Other
/// code may save values under keys of its own.
class UserSettings : public Counted {
public:
    enum class Sent { Always, OnChange };

    /// A setting with a fixed key and type, which reads and writes like a variable. Flags are saved as 1 and
    /// 0.
    template <class T>
    class Value {
    public:
        Value(UserSettings* bag, const char* key, Sent sent = Sent::Always, void (*onChange)(T) = nullptr)
            : _bag(*bag)
            , _key(key)
            , _sent(sent)
            , _onChange(onChange) {}
        Value(const Value&) = delete;

        T Get() const {
            if constexpr (std::is_same_v<T, bool>)
                return _bag.GetFlag(_key);
            else
                return _bag.Get<T>(_key);
        }
        operator T() const { return Get(); }
        void operator=(const T& value) {
            using Stored = std::conditional_t<std::is_same_v<T, bool>, int, T>;
            const bool changed = value != Get();
            _bag.Set(_key, Stored(value), changed || _sent == Sent::Always);
            if (changed && _onChange) _onChange(value);
        }

    private:
        UserSettings& _bag;
        const char* const _key;
        const Sent _sent;
        void (*const _onChange)(T);
    };
    using Flag = Value<bool>;
    using Number = Value<int>;
    using Time = Value<std::int64_t>;

    UserSettings() { Clear(); }

    // --- By key ---

    /// The value of this key. If the key is missing, or its value can't be read as a T, a default-constructed
    /// T.
    template <class T>
    T Get(std::string_view key) const {
        return UtilsRecords::Parse<T>(Find(key));
    }
    bool GetFlag(std::string_view key) const;
    std::string GetString(std::string_view key) const { return Get<std::string>(key); }
    bool Contains(std::string_view key) const { return _values.Has(key); }
    void Set(const std::string& key, Json value, bool needSave = true);
    /// Takes over the settings of a record, without saving them again.
    void Update(const Json::Map& values);
    /// Resets all settings to their defaults, without saving them.
    void Clear();
    /// The keys of the settings that the player switches on and off, with their values for a new player.
    static const Json::Map& Switches();

    // --- The player's choices ---

    Flag IsSound{this, "sound", Sent::OnChange, &ChangeSound};
    Flag IsMusic{this, "music", Sent::OnChange, &ChangeMusic};
    Flag IsHintsOn{this, "hint", Sent::OnChange};
    Flag IsNotificationsOn{this, "notif", Sent::OnChange};
    Flag IsChatOn{this, "chat"};
    Value<std::string> Avatar{this, "avatar"};
    Number RateUs{this, "rate_us"};
    bool IsRatedUs() const { return RateUs > 0; }
    /// The language that is stored in the settings, or the present language if none is.
    std::string LangPref() const;
    void SetLangPref(const std::string& language);

    // --- What was seen ---

    Flag IsProfileWasViewed{this, "profile_viewed"};
    Flag IsWasProfileTutor{this, "profile_tut"};
    Flag WasHungerFireTutorShown{this, "fire_hunger_tutor"};
    Flag WasCaribbeanTutorShown{this, "caribbean_tutor"};
    Flag CardCollectionsTutorSeen{this, "card_coll_tut"};
    Flag LeaderboardSeenAfterLevel{this, "leaderboard_after_level"};
    Time PassCafeShowed{this, "pass_cafe_t"};
    Time PassCafeShowBuyTime{this, "pass_cafe_bt"};
    Time LastBonusChestShowTime{this, "b_chest_time", Sent::OnChange};
    bool WasTutorOnLevel(int levelId) const;
    void SetTutorWatchedOnLevel(int levelId);

    /// The ids of items that the player has looked at, and that therefore aren't marked as new.
    const std::vector<int>& ViewedItems() const;
    void SetViewedItem(int id, bool viewed);
    Event<> OnSeenItemsUpdated;

    // --- The team ---

    Flag WasCommunityJoinRewardWindowShown{this, "show_comm_join"};
    Flag WasCommunityJoinReward{this, "comm_join_rwrd"};
    Flag ShowEventTeamChestWindowOnStart{this, "show_event_team_chest"};
    Time ChatCloseTime{this, "chat_close_time", Sent::OnChange};
    /// Time stamp of the last shown notice that a team has removed the player or declined a request to join.
    Time LastNotice{this, "team_notice", Sent::OnChange};

    // --- The wheel ---

    Number LastWheelProgress{this, "l_wheel_prog"};
    Number LastWheelProgressStep{this, "l_wheel_prog_step"};
    Time LastWheelStartTime{this, "l_wheel_tm"};
    /// Reads who has won the wheel's jackpot last. False if nobody is stored.
    bool LoadLastJackpotWinner(ServerLastJackpotWinner& winner) const;
    void SaveLastJackpotWinner(const ServerLastJackpotWinner& winner);

    // --- The pace of adverts and offers ---

    Number PaymentInitTime{this, "payment_init_time"};
    Time NoAdsOfferLastTime{this, "noAdsOfferTime", Sent::OnChange};
    Time InterstitialShowLastTime{this, "interstitialShowTime", Sent::OnChange};
    Time TryAgainShowAdTime{this, "try_again_ad_time", Sent::OnChange};
    Number TryAgainSeenNewAdLogic{this, "try_again_seen", Sent::OnChange};
    Number TryAgainBoughtTimes{this, "try_again_bought_times", Sent::OnChange};
    Flag TryAgainBoughtStopChecking{this, "try_again_bought_stop_checking"};
    Flag TryAgainBoughtNeedAdOff{this, "try_again_bought_need_ad_off"};
    Number TryAgainBoughtStopCheckingLevel{this, "try_again_bought_stop_checking_level", Sent::OnChange};

private:
    static void ChangeSound(bool isOn);
    static void ChangeMusic(bool isOn);
    static void Save(const std::string& key, const Json& value);
    const Json& Find(std::string_view key) const;

    Json::Map _values;
    mutable std::optional<std::vector<int>> _viewedItems;
};
