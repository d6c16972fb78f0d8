/*
 * Builds the flights of items, coins, stars and clips in the local space of the HUD's top layer.
 * The drop methods find start and target, TweenTransform makes the path, and Carry keeps rewards
 * in the list of flights until they end. For real rewards Carry also tells UserItems about the
 * start and the end, so each start needs its matching end. Stars settle their counter through
 * HiddenRewards instead, and clips and texts bypass Carry altogether.
 */
#include "ui/hud/drops/DropController.h"

#include "config/SoundManager.h"
#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/BaseTemplates.h"
#include "core/Game.h"
#include "core/Utils.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "foundation/TweenUtils.h"
#include "profile/HiddenRewards.h"
#include "profile/RewardScreens.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "ui/framework/SortingOrders.h"
#include "ui/framework/controls/items/ItemViews.h"
#include "ui/framework/controls/texts/FloatingText.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/IItemDropAnimated.h"
#include "ui/hud/drops/DropTargets.h"

namespace {
constexpr int MostPiles = 10;
constexpr float PileInterval = 0.1f, StarInterval = 0.15f;
constexpr float GrowTime = 0.25f, FlashTime = 0.6f;

// The array exists for its initialisers, which register these answers at program start. The
// profile code can thus ask for drops without knowing the HUD; without a current controller a
// request does nothing.
const bool KNOWN[] = {
    UserItems::DropItems.Answer([](const std::vector<ItemCount>& items, Vector3 from, bool needUp) {
        if (DropController* drops = DropController::Current()) drops->DropItems(items, from, needUp);
    }),
    RewardScreens::DropText.Answer([](const std::string& text) {
        if (DropController* drops = DropController::Current()) drops->DropText(text);
    }),
};

// Exactly zero means that no point was given.
Vector3 OrScreenCentre(Vector3 point) {
    return point == Vector3() ? Vector3(Vector2(Camera::Main().ViewToWorld({0.5f, 0.5f}))) : point;
}

float Around(float value, float amplitude) {
    return Random::Real(value - amplitude, value + amplitude);
}

/// Puts the object below the windows as soon as another window opens.
void LetNewWindowsCover(Object* object) {
    if (Game::Windows)
        Game::Windows->WindowOpenEvent.Add(
            object, [object](AbstractWindow*) { DropController::PutUnderWindows(object); });
}

void LogDrop(const ItemCount& item) {
    LogMessage(std::string(DropController::TAG) + " Dropped " + item.Item()->ModelId +
               "; count = " + std::to_string(item.Count));
}
} // namespace

Ref<DropController> DropController::Current() {
    return Game::HUD ? Game::HUD->DropController.Get() : nullptr;
}

DropController::DropController(HUDController* hud)
    : _hud(hud) {}

void DropController::PutUnderWindows(Object* object) {
    object->GetOrAdd<Canvas>()->SetPlace(SortingLayer::Foreground, SortingOrders::UnderWindows);
}

Object* DropController::Layer() const {
    return _hud->HudTopLayer();
}

Vector2 DropController::InLayer(Vector3 world) const {
    return Layer()->ToLocal(world);
}

// --- The flight of one object ---

TweenSequence DropController::TweenTransform(Object* object, Vector2 from, Vector2 to,
                                             const FlightPlan& plan) {
    // The flight has an optional hop from `from` to `takeOff`, and then either a fade on the spot
    // or a curve to `to`.
    TweenSequence flight(object);
    Vector2 takeOff = from;
    if (plan.needUp) {
        takeOff += {Around(0, 200), Random::Real(-200, 0)};
        const Vector2 peak = (from + takeOff) / 2 + Vector2{Around(0, 100), Random::Real(100, 300)};
        // The hop takes 0.3 to 0.5 s by default. With the pauses around it, of up to 0.2 s before
        // and 0.1 to 0.2 s after, the main leg begins after 0.4 to 0.9 s.
        const float seconds = plan.customDuration.value_or(
            Around(DROP_ITEM_UP_TIME, plan.needRandTime ? DROP_ITEM_UP_RND_AMPLITUDE : 0));
        flight.AppendPause(Random::Real(0, MAX_DROP_LAY_TIME))
            .Append(TweenUtils::Bezier2Tween(object, from, peak, takeOff, seconds, false))
            .AppendPause(Random::Real(MIN_DROP_LAY_TIME, MAX_DROP_LAY_TIME));
    } else if (plan.randomizeSpawn > 0) {
        takeOff += {Around(0, plan.randomizeSpawn), Around(0, plan.randomizeSpawn)};
    }
    // Placed right away, because the tween may begin with a pause or be delayed by the caller. The
    // object must already lie where its first leg starts.
    object->SetLocalPosition(plan.needUp ? from : takeOff);
    if (plan.fades) return flight.Append(Utils::DOFade(object, 0, DROP_ITEM_TIME));

    // The default control point lies above the middle of the path by a tenth to a fifth of the
    // canvas height: 100 to 200 units on a canvas 1000 high.
    const Vector2 bend = plan.bezierControlPoint.value_or(
        (takeOff + to) / 2 + Vector2{0, Screen::CanvasSize().y / Random::Real(5, 10)});
    // Normally 0.9 to 1.1 s; a `speedUp` of 2 halves that. Zero counts as 1, to avoid a division
    // by zero.
    const float seconds = Around(DROP_ITEM_TIME, plan.needRandTime ? DROP_ITEM_RND_AMPLITUDE : 0) /
                          (plan.speedUp != 0 ? plan.speedUp : 1);
    flight.Append(TweenUtils::Bezier2Tween(object, takeOff, bend, to, seconds, false, Easing::InQuad));
    return flight;
}

