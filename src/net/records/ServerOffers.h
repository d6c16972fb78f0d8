#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Maybe.h"
#include "engine/data/Records.h"

#include <optional>
#include <string>

/// The members that all offers have. Offers are sent and saved as JSON. Code that knows the kind of an offer
/// reads the JSON as one of the records below.
struct ServerOffer {
    std::optional<int> Id;
    std::string Type;
    std::optional<std::int64_t> TimeEnd, Stm;
    std::optional<int> Ttl; ///< only stored: the game goes by `TimeEnd`
    std::optional<int> LevelNeed;
    std::string TranslKey;
    /// True if the offer began anew at the last merge of the server's data.
    bool NeedReset = false;
    Maybe<ItemCount> StartReward;
    std::optional<bool> Inited;

    bool Enabled() const;

    RECORD(ServerOffer);
};

/// Reads an offer of a known kind. Throws a JsonError if the JSON has another form.
template <class Offer>
Offer ReadOffer(const Json& offer) {
    return ReadJson<Offer>(offer.Print());
}
template <class Offer>
Json OfferJson(const Offer& offer) {
    return Json::Parse(WriteJson(offer));
}

struct ServerOfferStarterKit : ServerOffer {
    std::optional<int> BankPosition;
    std::optional<int> BankPositionOld; ///< position whose price the first aid offer shows crossed out
    std::string Sale;
    MaybeList<ItemCount> Items;
    std::optional<int> BuyLimit;

    RECORD(ServerOfferStarterKit);
};

struct ServerOfferFirstAid : ServerOfferStarterKit {
    std::optional<int> MoneyLimit, BankPositionSmall;
    MaybeList<ItemCount> ItemsSmall;

    RECORD(ServerOfferFirstAid);
};

struct ServerOfferOneTime : ServerOfferStarterKit {
    std::optional<int> PreBoostFilter, CollectionsFilter, MoneyLimit;
    std::optional<bool> Closed;

    RECORD(ServerOfferOneTime);
};

struct ServerOfferNoAds : ServerOffer {
    std::optional<int> Frequency, ShowPerDay, LevelsPerShow, LevelsCount;
    std::optional<int> BankPosition, BankPositionWithReward;

    RECORD(ServerOfferNoAds);
};

struct ServerOfferCaribbean : ServerOffer {
    std::optional<int> BankPosition;
    MaybeList<ItemCount> Items;

    RECORD(ServerOfferCaribbean);
};

enum class LadderBankPositionType { drop = 0, pos = 1, items = 2, undefined = 3 };

struct ServerOfferLadderThreshold {
    MaybeList<ItemCount> Items;
    std::optional<int> Pos;
    std::optional<int> Drop; ///< the id of a free reward in the table of drops

    RECORD(ServerOfferLadderThreshold);
};

struct ServerOfferLadder : ServerOffer {
    MaybeMap<int, ServerOfferLadderThreshold> Thresholds;
    std::optional<int> ReturnIndex, LastBuyThresholdId;

    RECORD(ServerOfferLadder);
};

struct ServerOfferMoneyBox : ServerOffer {
    struct CountData {
        std::optional<int> Count;

        RECORD(CountData);
    };
    using Task = CountData;

    std::optional<int> Count;
    std::optional<bool> NeedShow;
    std::optional<int> BankPosition, Item;
    Maybe<CountData> Thresholds;
    MaybeMap<int, Task> Tasks;

    RECORD(ServerOfferMoneyBox);
};

struct ServerOfferCollect : ServerOffer {
    struct CollectThresholdData {
        std::optional<int> Need;
        MaybeMap<int, int> Needs; ///< how many chips are needed, by the number of the player's payments
        MaybeList<ItemCount> Reward;
        std::optional<bool> IsTaken;
        std::optional<int> ChoosedPayCount;

        int CountNeed() const {
            return ChoosedPayCount > 0 ? Needs.Get(*ChoosedPayCount, Need.value_or(0)) : Need.value_or(0);
        }
        RECORD(CollectThresholdData);
    };

    MaybeMap<int, CollectThresholdData> Thresholds;
    std::optional<int> Count, TargetChipId;

    RECORD(ServerOfferCollect);
};

struct ServerOfferInviteFriends : ServerOffer {
    MaybeList<ItemCount> Reward, FriendReward;
    std::optional<int> Need, Progress, PNeed;
    MaybeList<std::string> NewFriendsUids;
    std::optional<bool> HideNoAds;

    RECORD(ServerOfferInviteFriends);
};

struct ServerOfferTeam : ServerOffer {
    struct BankData {
        int Position = 0;
        std::optional<int> BuyLimit;
        std::optional<int> TeamItemId;

        /// The item that the other members of the buyer's team get; null if there is none.
        Item* TeamLivesItem() const;

        RECORD(BankData);
    };

    MaybeMap<int, BankData> Bank;

    RECORD(ServerOfferTeam);
};
