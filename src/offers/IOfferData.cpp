/*
 * Gives icons their default sort rank and countdown text. The rank comes from the sorting entry
 * for the type, which is null as long as the static data isn't loaded.
 */
#include "offers/IOfferData.h"

#include "config/StaticData.h"
#include "core/Game.h"
#include "core/TextFormatting.h"

const IconSortingData* IOfferData::SortingData() const {
    return Game::Static && Game::Static->SortingData ? Game::Static->SortingData->GetByType(Type()) : nullptr;
}

int IOfferData::SortIndex() const {
    const IconSortingData* sorting = SortingData();
    return sorting ? sorting->SortId : 1;
}

std::string IOfferData::CountdownText(std::int64_t seconds) {
    return TextFormatting::GetCharNumericTime(seconds, true, 2);
}
