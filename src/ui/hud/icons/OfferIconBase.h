#pragma once

#include "engine/core/Callback.h"
#include "engine/data/Template.h"
#include "engine/scene/Object.h"
#include "engine/time/Tween.h"
#include "offers/IOfferData.h"
#include "ui/hud/IItemDropAnimated.h"

class BasicButton;
class CanvasGroup;
class Image;
class OffersPanel;
class Text;

/// Marks the icons of offers and events that give more points for harder levels.
class IMultipliedReward {
protected:
    ~IMultipliedReward() = default;
};

/// The icon of an offer or event at the edge of the main tab: a button with a picture, a countdown and a
/// badge. If there is a picture "hud/icons/TYPE", it replaces the template's picture.
class OfferIconBase : public Component, public IItemDropAnimated {
    COMPONENT(OfferIconBase, Component)

public:
    using InitClip = Callback<void(Object*)>;

    /// Creates the icon of an offer or event from its template. Resolved with null if the template can't be
    /// loaded.
    static Promise<Ref<OfferIconBase>> GetIcon(Keep<IOfferData> data);

    IOfferData* Data() const { return _data; }
    /// The offer or event as a T. Null if it is of another class.
    template <class T>
    T* DataAs() const {
        return dynamic_cast<T*>(Data());
    }
    virtual void SetData(IOfferData* data);
    OffersPanel* Panel() const;
    BasicButton* IconButton() const;
    Image* GetImage() const;

    virtual bool NeedShowAlarm() const = 0;
    virtual bool AddAsFirstSibling() const { return false; }
    /// Updates the countdown and the badge. Called every second.
    virtual void OnTimer();

    void OnAdd(OffersPanel* panel);
    void OnRemove();
    void OnClick();

    // --- Animations after a level ---
    /// Lets `count` clips fly into the icon, each shortly after the one before. Resolved when all have
    /// arrived.
    virtual Promise<> ShowDrop(int count, InitClip initAction = {});
    /// Lets one clip fly into a copy of the icon that is drawn above the rest of the HUD. Resolved when the
    /// clip arrives.
    virtual Promise<> CreateAndShowDrop(InitClip initAction = {});
    virtual Promise<> AfterDrop() { return Promise<>::Resolved(); }
    virtual Promise<> ShakeAnimation();

    Vector3 GetPositionGlobal() const override { return Owner()->Position(); }
    void OnItemDropArrival() override {}
    void OnDestroyed() override { RemoveListeners(); }

protected:
    virtual void UpdateAlarm();
    virtual void AddListeners() {}
    virtual void RemoveListeners() {}

    Ref<BasicButton> button;
    Ref<Image> image;
    Ref<Text> timeText;
    Ref<Object> alarmPanel;
    Template dropTemplate; ///< the clip that flies into the icon; if it is missing, nothing flies
    Ref<CanvasGroup> alphaGroup;
    Vector3 dropStart; ///< the point in world space from which clips fly into the icon

private:
    /// Creates a copy of the icon above the rest of the HUD. The icon itself is invisible until all its
    /// copies are destroyed.
    OfferIconBase* MakeStandIn();

    Keep<IOfferData> _data;
    Ref<OffersPanel> _panel;
    Tween _shakeTween;
    int _standIns = 0;
};
