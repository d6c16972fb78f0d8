#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class BasicButton;
class Text;
class UserOffer;

/// Explains the money box in three pictures. When the window opens for the first time in a run of the
/// program, the pictures appear one after another.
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
