#pragma once

#include "engine/core/Callback.h"
#include "offers/kinds/UserOfferOneTime.h"
#include "ui/windows/offers/packs/PackOfferWindow.h"

class AbstractAnimationController;
class ItemCountList;

/// Asks whether the player really gives up a one-time offer. The player can close the window only by "Yes" or
/// "No".
class OfferRefuseWindow : public AbstractWindow {
    COMPONENT(OfferRefuseWindow, AbstractWindow)
public:
    void Init(Callback<> onOfferReject);

private:
    Ref<BasicButton> _btnYes, _btnNo;
};

/// Sells a pack that is offered only at one moment, such as after a lost level. The player can close the
/// window only by buying the pack, or by confirming in an OfferRefuseWindow that they don't want it.
class OneTimeOfferWindow : public PackOfferWindow {
    COMPONENT(OneTimeOfferWindow, PackOfferWindow)
public:
    /// Opens the window that belongs to the offer's type. Null if no window can open now.
    static OneTimeOfferWindow* Of(UserOfferOneTimeAbstract* offer);

protected:
    virtual void PlayAnimations() { ShowItems(); }

private:
    template <class Window, class RefuseWindow>
    static OneTimeOfferWindow* Open(UserOfferOneTimeAbstract* offer);

    Ref<BasicButton> _close;
};

/// Sells the chef's pack. Boosters that last for a time have a row of their own, with that time below it.
class OfferChiefPackWindow final : public OneTimeOfferWindow {
    COMPONENT(OfferChiefPackWindow, OneTimeOfferWindow)

    void ShowOtherItems(const Items& items) override;

    Ref<ItemCountList> _timed;
    Ref<Text> _time;
};

/// Sells the power set. The items appear after the toaster's first animation.
class OfferElectroWindow final : public OneTimeOfferWindow {
    COMPONENT(OfferElectroWindow, OneTimeOfferWindow)

    void OnWindowStart() override;
    void PlayAnimations() override {}
    Promise<> Charge();

    Ref<AbstractAnimationController> _figure;
};

// These windows behave like their base class. Each has an XML template of its own.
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
