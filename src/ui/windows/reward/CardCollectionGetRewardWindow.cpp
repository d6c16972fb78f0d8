/*
 * Presents the reward for a full album: the cards grow from nothing and spread into a fan while
 * the rewards appear. Present() runs the whole show as one coroutine: it starts the animations,
 * waits for the longer one, invites the player to tap, and then plays the last step. OnLastStep()
 * adds the fading of the cards to that step.
 */
#include "ui/windows/reward/CardCollectionGetRewardWindow.h"

#include "config/SoundManager.h"
#include "config/collections/StaticCardCollection.h"
#include "core/Game.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "ui/framework/controls/lists/PrototypeList.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/windows/menu/cards/CardCollectionView.h"
#include "ui/windows/reward/RewardList.h"

COMPONENT_FIELDS(CardCollectionGetRewardWindow, FIELD(_cardsContainer), FIELD(_fanCardTemplate), FIELD(_fan));

namespace {
constexpr float CARDS_SCALE_TIME = 0.6f, ONE_CARD_ANIM_TIME = 0.35f, CARDS_FADE_TIME = 0.6f;
}

CardCollectionGetRewardWindow* CardCollectionGetRewardWindow::Of(const Rewards& rewards,
                                                                 const StaticCardCollection* collection,
                                                                 OtherWindows others) {
    // Callers must expect null when there is no window controller.
    if (!Game::Windows) return nullptr;
    return Game::Windows->ScreenChange<Self>(others,
                                             [&](Self* window) { window->Present(rewards, collection); });
}

// The rewards are taken by value, because the coroutine goes on after the caller's reference may
// have ended. The collection is a pointer, and it is used only before the first co_await.
Promise<> CardCollectionGetRewardWindow::Present(Rewards rewards, const StaticCardCollection* collection) {
    Begin();
    SetTitle(Game::Localize("full_set"));
    SetLine(hintText, Game::Localize("your_rewards"));
    const float fanTime = AnimCardsAppears(*collection);
    HoldBack(rewards);
    ShowRewards(RewardList::ItemsOf(rewards));
    if (Game::Sound) Game::Sound->PlaySoundCardCollectionComplete();

    // The cards and the rewards animate at the same time, so the longer of the two sets the wait.
    // A sum would keep the player waiting too long.
    co_await Pause(std::max(AppearTime(), fanTime));
    Invite();
    co_await Tap();
    co_await AnimStepLast();
}

float CardCollectionGetRewardWindow::AnimCardsAppears(const StaticCardCollection& collection) {
    const int count = static_cast<int>(collection.AllCards().size());
    TweenSequence opening(this);
    // Counts down, so that the last card is number 0, the top one. With five cards, the first gets
    // 4 and the last 0.
    int fromTop = count;
    for (StaticCardCollectionItem* card : collection.AllCards()) {
        --fromTop;
        Object* view = CopyOfPrototype(_fanCardTemplate.Get())->Init(card, true, false)->Owner();
        // Stage 0 is the stack before it opens. The position is set directly, and the later stages
        // are reached by tweens.
        view->SetLocalPosition(_fan.Place(fromTop, 0).position);
        // All cards grow together from time 0, so the first stage of the fan can begin after
        // CARDS_SCALE_TIME.
        opening.Insert(0, ScaleTween(view, 1, CARDS_SCALE_TIME).From(Vector3()));
        for (int stage = 1; stage <= CardFan::Stages(count); ++stage) {
            const RewardPlace place = _fan.Place(fromTop, stage);
            // The stages follow each other without a gap: stage 1 starts at 0.6 s, stage 2 at 0.95
            // s, stage 3 at 1.3 s. All cards share these times.
            const float start = CARDS_SCALE_TIME + ONE_CARD_ANIM_TIME * static_cast<float>(stage - 1);
            for (const Tween& move : {LocalMoveTween(view, place.position, ONE_CARD_ANIM_TIME),
                                      RotateTween(view, place.turn, ONE_CARD_ANIM_TIME),
                                      ScaleTween(view, place.scale, ONE_CARD_ANIM_TIME)})
                opening.Insert(start, move.Ease(Easing::OutBack));
        }
    }
    return opening.Duration();
}

// Starts the fade and returns without waiting for it.
void CardCollectionGetRewardWindow::OnLastStep() {
    FadeTween(_cardsContainer.Get(), 0, CARDS_FADE_TIME);
}
