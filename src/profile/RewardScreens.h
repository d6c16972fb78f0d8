#pragma once

#include "config/items/ItemCount.h"
#include "core/OtherWindows.h"
#include "core/UpCall.h"
#include "offers/IOfferData.h"
#include "profile/UserAdType.h"

class Object;

/// A reward in a chest, and the look of its window.
struct ChestReward {
    static constexpr int BonusChestLook = 4;

    std::vector<ItemCount> Items;
    int ChestTemplateId = 0; ///< the chest's look: 0 wood, 1 mint, 2 blueberry, 3 gold, 4 bonus chest
    /// The point in the world from which the chest flies into the window.
    std::optional<Vector3> ChestPosition;
    /// If set, the chest flies from the icon of this offer or event; ignored if `ChestTemplateId` is 0.
    Ref<IOfferData> OfferData;
    UserAdType DoubledAt = UserAdType::NONE;
    std::string Title; ///< the window's title; if empty, "You got"
    OtherWindows Others = OtherWindows::Close;
    bool AutoOpen = false;
};

/// Opens the windows that show a reward. The HUD's counters leave the reward out until it has flown there. A
/// window's promise is resolved when the window closes.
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
    /// Shows the bonus chest. The player gets its reward only after watching an advert.
    static inline ScreenCall<Promise<>(Items, int chestTemplateId, int advertPoint)> ShowBonusChest;
    static inline ScreenCall<Promise<>(Items, const std::string& title)> ShowCashbox;
    static inline ScreenCall<Promise<>(const IOfferData* pass, Items)> ShowPassReward;
    /// Shows the items in a `YouGotWindow`. `specialIcon` is the picture for coins, or "" for the usual one.
    static inline ScreenCall<Promise<>(Items, const std::string& specialIcon)> ShowItemsList;
    static inline ScreenCall<void(const std::string& text)> DropText;

    // --- The icons of offers and events in the menu ---

    /// Lets `count` small animated objects fly into the icon of the offer or event.
    static inline ScreenCall<Promise<>(const IOfferData*, int count, Callback<void(Object*)> initClip)>
        ShowIconDrop;
    /// Checks now which icons of offers and events to add or remove. The icons are also checked once a
    /// second.
    static inline ScreenCall<void()> UpdateIcons;
    /// Does the same as the menu's play button if there is a next level.
    static inline ScreenCall<void()> TryOpenLevelEnterWindow;
};
