/*
 * Fills a hint bubble with one button and places it beside its target. Both static helpers get the
 * bubble from HintFactory and hand a text and an action to Show. As they share one bubble, each
 * Show replaces the text, the action, the lock and the preferred side that the previous call left
 * behind.
 */
#include "ui/framework/windows/ButtonHint.h"

#include "config/StaticData.h"
#include "config/items/Item.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/windows/AbstractWindow.h"
#include "ui/framework/windows/HintFactory.h"

COMPONENT_FIELDS(ButtonHint, FIELD(_button));

void ButtonHint::Show(const Object* target, const std::string& buttonText, Callback<> onClick,
                      bool hideOnClick, const Callback<bool()>& lockChecker, bool needTopPipka) {
    // SetTarget reads this flag through WantsBelow, so it must be set before the bubble is placed.
    _needTopPipka = needTopPipka;
    Show();
    if (_button) {
        _button->SetText(buttonText);
        _button->SetOnClick(this, [this, onClick, hideOnClick] {
            if (onClick) onClick();
            if (hideOnClick) Hide();
        });
        // The checker is asked once, here, so the lock doesn't follow changes that happen while
        // the bubble is open. Without a checker the button is unlocked.
        _button->SetLock(lockChecker && !lockChecker(), false);
    }
    SetTarget(target);
}

void ButtonHint::OfUserProfile(const Object* source, Callback<> openProfile) {
    if (auto* hint = HintFactory::Create<ButtonHint>())
        hint->Show(source, Game::Localize("show_profile_btn"), std::move(openProfile));
}

void ButtonHint::OfCard(const Object* source, Callback<> changeCard, AbstractWindow* window) {
    auto* hint = HintFactory::Create<ButtonHint>();
    if (!hint) return;
    // On a tap the window is closed first, and only then is the card exchanged.
    const auto change = [changeCard = std::move(changeCard), window = Ref(window)] {
        if (window) window->Close();
        if (changeCard) changeCard();
    };
    const auto hasWildCard = [] {
        const Item* card = Game::Static->Items->WildCard();
        return card && card->UserAmount() > 0;
    };
    hint->Show(source, Game::Localize("use_wild_card"), {hint, change}, true, hasWildCard, true);
}