void DropController::Carry(const Flight& flight, bool isFake) {
    // Stays null for a fake flight, which then skips both calls to UserItems. It is captured
    // below, so that start and end reach the same UserItems even if Game::User changes during the
    // flight.
    const Ref<UserItems> items = !isFake && Game::User ? Game::User->Items.Get() : nullptr;
    if (items) items->OnDropStart(flight.cargo);
    _floatingItems.push_back(flight);
    LetNewWindowsCover(flight.object);

    // Shared by landing and failure, so the cargo is given back to the counter in both cases. The
    // object is checked because it may have been destroyed on the way.
    const auto end = [this, flight, items] {
        std::erase_if(_floatingItems, [&](const Flight& other) { return other.tween == flight.tween; });
        if (items) items->OnDropFinish(flight.cargo);
        if (flight.object) flight.object->Destroy();
    };
    // Runs `end` first, so the counter already includes the cargo when its target is told of the
    // arrival.
    const auto land = [this, end, isFake, cargo = flight.cargo] {
        end();
        if (!isFake && Game::Sound) Game::Sound->PlaySoundDropIn(cargo.Item());
        Pulse(cargo);
    };
    // A flight that fails only runs `end`, without the landing sound.
    flight.tween.Ending().Then(this, land, [end](const Failure&) { end(); });
}

void DropController::Free() {
    // The list is emptied before the loop, because the end of a flight erases from
    // `_floatingItems`. The loop walks over its own copy, which that can't disturb.
    for (const Flight& flight : std::exchange(_floatingItems, {})) {
        flight.tween.Kill();
        Pulse(flight.cargo);
    }
}

// --- Flights of items ---

void DropController::DropItems(const std::vector<ItemCount>& items, Vector3 from, bool needUp,
                               int moneyPiles) {
    for (const ItemCount& item : items) DropItem(item, from, needUp, false, moneyPiles);
}

void DropController::DropItem(const ItemCount& item, Vector3 from, bool needUp, bool bonus, int moneyPiles) {
    DropItem(item, from, GetTargetPosition(item.Item()), needUp, bonus, moneyPiles);
}

void DropController::DropItem(const ItemCount& item, Vector3 from, Vector3 to, bool needUp, bool bonus,
                              int moneyPiles) {
    if (!item.Item()) return;
    from = OrScreenCentre(from);
    LogDrop(item);
    // Coins take their own path before any view is made; `needUp` and `bonus` have no effect on
    // them.
    if (item.Item()->IsMoney1()) {
        DropSpecialMoney1(item.Count, moneyPiles, from, to);
        return;
    }
    auto* view = Game::BaseTemplates->DropItemCount.Make<ItemCountViewWithName>(Layer());
    view->SetItemCount(item);
    if (bonus)
        view->ItemName()->Set(Game::Localize("bonus"));
    else
        view->DisableItemName();
    // Runs beside the flight, so the view is still growing when its hop or curve may already have
    // begun.
    ScaleTween(view->Owner(), 1, GrowTime).From(Vector3()).Ease(Easing::OutBack);
    FlyView(item, view->Owner(), from, to, needUp);
}

