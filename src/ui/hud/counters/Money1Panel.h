#pragma once

#include "core/GameEvents.h"
#include "ui/hud/counters/ResourcePanel.h"

/// The counter of coins. By default, a tap opens the shop. A dot shows that the player can watch an advert
/// for coins there.
class Money1Panel : public ResourcePanel {
    COMPONENT(Money1Panel, ResourcePanel)
public:
    /// Removes the dot and the plus sign permanently.
    void HideIcons();
    /// Shows the counter above the windows until AddBackToHud, without the dot and the plus sign.
    void AddToWindow() override;
    void AddBackToHud() override;

    void OnStart() override;

protected:
    Observable<std::int64_t>* Property() const override;
    void OnAddClick() override;

private:
    void OnAdsUpdated(const GameEvents::UserAdsUpdated&) { UpdateAdNotify(); }
    void OnAdWatched(const GameEvents::UserAdsWatchStatusUpdate&) { UpdateAdNotify(); }
    void UpdateAdNotify();
    void SetLifted(bool isLifted);

    Ref<Object> _adNotify;
    Ref<Object> _btnPlus;
    bool _iconsHided = false;
    bool _isLifted = false;
};
