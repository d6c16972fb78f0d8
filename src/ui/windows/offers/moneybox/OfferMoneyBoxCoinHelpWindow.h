#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class BasicButton;
class Text;
class UserOffer;

/// How the money box works, in three pictures. The first time in a run they come one after another.
class OfferMoneyBoxCoinHelpWindow final : public AbstractWindow {
    COMPONENT(OfferMoneyBoxCoinHelpWindow, AbstractWindow)
public:
    static OfferMoneyBoxCoinHelpWindow* Of(const UserOffer* offer);

private:
    void Init(const UserOffer* offer);
    Promise<> ShowStepsInTurn();

    Ref<Text> _title;
    std::vector<Ref<Object>> _steps;
    Ref<BasicButton> _continueButton;
};
