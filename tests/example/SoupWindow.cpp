/*
 * Connects the soup window to its model. A tap only calls Give, and the new count comes back
 * through the subscription to Bowls.
 */
#include "example/SoupWindow.h"

#include "core/Game.h"
#include "core/Utils.h"
#include "engine/ui/Text.h"
#include "example/UserSoup.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/controls/items/ItemCountView.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(SoupWindow, FIELD(_title), FIELD(_given), FIELD(_btnOne), FIELD(_btnFive));

SoupWindow* SoupWindow::Of(UserSoup* soup) {
    return Game::Windows->ScreenChange<SoupWindow>(OtherWindows::Close,
                                                   [soup](SoupWindow* window) { window->Init(soup); });
}

void SoupWindow::Init(UserSoup* soup) {
    _title->Set(Game::Localize("soup_title"));
    // Nothing else fills this text, so it relies on getting the present count as well as later
    // ones.
    soup->Bowls.Subscribe(
        this, [this](int bowls) { _given->Set(Utils::Localize("soup_given", std::to_string(bowls))); });
    for (const auto& [button, bowls] : {std::pair(_btnOne, 1), std::pair(_btnFive, 5)}) {
        button->SetText(Utils::Localize("soup_give", std::to_string(bowls)));
        button->Owner()->FirstBelow<ItemCountView>()->SetItemCount(UserSoup::PriceOf(bowls));
        // Tied to the model, because the lambda holds only a plain pointer to it.
        button->SetOnClick(soup, [soup, bowls] { soup->Give(bowls); });
    }
}