void DropController::DropItemsWithTransform(const ItemCount& item, Object* object, Vector3 from,
                                            bool needUp) {
    if (!object || !item.Item()) return;
    LogDrop(item);
    const Vector3 to = GetTargetPosition(item.Item());
    if (item.Item()->IsMoney1())
        DropSpecialMoney1(item.Count, 0, from, to);
    else
        FlyView(item, object, from, to, needUp);
}

void DropController::FlyView(const ItemCount& item, Object* view, Vector3 from, Vector3 to, bool needUp) {
    // The parent has to change first, since the tween sets local positions that are computed for
    // this layer.
    view->MoveTo(Layer());
    // A zero target means that none was found, so the item fades where it is.
    const FlightPlan plan{.needUp = needUp, .fades = to == Vector3()};
    Carry({view, item, TweenTransform(view, InLayer(from), InLayer(to), plan)}, false);
}

// --- Flights of coins ---

std::vector<int> DropController::SplitIntoPiles(int count, int piles) {
    if (count < 1) return {};
    // The number of piles grows much more slowly than the sum: 100 coins give 5 piles, while 1000
    // would give 11 and are limited to 10.
    if (piles < 1) piles = static_cast<int>(std::pow(static_cast<float>(count), 0.35f));
    piles = std::clamp(piles, 1, MostPiles);
    std::vector<int> shares(static_cast<std::size_t>(piles), count / piles);
    // The last pile takes the remainder, so the shares always add up to `count`. For 103 coins in
    // 5 piles they are 20, 20, 20, 20 and 23.
    shares.back() += count % piles;
    return shares;
}

std::vector<Tween> DropController::DropSpecialMoney1(int count, int piles, Vector3 from, Vector3 to,
                                                     bool showCurrency, bool isFake) {
    if (count < 1 || !Game::IsLoaded) return {};
    const Item* coin = Game::Static->Items->Money1();
    if (showCurrency)
        if (FloatingText* sum = FloatingText::SpawnFloatingText(from, "+" + std::to_string(count))) {
            sum->FadeIn = true;
            LetNewWindowsCover(sum->Owner());
        }
    if (Game::Sound) Game::Sound->PlaySoundRewards(coin);
    // Checked only after the sum and the sound, so the player still notices coins that have no
    // target. No flight starts then, and nothing is hidden from the counter.
    if (to == Vector3()) return {};

    std::vector<Tween> flights;
    for (const int share : SplitIntoPiles(count, piles)) {
        // The third pile waits 0.2 s. Only the movement is delayed: FlyPile has already called
        // Carry, so the counter hides the coins of all piles from the start.
        const float wait = static_cast<float>(flights.size()) * PileInterval;
        flights.push_back(FlyPile({coin, share}, InLayer(from), InLayer(to), isFake).Delay(wait));
    }
    return flights;
}

Tween DropController::FlyPile(const ItemCount& coins, Vector2 from, Vector2 to, bool isFake) {
    Object* pile = Game::BaseTemplates->CoinsParticles.Make(Layer());
    pile->SetFirst();
    // The control point is halfway across and far down: a start at y = 400 gives 400 / 2 - 500 =
    // -300, so the pile swings downwards first.
    const Vector2 dip{(from.x + to.x) / 2, from.y / 2 - 500};
    TweenSequence flight = TweenTransform(pile, from, to, {.randomizeSpawn = 70, .bezierControlPoint = dip});
    // Belongs to the tween itself, so it runs while the pile still exists; the ending that Carry
    // handles destroys it.
    flight.AppendCall(this, [this, pile] { Flash(*pile); });
    Carry({pile, coins, flight}, isFake);
    return flight;
}

void DropController::Flash(const Object& pile) const {
    Object* flash = Game::BaseTemplates->CoinFlash.Make(Layer());
    flash->SetLocalPosition(pile.LocalPosition());
    // PutUnderWindows leaves a canvas on the pile when a window opens during the flight. The flash
    // then goes under the windows too; otherwise it waits for the next window like the pile did.
    pile.Get<Canvas>() ? PutUnderWindows(flash) : LetNewWindowsCover(flash);
    flash->Destroy(FlashTime);
}

// --- Flights of stars ---

