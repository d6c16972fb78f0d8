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
    /// If set, the chest flies from the icon of this offer or event; ignored for the wooden chest.
    Ref<IOfferData> OfferData;
    UserAdType DoubledAt = UserAdType::NONE;
    std::string Title; ///< the window's title; if empty, "You got"
    OtherWindows Others = OtherWindows::Close;
    bool AutoOpen = false;
};

/// Opens the windows that show a reward. Mostly, the player must already own the reward. Call these functions
/// right after the answer was applied: then the HUD's counters keep their old numbers until the reward has
/// flown there. A window's promise is resolved when the window has closed.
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
    /// Shows all items in one list (see `YouGotWindow`). `specialIcon` is the picture for coins, or "" for
    /// the usual one.
    static inline ScreenCall<Promise<>(Items, const std::string& specialIcon)> ShowItemsList;
    static inline ScreenCall<void(const std::string& text)> DropText;

    // --- The icons of offers and events in the menu ---

    /// Lets `count` small animated objects fly into the icon of the offer or event. `initClip` sets up each
    /// of them.
    static inline ScreenCall<Promise<>(const IOfferData*, int count, Callback<void(Object*)> initClip)>
        ShowIconDrop;
    /// Adds and removes the icons of offers and events at once. Otherwise this happens only once a second.
    static inline ScreenCall<void()> UpdateIcons;
    /// Opens the window of the next level, if there is one.
    static inline ScreenCall<void()> TryOpenLevelEnterWindow;
};
