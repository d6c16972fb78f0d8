#pragma once

#include "config/items/ItemCount.h"
#include "core/OtherWindows.h"
#include "core/UpCall.h"
#include "offers/IOfferData.h"
#include "profile/UserAdType.h"

class Object;

/// A reward that comes in a chest.
struct ChestReward {
    static constexpr int BonusChestLook = 4;

    std::vector<ItemCount> Items;
    int ChestTemplateId = 0;              ///< its look: wood, mint, blueberry, gold, and the bonus chest's
    std::optional<Vector3> ChestPosition; ///< where in the world it comes from
    Ref<IOfferData> OfferData;            ///< or from this one's icon; never the plain wooden chest
    UserAdType DoubledAt = UserAdType::NONE;
    std::string Title; ///< "You got" when empty
    OtherWindows Others = OtherWindows::Close;
    bool AutoOpen = false;
};

/// How models present a reward. The player owns it already: ask right after the answer was applied, and the
/// counters keep their old numbers until it has landed. Promises are resolved when the window has closed, and
/// at once when there is none. For a flight without a window see UserItems::DropItems.
class RewardScreens {
public:
    using Items = const std::vector<ItemCount>&;

    // --- Under a title: see TextRewardWindow ---
    static inline ScreenCall<Promise<>(Items, OtherWindows)> ShowYouGot;
    static inline ScreenCall<Promise<>(Items, OtherWindows)> ShowYouGotWithNoAds;
    static inline ScreenCall<Promise<>(Items, bool isLast)> ShowTempleFinish;
    static inline ScreenCall<Promise<>(Items, int place)> ShowPrizePlace;

    // --- Other ways ---
    static inline ScreenCall<Promise<>(const ChestReward&)> ShowChest;
    /// The one reward that the player doesn't own yet: the window asks for it after the advert.
    static inline ScreenCall<Promise<>(Items, int chestTemplateId, int advertPoint)> ShowBonusChest;
    static inline ScreenCall<Promise<>(Items, const std::string& title)> ShowCashbox;
    static inline ScreenCall<Promise<>(const IOfferData* pass, Items)> ShowPassReward;
    /// A plain list: see YouGotWindow.
    static inline ScreenCall<Promise<>(Items, const std::string& specialIcon)> ShowItemsList;
    static inline ScreenCall<void(const std::string& text)> DropText;

    // --- The icon of an offer or an event; without one nothing happens ---
    /// So many clips fly into it; `initClip` fills each in. See OfferIconBase::ShowDrop.
    static inline ScreenCall<Promise<>(const IOfferData*, int count, Callback<void(Object*)> initClip)>
        ShowIconDrop;
    /// Icons come and go now, not at the next second.
    static inline ScreenCall<void()> UpdateIcons;
    /// After a cup was joined: see OffersController.
    static inline ScreenCall<void()> TryOpenLevelEnterWindow;
};