Promise<> DropController::DropSpecialStar(int count, Vector3 from, Vector3 to, const StarFlight& flight) {
    const Item* star = Game::Static->Items->Star();
    // The sign of the count: 1 for 3 stars, -1 for -2, and 0 for none.
    const int each = (count > 0) - (count < 0);
    // Shared, because the callbacks of all stars draw on the same hidden rest and run after this
    // method has returned.
    const auto spent = std::make_shared<HiddenRewards>();
    // Hiding a negative amount raises the shown number. For 3 paid stars it hides -3, and each
    // star that sets off releases -1, so the counter falls step by step.
    if (flight.needRemoveStars) *spent = HiddenRewards::Of({{star, -count}});

    std::vector<Promise<>> landings;
    // A count of 0 still lets one star fly, with a cargo of zero.
    for (int i = 0; i < std::max(std::abs(count), 1); ++i) {
        StarFlight one = flight;
        one.onDropStart = {this, [spent, star, each, onStart = flight.onDropStart] {
                               spent->Release({star, -each});
                               onStart();
                               if (Game::Sound) Game::Sound->PlaySoundFlyStarDrop();
                           }};
        const Tween tween = FlyStar({star, each}, InLayer(from), InLayer(to), one);
        // The third star starts after 0.3 s. Its start callback sits inside the delayed tween, so
        // its release waits as well.
        landings.push_back(tween.Delay(static_cast<float>(i) * StarInterval).Ending());
    }
    return All(landings).Then([] { return Utils::NextFrame(); });
}

Tween DropController::FlyStar(const ItemCount& star, Vector2 from, Vector2 to, const StarFlight& flight) {
    Object* object = Game::BaseTemplates->StarParticles.Make(Layer());
    object->SetFirst();
    const Vector2 scatter = Vector2Int{Random::Whole(-70, 70), Random::Whole(-70, 70)};
    // Bends the path 500 units to the left, with a random shift so that the stars don't follow one
    // line.
    const Vector2 bend = (from + to) / 2 + Vector2{-500, 0} + scatter;
    TweenSequence tween =
        TweenTransform(object, from, to, {.speedUp = flight.speedUp, .bezierControlPoint = bend});
    if (flight.destScale) {
        // Read before the scale tweens are added, so it is a third of the flight alone. The star
        // swells to 1.5 times its size for two thirds, then changes to `destScale` by the landing.
        const float third = tween.Duration() / 3;
        tween.Insert(0, ScaleTween(object, object->Scale() * 1.5f, 2 * third).Ease(Easing::InQuart))
            .Insert(2 * third, ScaleTween(object, Vector3(*flight.destScale), third).Ease(Easing::OutQuart));
    }
    tween.InsertCall(0, flight.onDropStart).AppendCall(this, [target = flight.target, item = star.Item()] {
        if (auto* landing = dynamic_cast<IItemDropAnimated*>(target.Get())) landing->OnItemDropArrival();
        if (Game::Sound) Game::Sound->PlaySoundDropIn(item);
    });
    tween.Ease(Easing::OutQuad).OnEnd(flight.onDropEnd);
    // Passed as fake because DropSpecialStar handles the counter. Carry then plays no landing
    // sound either, which is why the call above does.
    Carry({object, star, tween}, true);
    return tween;
}

// --- Effects that carry no reward ---

Promise<> DropController::DropClip(Object* clip, Vector3 from, Vector3 to, bool needUp) {
    // The clip never enters `_floatingItems`, so Free doesn't cut it off.
    clip->MoveTo(Layer());
    PutUnderWindows(clip);
    return TweenTransform(clip, InLayer(from), InLayer(to), {.needUp = needUp})
        .OnComplete(clip, [clip] { clip->Destroy(); })
        .Ending();
}

void DropController::DropText(const std::string& text) {
    // Without HUD content there is no place to start from, and the text is dropped.
    if (_hud->Content) Utils::ShowFloatingText(_hud->Content->Owner()->Position(), text);
}

// --- Where rewards fly to ---

IItemDropAnimated* DropController::GetTargetObj(const Item* item) const {
    return item && _hud && _hud->Content ? DropTargets::Find(*item, *_hud->Content) : nullptr;
}

// Zero doubles as the sign for a missing target, which FlyView turns into a fade and
// DropSpecialMoney1 into the sum alone.
Vector3 DropController::GetTargetPosition(const Item* item) const {
    const IItemDropAnimated* target = GetTargetObj(item);
    return target ? target->GetPositionGlobal() : Vector3();
}

void DropController::Pulse(const ItemCount& landed) const {
    // The target is looked up anew on landing, as the HUD may have changed since the start; if
    // there is none, nobody is told.
    if (IItemDropAnimated* target = GetTargetObj(landed.Item())) target->OnItemDropArrival();
}
