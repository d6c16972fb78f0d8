#pragma once

#include "config/SortingData.h"
#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

class CanvasGroup;
class IOfferData;
class IconsGroupBase;
class OfferIconBase;
class ScrollRectController;

/// A strip of icons at an edge of the main tab, in their order. It scrolls when they are too many, and may
/// fold some of them into a group.
class OffersPanel : public Component {
    COMPONENT(OffersPanel, Component)

public:
    /// The room that the scroll buttons take.
    static constexpr float OffsetY = 60;

    OffersPanelType PanelType = OffersPanelType::NotShow;

    std::vector<OfferIconBase*> All() const;
    OfferIconBase* GetIconByData(const IOfferData* data) const;
    /// The group counts as one.
    int GetIconsCount() const;
    IconsGroupBase* Group() const;
    bool ButtonsShowed() const { return _buttonsShowed; }

    /// Data stays on this list until its icon is removed, so what failed to load is not asked for again.
    bool AlreadyAddToLoad(const IOfferData* data) const;
    void AddToLoad(IOfferData* data);

    void Add(OfferIconBase* icon);
    /// Destroys the icon, if it is one of this panel's.
    void OnOfferFinish(OfferIconBase* icon);

    /// A panel that was hidden with the lock comes back only with the unlock.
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
