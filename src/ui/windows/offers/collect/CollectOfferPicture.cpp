/*
 * Picks the scene and the frame colour that suit the offer's chip, and puts that chip into the
 * scene.
 */
#include "ui/windows/offers/collect/CollectOfferPicture.h"

#include "core/ChipType.h"
#include "engine/data/EnumText.h"
#include "foundation/AssetsManager.h"
#include "ui/framework/controls/items/UIChipView.h"

Promise<> ShowCollectScene(std::string scenes, ChipType chip, Object* container) {
    const bool hasOwn = chip == ChipType::RED || chip == ChipType::PROPELLER;
    // Red and propeller chips have scenes of their own; others share one, such as
    // "Events/offer_enter_back_ANY". Its chip views, including inactive ones, then receive the
    // real chip.
    const Ref<Object> scene = co_await AssetsManager::Create()->Create(
        "Events/" + scenes + "_" + (hasOwn ? EnumText(chip) : "ANY"), container);
    if (!scene) co_return;
    for (UIChipView* view : scene->AllBelowOrInactive<UIChipView>()) view->SetChip(chip);
}

FrameColor CollectFrameColor(ChipType chip) {
    return chip == ChipType::RED ? FrameColor::Red : FrameColor::Blue;
}
