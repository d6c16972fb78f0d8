/*
 * Shows one gift and passes taps on its two buttons to the callbacks given to Init. Show is the
 * single place where the token changes, both at the start and during an exchange. Advert events
 * only refresh whether the exchange button is visible.
 */
#include "ui/windows/menu/collections/FreeTokenView.h"

#include "config/items/Item.h"
#include "core/GameEvents.h"
#include "core/Locker.h"
#include "core/Utils.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "platform/adverts/RewardedAdvert.h"
#include "profile/collections/UserCollections.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/controls/items/IconPlacer.h"

COMPONENT_FIELDS(FreeTokenView, FIELD(TokenImage), FIELD(ButtonChange), FIELD(_name), FIELD(_btnTake));

void FreeTokenView::Init(Item* token, Callback<> onChange, Callback<> onTake) {
    SetUpButton(ButtonChange, "change", this, [onChange] { onChange(); });
    SetUpButton(_btnTake, "take", this, [onTake] { onTake(); });
    EventController::AddListener(this, &FreeTokenView::OnAdverts<GameEvents::UserAdsUpdated>);
    EventController::AddListener(this, &FreeTokenView::OnAdverts<GameEvents::UserAdsWatchStatusUpdate>);
    Show(token);
}

void FreeTokenView::Show(Item* token) {
    _token = token;
    _name->Set(token->Name());
    IconPlacer::LoadItemImage(TokenImage, token);
    UpdateButtons();
}

void FreeTokenView::UpdateButtons() {
    ButtonChange->Owner()->SetActive(RewardedAdvert::IsOffered(UserCollections::AD_POINT));
}

void FreeTokenView::Spend() {
    ButtonChange->RemoveOnClick();
    _btnTake->RemoveOnClick();
}

Promise<> FreeTokenView::ChangeItemAnim(Item* newToken) {
    const LockHold lock = Locker::Hold(LOCK_KEY);
    // The old picture must be copied before Show replaces it. The copy then fades out over the new
    // picture, while Token() already returns the new item.
    const Ref<Object> former = Object::Copy(TokenImage->Owner(), Owner());
    Show(newToken);
    co_await Utils::DOFade(former, 0, 0.5f).Ending();
    // The copy belongs to this row and would stay on it, fully transparent, if it were not
    // destroyed.
    former->Destroy();
}
