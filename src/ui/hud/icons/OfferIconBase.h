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

/// Marks the icons of what pays more on harder levels; the start window shows their pictures.
class IMultipliedReward {
protected:
    ~IMultipliedReward() = default;
};

/// The button of an offer or an event beside the location: a picture, a countdown, a badge. It also catches
/// what a level has earned for it. Templates begin with `from="Offers/IconBase"`; a picture
/// "hud/icons/TYPE" takes the place of the template's own.
class OfferIconBase : public Component, public IItemDropAnimated {
    COMPONENT(OfferIconBase, Component)

public:
    using InitClip = Callback<void(Object*)>;

    /// A new icon for the data, made of its template; none, with a log line, when that can't be had.
    static Promise<Ref<OfferIconBase>> GetIcon(Keep<IOfferData> data);

    IOfferData* Data() const { return _data; }
    /// Null for data of another class.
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
    /// Brings countdown and badge up to date, every second.
    virtual void OnTimer();

    void OnAdd(OffersPanel* panel);
    void OnRemove();
    void OnClick();

    // --- After a level ---
    /// So many drops, shortly after one another.
    virtual Promise<> ShowDrop(int count, InitClip initAction = {});
    /// A clip flies into a copy of the icon that stands above the windows. Resolved when it arrives.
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
    Template dropTemplate; ///< without one the icon takes no drops
    Ref<CanvasGroup> alphaGroup;
    Vector3 dropStart; ///< in the world

private:
    /// The icon is unseen as long as any of its copies exists.
    OfferIconBase* MakeStandIn();

    Keep<IOfferData> _data;
    Ref<OffersPanel> _panel;
    Tween _shakeTween;
    int _standIns = 0;
};
