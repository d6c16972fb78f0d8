/*
 * Finds the first reward that is a box of cards and writes its chances into the texts, or hides
 * the object if there is none.
 */
#include "ui/framework/controls/items/CardChancesView.h"

#include "core/Game.h"
#include "core/TextFormatting.h"
#include "engine/ui/Text.h"
#include "net/IServiceProvider.h"
#include "net/rules/CardBoxes.h"

COMPONENT_FIELDS(CardChancesView, FIELD(_byStars));

void CardChancesView::Init(const std::vector<ItemCount>& rewards) {
    const auto found = std::ranges::find_if(rewards, &CardBoxes::BoxOf);
    Owner()->SetActive(found != rewards.end());
    if (found == rewards.end()) return;
    const CardBoxes boxes(Game::ServiceProvider->Data());
    // Raised before use, so the first text gets the chance for one star.
    for (int stars = 0; Text * chance : _byStars)
        chance->Set(TextFormatting::Percent(boxes.ChanceOf(++stars, *found)));
}
