/*
 * Takes an album row from locked through incomplete and reward waiting to done. Init picks the
 * locked or the active look. An active row listens to the counts of its cards, and each change
 * goes through SetProgress, which updates the bar and lets ShowState choose between the bar, the
 * reward button and the completed mark. PlayUnlock and GetReward end in the same path.
 * `_wasInited` separates the first drawing, which is immediate, from later changes, which can be
 * animated.
 */
#include "ui/windows/menu/cards/CardCollectionIconView.h"

#include "config/SoundManager.h"
#include "core/Game.h"
#include "core/Utils.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/AbstractAnimationController.h"
#include "net/operations/CollectionOperations.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/windows/menu/cards/AlbumProgress.h"
#include "ui/windows/menu/cards/Albums.h"
#include "ui/windows/menu/cards/CardCollectionViewWindow.h"
#include "ui/windows/reward/CardCollectionGetRewardWindow.h"

COMPONENT_FIELDS(CardCollectionIconView, FIELD(_button), FIELD(_picture), FIELD(_tape), FIELD(_name),
                 FIELD(_lockText), FIELD(_newText), FIELD(_lock), FIELD(_lockParticles), FIELD(_progress),
                 FIELD(_rewardButton), FIELD(_completed), FIELD(_newBalloon));

void CardCollectionIconView::Init(StaticCardCollection* collection) {
    _collection = collection;
    Owner()->SetName("Album" + std::to_string(collection->Id));
    _name->Set(collection->Name());
    IconPlacer::LoadFromAssets(_picture, collection->IconPath());
    _button->SetOnClick(this, [this] { CardCollectionViewWindow::Of(_collection); });
    _progress->Show(*collection);
    SetUpButton(_rewardButton, "get_items", this, [this] { GetReward(); });
    if (collection->IsUnlocked())
        SetAsActive();
    else
        SetAsDeactive();
    // Must come last: while it is false, the calls above set the colour, the bar and the state
    // without animation.
    _wasInited = true;
}

StaticCardCollection* CardCollectionIconView::CardCollection() const {
    return _collection;
}

void CardCollectionIconView::OnItemDropArrival() {
    _button->OnSelectAnimation();
}

// --- Locked or not ---

void CardCollectionIconView::SetAsDeactive() {
    Utils::SetEnabled(_picture->Owner(), false, false, true);
    _tape->color = StaticCardCollection::DEACTIVE_COLOR;
    _lockText->Set(_collection->GetLockerText());
    _button->SetTouchable(false);
}

// `_isActive` is what the row shows, and `IsUnlocked` is what the player has. They differ from the
// moment of the unlock until PlayUnlock starts.
bool CardCollectionIconView::NeedsUnlock() const {
    return !_isActive && _collection->IsUnlocked();
}

Promise<> CardCollectionIconView::PlayUnlock() {
    // The flag is set before the first wait, so a second call during the animation returns at once
    // and SetAsActive doesn't subscribe twice.
    if (std::exchange(_isActive, true)) co_return;
    if (Game::Sound) Game::Sound->PlaySoundUnlockCardCollection();
    FadeTween(_lockText.Get(), 0, ANIM_TIME);
    co_await _lock->Play("st_1");
    // The row can be destroyed while the lock animation plays; its members must not be touched
    // after that.
    if (!Exists()) co_return;
    _lockParticles->Play();
    SetAsActive();
}

void CardCollectionIconView::SetAsActive() {
    _isActive = true;
    Utils::SetEnabled(_picture->Owner(), true, false, true);
    if (_wasInited)
        ColorTween(_tape.Get(), _collection->Color(), ANIM_TIME);
    else
        _tape->color = _collection->Color();
    _lock->Owner()->SetActive(false);
    _lockText->Owner()->SetActive(false);
    _button->SetTouchable(true);

    // Subscribed here and not in Init, so a locked row doesn't redraw its progress when cards
    // arrive.
    for (const Item* card : _collection->AllCards())
        card->UserReactive().SubscribeChanges(this, [this](int) { SetProgress(); });
    Game::User->Settings->OnSeenItemsUpdated.Add(this, &CardCollectionIconView::UpdateNewCards);
    SetProgress();
}

// --- Progress ---

void CardCollectionIconView::SetProgress() {
    // The bar glides only if it is already on view; otherwise it is set directly to its value.
    const bool isBarSeen = _wasInited && _progress->Bar()->Active();
    _progress->Show(*_collection, isBarSeen);
    UpdateNewCards();
    // Drops a switch still pending from an earlier change; ShowState is then called or scheduled
    // afresh below.
    _barFills.Kill();
    // Lets the player see the bar fill up before it gives way. When the last of 9 cards arrives,
    // the bar glides from 8 to 9, and only after GlideSeconds does the reward button replace it.
    if (isBarSeen && _collection->IsCompleted())
        _barFills = DelayedCall::Tied(this, _progress->GlideSeconds(), [this] { ShowState(); });
    else
        ShowState();
}

void CardCollectionIconView::ShowState() {
    const Ref<Object> state = !_collection->IsCompleted()      ? _progress->Bar()
                              : _collection->IsUserGotReward() ? _completed
                                                               : _rewardButton->Owner();
    // On the first call `former` is null and there is nothing to hide. If the state is unchanged,
    // the return keeps repeated updates from restarting the fade.
    const Ref<Object> former = std::exchange(_shownState, state);
    if (former == state) return;
    const bool needAnim = _wasInited && Owner()->Active();
    if (former && needAnim)
        Utils::FadeAndDisable(former, false, ANIM_TIME);
    else if (former)
        former->SetActive(false);

    // Without animation the fade time is 0. With it, the new object also grows from nothing after
    // ANIM_DELAY, which equals the fade time of the former one.
    Utils::FadeAndDisable(state, true, needAnim ? ANIM_TIME : 0);
    if (needAnim) ScaleTween(state, 1, ANIM_TIME).From(Vector3()).Delay(ANIM_DELAY).Ease(Easing::OutBack);
}

void CardCollectionIconView::UpdateNewCards() {
    const int count = Albums::NewCount(*_collection);
    _newBalloon->SetActive(count > 0);
    _newText->Set(std::to_string(count));
}

Promise<> CardCollectionIconView::GetReward() {
    // The server is asked only if the album is complete and its reward hasn't been taken.
    if (!Albums::HasRewardWaiting(*_collection)) co_return;
    // Happens before the request, so the cards count as seen whatever the answer is.
    Albums::MarkSeen(*_collection);
    const auto answer = co_await SendAndApply(CardCollectionGetRewardOperation(_collection->Id));
    SetProgress();
    // An empty drop opens no reward window.
    if (!answer->Drop.empty())
        CardCollectionGetRewardWindow::Of(answer->GetDrop(), _collection, OtherWindows::Minimize);
}
