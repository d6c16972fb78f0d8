#pragma once

#include "config/SortingData.h"
#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

class CanvasGroup;
class IOfferData;
class IconsGroupBase;
class OfferIconBase;
class ScrollRectController;

/// The icons of offers and events at one edge of the main tab.
class OffersPanel : public Component {
    COMPONENT(OffersPanel, Component)

public:
    /// Height that the scroll buttons take from the icons, in canvas units.
    static constexpr float OffsetY = 60;

    OffersPanelType PanelType = OffersPanelType::NotShow;

    std::vector<OfferIconBase*> All() const;
    OfferIconBase* GetIconByData(const IOfferData* data) const;
    /// Number of icons in the panel. A group counts as one icon.
    int GetIconsCount() const;
    IconsGroupBase* Group() const;
    bool ButtonsShowed() const { return _buttonsShowed; }

    /// True if an icon was requested for this offer or event and not removed afterwards.
    bool AlreadyAddToLoad(const IOfferData* data) const;
    void AddToLoad(IOfferData* data);

    void Add(OfferIconBase* icon);
    /// Destroys the icon if it is in this panel.
    void OnOfferFinish(OfferIconBase* icon);

    /// Fades the panel in. After Hide with `needVisibleLock`, only a call with `needVisibleUnlock` does so.
    void Show(bool needVisibleUnlock = false);
    void Hide(bool needVisibleLock = false);

    void OnDestroyed() override;

private:
    void UpdateIconsParent();
    void CheckButtons();
    Tween FadeTo(float alpha);

    Ref<Object> ScrollContent;
    Ref<CanvasGroup> alphaGroup;
    Ref<IconsGroupBase> offersGroup;
    Ref<ScrollRectController> _scrollRectController;

    std::vector<Ref<OfferIconBase>> _all;
    std::vector<Ref<IOfferData>> _toLoadList;
    Tween _fade;
    bool _visibleLock = false;
    bool _buttonsShowed = false;
};
