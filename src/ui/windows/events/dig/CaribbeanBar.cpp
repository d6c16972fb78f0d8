/*
 * Plays the animations of the glass on the bar and of the cook. Init chooses the cocktail that the
 * glass's other methods work on, so it must come first. A look is put together from skins: they
 * are cleared, added by name and then applied with UpdateSkin.
 */
#include "ui/windows/events/dig/CaribbeanBar.h"

#include "engine/time/DelayedCall.h"
#include "events/dig/UserTempleBase.h"
#include "foundation/AbstractAnimationController.h"
#include "foundation/Format.h"

COMPONENT_FIELDS(CaribbeanCocktailView, FIELD(_cocktails));
COMPONENT_FIELDS(CaribbeanCookerView, FIELD(anim));

/// The name of a fruit's skin, and of the animation in which the fruit drops into the glass.
static std::string NameOfItem(int itemIndex) {
    // Indexes count from 0 and the names from 1, so index 0 gives "item_1".
    return Format("item_{}", itemIndex + 1);
}

void CaribbeanCocktailView::Init(const UserTempleBase& dig) {
    // Fields beyond the list start over: with 3 cocktails, field index 4 shows the one at index 1.
    // The list must not be empty.
    _currentCocktail = _cocktails[dig.CurrentFieldIndex() % _cocktails.size()];
    for (const auto& cocktail : _cocktails)
        cocktail->Owner()->SetActive(cocktail.Get() == _currentCocktail.Get());
    _currentCocktail->ClearSkin();
    for (const LocalTempleItem& item : dig.CurrentField()->Items)
        if (item.IsTaken) _currentCocktail->AddSkin(NameOfItem(item.ItemIndex));
    _currentCocktail->UpdateSkin();
    _currentCocktail->Play("idle", true);
}

Promise<> CaribbeanCocktailView::OnCollectItem(int itemIndex) {
    // The fruit's skin goes on before the animation of the same name, in which it drops.
    _currentCocktail->AddSkin(NameOfItem(itemIndex));
    _currentCocktail->UpdateSkin();
    return _currentCocktail->PlaySequence({NameOfItem(itemIndex), "idle"}, true);
}

Promise<> CaribbeanCocktailView::Finish() {
    return _currentCocktail->PlaySequence({"to_end", "end"}, true);
}

void CaribbeanCocktailView::Hide() {
    _currentCocktail->Owner()->SetActive(false);
}

Promise<> CaribbeanCocktailView::OpenNewCocktail() {
    _currentCocktail->Owner()->SetActive(true);
    return _currentCocktail->PlaySequence({"open", "idle"}, true);
}

void CaribbeanCookerView::SetField(int fieldIndex) {
    anim->ClearSkin();
    anim->AddSkin(Format("cocktail_{}", fieldIndex + 1));
    anim->UpdateSkin();
    anim->Play("st_0", true);
}

Promise<> CaribbeanCookerView::Finish(Callback<> onTakeCocktail) {
    co_await anim->Play("st_0-1");
    // Runs between the two animations, so its effect falls in the middle of the cook's movement.
    onTakeCocktail();
    co_await anim->PlaySequence({"st_1-2", "st_2"}, true);
    co_await DelayedCall::Wait(0.5f, this);
}
