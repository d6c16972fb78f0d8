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

/// The loading screen between the menu and a level.
class HUDLoadingScreen : public Component {
    COMPONENT(HUDLoadingScreen, Component)

public:
    /// Offers the player this booster for an advert, which begins after a countdown. Resolved with the
    /// watched advert, or with null.
    static inline ScreenCall<Promise<std::shared_ptr<AdOptions>>(UserAdType, Item* boost)> OfferAdvert;

    /// Covers the screen while the level is prepared, but for at least two seconds. Meanwhile the player may
    /// get `boostItem` for watching an advert. Resolved with the boosters to add to the level.
    Promise<std::vector<ItemCount>> ShowNext(Promise<> loadLevelPromise, Item* boostItem);
    /// Covers the screen, calls `onShowAction`, and uncovers the screen when `advertPromise` has ended. Then
    /// calls `afterAdvertAction`.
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
