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

/// The curtain that covers everything while a level is prepared, and around adverts between levels. It always
/// goes again, also when what it waits for fails.
class HUDLoadingScreen : public Component {
    COMPONENT(HUDLoadingScreen, Component)

public:
    /// Counts down to an advert for this booster. Gives the advert once it was watched, else null.
    static inline ScreenCall<Promise<std::shared_ptr<AdOptions>>(UserAdType, Item* boost)> OfferAdvert;

    /// Stays two seconds at least, and until the level is ready. With a booster it offers that for an advert,
    /// and gives what was won; nothing when the level fails to load.
    Promise<std::vector<ItemCount>> ShowNext(Promise<> loadLevelPromise, Item* boostItem);
    /// `onShowAction` starts the advert, once the curtain is up.
    Promise<> ShowInterstitial(Callback<> onShowAction, Promise<> advertPromise,
                               Callback<Promise<>()> afterAdvertAction = {});
    /// Every picture in turn.
    Promise<> ShowAll();

private:
    void Show();
    Promise<> Hide();
    Promise<std::vector<ItemCount>> TryShowAd(Item* advertItem);

    Ref<LoadingScreenSpawner> _loadingScreenSpawner;
    Ref<AbstractWindow> _rewardWindow;
    Tween _fade;
};
