/*
 * Takes the cards of a reward from the box to the HUD. Add records them, ComeOutOf deals them
 * along a curve into the grid and flips duplicates into tokens, and DropCardsFinal sends them off.
 * The list _cards carries the state between these steps: a card's view is null until Deal creates
 * it, and Flip replaces it with the token view. Add must therefore come before ComeOutOf, and
 * DropCardsFinal last, because it empties the list.
 */
#include "ui/windows/reward/RewardCards.h"

#include "config/SoundManager.h"
#include "config/StaticData.h"
#include "config/collections/StaticCardCollectionItem.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "core/Utils.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/ObjectTweens.h"
#include "engine/time/TweenSequence.h"
#include "foundation/TweenUtils.h"
#include "ui/framework/controls/lists/PrototypeList.h"
#include "ui/windows/menu/cards/CardCollectionView.h"
#include "ui/windows/menu/cards/TokenDoubleItemCountView.h"
#include "ui/windows/reward/RewardAnimations.h"

COMPONENT_FIELDS(RewardCards, FIELD(_cardsBottomPos), FIELD(_cardsExitPos), FIELD(_cardsControlPos),
                 FIELD(_cardsCenterPos), FIELD(_cardTemplate), FIELD(_tokenTemplate), FIELD(_grid));

namespace {
constexpr float FLY_CARD_BOX_TIME = 0.5f, EXIT_CARD_BOX_TIME = 0.4f;
constexpr float CARDS_FLY_TIME = 0.6f, BEFORE_FLIP_DELAY = 0.3f;
constexpr float FLIP_CARDS_FIRST_TIME = 0.225f, FLIP_CARDS_SECOND_TIME = 0.275f, FLIP_CARDS_FADE_TIME = 0.05f;
constexpr float AllFlipsTime = 0.75f;
constexpr float BoxScale = 1.3f, FlyingScale = 0.65f;
} // namespace

ItemCount RewardCards::Card::Reward() const {
    // A duplicate is worth as many tokens as the card has stars: one with 3 stars gives 3 tokens.
    return isDuplicate ? ItemCount(Game::Static->Items->CardToken(), item->Stars) : ItemCount(item, 1);
}

std::vector<ItemCount> RewardCards::Add(const std::vector<StaticCardCollectionItem*>& cards) {
    std::vector<ItemCount> tokens;
    for (StaticCardCollectionItem* item : cards) {
        // The search in _cards catches a card that comes twice in the same reward. If the player
        // doesn't own it yet, the first copy counts as new and the second as a duplicate.
        const bool isDuplicate =
            item->UserHasCard() || std::ranges::find(_cards, item, &Card::item) != _cards.end();
        _cards.push_back({item, isDuplicate, nullptr});
        if (isDuplicate) tokens.push_back(_cards.back().Reward());
    }
    return tokens;
}

Promise<> RewardCards::ComeOutOf(Ref<Object> box) {
    RewardAnimations::StopWiggle(box);
    MoveTween(box, _cardsBottomPos->Position(), FLY_CARD_BOX_TIME).Ease(Easing::InOutQuad);
    ScaleTween(box, BoxScale, FLY_CARD_BOX_TIME).Ease(Easing::OutCubic);
    co_await DelayedCall::UnscaledWait(FLY_CARD_BOX_TIME, this);

    const std::vector<RewardPlace> places = _grid.Places(Count(), Owner()->Size());
    float dealt = 0;
    // Each card starts 0.1 seconds after the one before. After the loop, `dealt` is the time for
    // all cards, so 0.5 seconds for 5 cards.
    for (std::size_t i = 0; i < _cards.size(); ++i, dealt += RewardAnimations::PER_ITEM_DELAY)
        Deal(_cards[i], places[i], dealt);
    MoveTween(box, _cardsExitPos->Position(), EXIT_CARD_BOX_TIME)
        .Ease(Easing::InBack)
        .Delay(dealt + BEFORE_FLIP_DELAY)
        .OnComplete(this, [box] { box->Destroy(); });
    // For 5 cards this waits 0.5 + 0.3 + 0.6 = 1.4 seconds. The last card lands after 1.0 and the
    // box has left after 1.2, so the flips start on a quiet grid.
    co_await DelayedCall::UnscaledWait(dealt + BEFORE_FLIP_DELAY + CARDS_FLY_TIME, this);

    if (std::ranges::none_of(_cards, &Card::isDuplicate)) co_return;
    for (Card& card : _cards)
        if (card.isDuplicate) Flip(card);
    co_await DelayedCall::UnscaledWait(AllFlipsTime, this);
}

void RewardCards::Deal(Card& card, const RewardPlace& place, float delay) {
    Object* view = CopyOfPrototype(_cardTemplate.Get())->Init(card.item, true, !card.isDuplicate)->Owner();
    card.view = view;
    view->SetScale(0);
    // Grid places are relative to the middle of the grid, so the centre's local position is added.
    // The whole curve uses local positions.
    const Vector2 end = Vector2(_cardsCenterPos->LocalPosition()) + place.position;
    // The flight, two full turns and the growth to the grid's scale run together. The wiggle
    // starts after landing, because it drifts around the position that the view has at that
    // moment.
    TweenSequence(view)
        .AppendCall([] {
            if (Game::Sound) Game::Sound->PlaySoundCardCollectionFly();
        })
        .Append(TweenUtils::Bezier2Tween(view, _cardsBottomPos->LocalPosition(),
                                         _cardsControlPos->LocalPosition(), end, CARDS_FLY_TIME, false,
                                         Easing::Linear))
        .Join(TurnTween(view, 720, CARDS_FLY_TIME))
        .Join(ScaleTween(view, place.scale, CARDS_FLY_TIME))
        .AppendCall(view, [view] { RewardAnimations::StartWiggle(view); })
        .Delay(delay);
}

void RewardCards::Flip(Card& card) {
    // Keeps hold of the card's face, because card.view changes to the tokens below. The sequence
    // destroys the face at its end.
    Object* face = card.view;
    const Vector3 scale = face->Scale();
    auto* tokens = CopyOfPrototype(_tokenTemplate.Get());
    card.view = tokens->Owner();
    card.view->SetLocalPosition(face->LocalPosition());
    card.view->SetScale(scale);
    tokens->SetItemCount(card.Reward());
    tokens->ShowGoldenAnim();

    TweenSequence(tokens)
        .Append(ScaleTween(face, scale * 0.9f, FLIP_CARDS_FIRST_TIME).Ease(Easing::OutQuart))
        .Append(ScaleTween(face, scale * 1.2f, FLIP_CARDS_SECOND_TIME).Ease(Easing::InQuart))
        .Append(Utils::DOFade(face, 0, FLIP_CARDS_FADE_TIME).Ease(Easing::InQuad))
        .AppendCall(tokens, [face = Ref(face), tokens] {
            if (face) face->Destroy();
            tokens->ShowTokenDoubleAnim();
        });
}

void RewardCards::DropCardsFinal() {
    // The list is emptied before the loop, so a second call drops nothing.
    for (const Card& card : std::exchange(_cards, {})) {
        if (auto* tokens = card.view ? card.view->Get<TokenDoubleItemCountView>() : nullptr)
            tokens->TurnOffExtra();
        // A card that was never dealt has no view, and FlyOut then drops its reward without one.
        RewardAnimations::FlyOut(card.Reward(), card.view, card.isDuplicate ? 1 : FlyingScale);
    }
}
