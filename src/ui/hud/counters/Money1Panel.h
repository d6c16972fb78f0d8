#pragma once

#include "core/GameEvents.h"
#include "ui/hud/counters/ResourcePanel.h"

/// The coins. It leads to the bank, and bears a dot while an advert there gives some.
class Money1Panel : public ResourcePanel {
    COMPONENT(Money1Panel, ResourcePanel)
public:
    /// For the bank's own counter: no dot and no plus from now on.
    void HideIcons();
    /// Above a window it leads nowhere, and has neither until it is back.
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
