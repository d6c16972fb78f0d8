#pragma once

#include "engine/core/Callback.h"
#include "offers/kinds/UserOfferOneTime.h"
#include "ui/windows/offers/packs/PackOfferWindow.h"

class AbstractAnimationController;
class ItemCountList;

/// Asks whether a one-time offer is really to be given up. It is left only by an answer.
class OfferRefuseWindow : public AbstractWindow {
    COMPONENT(OfferRefuseWindow, AbstractWindow)
public:
    void Init(Callback<> onOfferReject);

private:
    Ref<BasicButton> _btnYes, _btnNo;
};

/// A pack that is held out once. It is left only by buying, or through its refuse window.
class OneTimeOfferWindow : public PackOfferWindow {
    COMPONENT(OneTimeOfferWindow, PackOfferWindow)
public:
    /// The window of the offer's kind.
    static OneTimeOfferWindow* Of(UserOfferOneTimeAbstract* offer);

protected:
    virtual void PlayAnimations() { ShowItems(); }

private:
    template <class Window, class RefuseWindow>
    static OneTimeOfferWindow* Open(UserOfferOneTimeAbstract* offer);

    Ref<BasicButton> _close;
};

/// Shows the boosters that last for a time in a row of their own, under that time.
class OfferChiefPackWindow final : public OneTimeOfferWindow {
    COMPONENT(OfferChiefPackWindow, OneTimeOfferWindow)

    void ShowOtherItems(const Items& items) override;

    Ref<ItemCountList> _timed;
    Ref<Text> _time;
};

/// Its items come out when the toaster has been charged.
class OfferElectroWindow final : public OneTimeOfferWindow {
    COMPONENT(OfferElectroWindow, OneTimeOfferWindow)

    void OnWindowStart() override;
    void PlayAnimations() override {}
    Promise<> Charge();

    Ref<AbstractAnimationController> _figure;
};

// The others differ only in their templates, and in their names for the analytics.
#define ONE_TIME_WINDOW(Name, Base)                                                                          \
    class Name final : public Base {                                                                         \
        COMPONENT(Name, Base)                                                                                \
    }
ONE_TIME_WINDOW(OfferBoostersPackWindow, OneTimeOfferWindow);
ONE_TIME_WINDOW(OfferBoostersTrolleyWindow, OneTimeOfferWindow);
ONE_TIME_WINDOW(OfferBoostersPackRefuseWindow, OfferRefuseWindow);
ONE_TIME_WINDOW(OfferBoostersTrolleyRefuseWindow, OfferRefuseWindow);
ONE_TIME_WINDOW(OfferChiefPackRefuseWindow, OfferRefuseWindow);
ONE_TIME_WINDOW(OfferElectroRefuseWindow, OfferRefuseWindow);
#undef ONE_TIME_WINDOW
