#pragma once

#include "config/items/ItemCount.h"
#include "core/UpCall.h"
#include "engine/core/Callback.h"
#include "engine/core/Promise.h"
#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

class AbstractWindow;
class LoadingScreenSpawner;
struct AdOptions;
enum class UserAdType : std::int32_t;

/// The loading screen that covers the game while a level is prepared, and around the adverts between levels.
class HUDLoadingScreen : public Component {
    COMPONENT(HUDLoadingScreen, Component)

public:
    /// Offers the player this booster for an advert, which begins after a countdown. Resolved with the advert
    /// if it was watched, and with null if not.
    static inline ScreenCall<Promise<std::shared_ptr<AdOptions>>(UserAdType, Item* boost)> OfferAdvert;

    /// Covers the screen until the level is ready, but for at least two seconds. Meanwhile the player may get
    /// `boostItem` for watching an advert. Resolved with the boosters to add to the level.
    Promise<std::vector<ItemCount>> ShowNext(Promise<> loadLevelPromise, Item* boostItem);
    /// Covers the screen, calls `onShowAction` to start the advert, and uncovers the screen when
    /// `advertPromise` has ended. At last calls `afterAdvertAction`.
    Promise<> ShowInterstitial(Callback<> onShowAction, Promise<> advertPromise,
                               Callback<Promise<>()> afterAdvertAction = {});
    /// Shows all pictures of the loading screen, one after another.
    Promise<> ShowAll();

private:
    void Show();
    Promise<> Hide();
    Promise<std::vector<ItemCount>> TryShowAd(Item* advertItem);

    Ref<LoadingScreenSpawner> _loadingScreenSpawner;
    Ref<AbstractWindow> _rewardWindow;
    Tween _fade;
};
