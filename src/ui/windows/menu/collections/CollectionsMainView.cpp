/*
 * Runs the bomb upgrade page: it switches between collection tabs, keeps the boost timer current,
 * and plays the animations for making and using bombs. Init builds the tabs once, and OnTabClick
 * then decides which collection CraftTab and the timer show, through the shared _collectionID.
 * Taps in CraftTab come back as callbacks that start Craft or Use. Both let the profile make its
 * change first and animate afterwards, under one lock key, from copies of the images on a HUD
 * layer.
 */
#include "ui/windows/menu/collections/CollectionsMainView.h"

#include "config/SoundManager.h"
#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "core/TextFormatting.h"
#include "core/Utils.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/GameTime.h"
#include "profile/HiddenRewards.h"
#include "profile/UserData.h"
#include "profile/collections/UserCollections.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/framework/controls/items/ItemViews.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/drops/DropController.h"
#include "ui/windows/menu/collections/CollectionsMainCraft.h"
#include "ui/windows/menu/collections/CollectionsMainRequest.h"
#include "ui/windows/menu/dialogs/FadeBackScreen.h"

COMPONENT_FIELDS(CollectionsMainView, FIELD(CraftTab), FIELD(_requestTab), FIELD(_tabTemplate),
                 FIELD(_requestTabButton), FIELD(_timerContainer), FIELD(_timerText), FIELD(_timerItem),
                 FIELD(_frame2Col), FIELD(_frame3Col), FIELD(_multyRect), FIELD(_particlesTrail),
                 FIELD(_particlesBoom));

namespace {
constexpr float PiecesSpeedUp = 2.4f, BombSpeedUp = 1.3f;
/// Seconds in which a bomb that was just made grows, shrinks to its normal size, and pauses.
constexpr float SwellTime = 0.15f, SettleTime = 0.35f, LookTime = 0.3f;
/// Seconds in which a bomb that is used grows and shrinks, while it flies to the timer.
constexpr float GrowTime = 0.5f, ShrinkTime = 0.27f;
constexpr float LabelFadeTime = 0.125f, LabelFlyTime = 0.6f, LabelLeaveTime = 0.1f;

// Tweens in the local space of the flyer's parent, so the target's screen position is converted
// first. This lets the two objects sit under different parents.
Promise<> Fly(Ref<Object> flyer, Ref<Object> target, float speedUp) {
    const Vector2 to(flyer->Parent()->ToLocal(target->Position()));
    return DropController::TweenTransform(flyer, Vector2(flyer->LocalPosition()), to,
                                          {.needRandTime = false, .speedUp = speedUp})
        .Ending();
}
} // namespace

const Item* CollectionsMainView::GetMulty() {
    const Item* strongest = nullptr;
    // On equal values the item that comes first in the config wins, since only a greater value
    // replaces it.
    for (const Item* item : Game::Static->Items->GetAllByType(ItemType::COLLECTION_TIME_UPGRADE))
        if (item->IsTimerActive() && (!strongest || item->Value > strongest->Value)) strongest = item;
    return strongest;
}

// --- Tabs ---

void CollectionsMainView::OnShow() {
    // An empty tab list marks a view that has not been set up. If the config has no collections,
    // the list stays empty, and the next call tries Init again.
    if (_tabButtons.empty()) return Init();
    CraftTab->OnShow();
    UpdateTimer();
}

void CollectionsMainView::Init() {
    if (Game::Static->StaticChipCollections.empty()) {
        LogError("Static Chip Collections is null.");
        return Owner()->SetActive(false);
    }
    CraftTab->Init(
        {nullptr,
         [this](CollectionsScreenItem* cell, int recipe) {
             // The cell and the recipe are captured by value, because this inner callable can run
             // after the click handler has returned.
             CraftAnim = CraftTab->HoldRowsFor([=, this] { return Craft(cell, recipe); });
         }},
        {nullptr, [this](CollectionsScreenItem* cell, int recipe) { UseAnim = Use(cell, recipe); }});
    _requestTab->Init();
    _tabButtons.Fill(_tabTemplate, Game::Static->StaticChipCollections,
                     [this](CollectionsScreenTab* tab, const StaticChipCollection& collection, int index) {
                         tab->Owner()->SetName("Tab" + std::to_string(index));
                         tab->Init(collection);
                         tab->Get<Button>()->OnClick(this, [this, index] { OnTabClick(index); });
                     });
    // The tabs were just created from the template, so the button for the team's pieces is moved
    // behind them to stay at the end.
    _requestTabButton->Owner()->SetLast();
    _requestTabButton->Get<Button>()->OnClick(this, [this] { OnTabClick(TAB_REQUEST_ID); });
    // A collection must be selected before UpdateTimer runs: _collectionID starts at -1, which
    // ShownChipType would turn into an index that makes at() throw.
    OnTabClick(0);
    GameTime::EverySecond(this, [this] {
        if (CraftTab->Owner()->Active()) UpdateTimer();
    });
}

void CollectionsMainView::OnTabClick(int collectionID) {
    const bool isRequest = collectionID == TAB_REQUEST_ID;
    // TAB_REQUEST_ID is -1 and matches no index, so choosing the request tab switches off all
    // collection tabs.
    for (int index = 0; CollectionsScreenTab * tab : _tabButtons) tab->SetOn(index++ == collectionID);
    _requestTabButton->SetOn(isRequest);
    CraftTab->Owner()->SetActive(!isRequest);
    _requestTab->Owner()->SetActive(isRequest);
    // Leaves before _collectionID is assigned. It keeps the last real collection, so ShownChipType
    // still works while the request tab is open.
    if (isRequest) return _requestTab->UpdatePanel(true);

    _collectionID = collectionID;
    CraftTab->SetTokens(Game::Static->StaticChipCollections.at(static_cast<std::size_t>(collectionID)));
    UpdateTimer();
}

CollectionsScreenTab* CollectionsMainView::TabOf(const Item& piece) const {
    // Tabs and collections share their indexes, because Init fills the tabs from the same config
    // list. Before Init there are no tabs, and the result is null.
    for (std::size_t index = 0; index < _tabButtons.size(); ++index)
        for (const ChipCollectionCraftItem& recipe :
             Game::Static->StaticChipCollections[index].CraftCollection)
            if (recipe.In.ItemId == piece.Id || recipe.Out.ItemId == piece.Id) return _tabButtons[index];
    return nullptr;
}

int CollectionsMainView::ShownChipType() const {
    return Game::Static->StaticChipCollections.at(static_cast<std::size_t>(_collectionID)).ChipType;
}

void CollectionsMainView::UpdateTimer() {
    const UserCollections::Boost boost = Game::User->Collections->GetCurrentBoostItem(ShownChipType());
    const bool isMultiplied = GetMulty();
    CraftTab->SpareGoodItems(boost.Index > 0);
    _multyRect->SetActive(isMultiplied);
    _timerContainer->SetActive(boost.TimeItem);
    if (!boost.TimeItem) return;
    // This runs every second while the craft tab is visible, so the icon is loaded only if the
    // item differs from the one shown last.
    if (std::exchange(_timedItem, boost.OutItem) != boost.OutItem)
        IconPlacer::LoadItemImage(_timerItem, boost.OutItem);
    // With a multiplier active, a boost of index 0 gets the first frame and index 1 the second.
    // Any other index shows neither.
    _frame2Col->SetActive(isMultiplied && boost.Index == 0);
    _frame3Col->SetActive(isMultiplied && boost.Index == 1);
    _timerText->Set(
        TextFormatting::GetNumericTime(GameTime::Until(boost.TimeItem->UserAmount()), true, true));
}

// --- Making a better bomb ---

Object* CollectionsMainView::LiftCopy(const Image* image, Object* layer) const {
    Object* holder = _particlesTrail.Make(layer);
    holder->SetPosition(image->Owner()->Position());
    IconPlacer::SpawnIcon(image, holder)->Owner()->SetSize(image->Owner()->Size());
    return holder;
}

Promise<> CollectionsMainView::Craft(Ref<CollectionsScreenItem> cell, int recipe) {
    // The images are collected before the craft is awaited, while the row still shows the pieces
    // that go into the bomb.
    const std::vector<Image*> pieces = recipe == 0 ? CraftTab->Level1Objects() : CraftTab->Level2Objects();
    co_await Game::User->Collections->CraftElement(ShownChipType(), recipe);
    co_await ShowCraftAnim(recipe, cell, pieces);
}

Promise<> CollectionsMainView::ShowCraftAnim(int recipe, Ref<CollectionsScreenItem> cell,
                                             std::vector<Image*> pieces) {
    const LockHold lock = Locker::Hold(LOCK_KEY);
    const Ref<FadeBackScreen> shade =
        Template("Windows/FadeBackScreen").Make<FadeBackScreen>(Game::HUD->HudTopLayerNotSafe());
    const Ref<Object> stage = shade->Owner(), target = cell->ItemImage->Owner();
    std::vector<Ref<Object>> flyers;
    // The copies have to be made before UpdateRow redraws the row they are taken from. Only the
    // row of the recipe's pieces is redrawn here. The row with the result waits until the flights
    // end, so that the bomb does not appear too early.
    for (const Image* piece : pieces) flyers.emplace_back(LiftCopy(piece, stage));
    CraftTab->UpdateRow(recipe);
    co_await shade->Show();

    std::vector<Promise<>> flights;
    // All flights are started before the first wait, so the pieces travel together and not one
    // after another.
    for (const Ref<Object>& flyer : flyers) flights.push_back(Fly(flyer, target, PiecesSpeedUp));
    co_await All(flights);

    if (Game::Sound)
        recipe == 0 ? Game::Sound->PlaySoundCollectionBurn() : Game::Sound->PlaySoundCollectionLightning();
    _particlesBoom.Make(stage)->SetPosition(target->Position());
    for (const Ref<Object>& flyer : flyers) flyer->Destroy();
    CraftTab->UpdateRow(recipe + 1);
    // Copied after the row's update, so that it shows the cell's finished state. Growing and
    // fading in share 0.15 s, settling takes 0.35 s and the pause 0.3 s, so the shade begins to
    // hide after 0.8 s.
    const Ref<Object> result = LiftCopy(cell->ItemImage, stage);
    co_await TweenSequence(result)
        .Append(ScaleTween(result, 1.1f, SwellTime))
        .Join(Utils::DOFade(result, 1, SwellTime, 0))
        .Append(ScaleTween(result, 1, SettleTime).Ease(Easing::OutBack))
        .AppendPause(LookTime)
        .Ending();
    co_await shade->Hide();
    // The copy of the bomb and the burst of particles are children of the stage and go with it.
    stage->Destroy();
}

// --- Using a better bomb ---

Promise<> CollectionsMainView::Use(Ref<CollectionsScreenItem> cell, int recipe) {
    // While a stronger upgrade is active, a weaker one has no effect, and its time would be wasted.
    if (recipe < Game::User->Collections->GetCurrentBoostItem(ShownChipType()).Index)
        co_return Utils::ShowFloatingText(cell->Owner()->Position(),
                                          Game::Localize("collections_better_runs"));
    // Both are read before the wait, so the result depends on the multiplier that was active at
    // the tap, even if its timer runs out meanwhile.
    const Item *multiplier = GetMulty(), *time = cell->ChipItem.ItemOnUse();
    co_await Game::User->Collections->UseElement(ShownChipType(), recipe);

    const LockHold lock = Locker::Hold(LOCK_KEY);
    // A multiplier with the value 3 gives an extra of 2. Those two shares are hidden before the
    // first UpdateTimer and released before the second, so the timer grows again when the label
    // reaches it. Without a multiplier, extra is 0 and the method ends after the first animation.
    const int extra = multiplier && time ? multiplier->Value - 1 : 0;
    HiddenRewards extraTime = extra > 0 ? HiddenRewards::Of({{time, extra}}) : HiddenRewards();
    UpdateTimer();
    co_await ShowUseAnim(cell);
    if (extra < 1) co_return;

    co_await FlyMultiplier(multiplier, time->ValueToTime() * extra);
    extraTime.Release();
    UpdateTimer();
    co_await ShakeScaleTween(_timerContainer, 0.25f).Ending();
}

Promise<> CollectionsMainView::ShowUseAnim(Ref<CollectionsScreenItem> cell) {
    const Ref<Object> flyer = LiftCopy(cell->ItemImage, Game::HUD->HudTopLayer());
    // The scaling is not awaited and runs beside the flight: 0.5 s up to 1.8, then 0.27 s down to
    // 0.45. The end of the flight alone decides when the copy is removed.
    TweenSequence(flyer)
        .Append(ScaleTween(flyer, 1.8f, GrowTime).Ease(Easing::InSine))
        .Append(ScaleTween(flyer, 0.45f, ShrinkTime).Ease(Easing::OutSine));
    co_await Fly(flyer, _timerItem->Owner(), BombSpeedUp);
    flyer->Destroy();
    if (Game::Sound) Game::Sound->PlayBasicButtonClick();
    ScaleTween(_timerItem->Owner(), 1.2f, 0.15f).BackAndForth(2);
}

// Expects the whole extra time: with 600 seconds for one use and a multiplier of 3, the caller
// passes 1200. Fading and scaling are inserted at 0 to run during the move, and growing and
// shrinking take 0.3 s each to fill its 0.6 s.
Promise<> CollectionsMainView::FlyMultiplier(const Item* multiplier, std::int64_t seconds) {
    const Ref<Object> label = Template("Collections/ExtraTime").Make(Game::HUD->HudTopLayer());
    IconPlacer::LoadItemImage(label->FirstBelow<Image>(), multiplier);
    label->FirstBelow<Text>()->Set("+" + TextFormatting::GetCharNumericTime(seconds, true));
    label->SetPosition(_multyRect->Position());
    co_await TweenSequence(label)
        .Append(MoveTween(label, _timerText->Owner()->Position(), LabelFlyTime).Ease(Easing::InSine))
        .Insert(0, Utils::DOFade(label, 1, LabelFadeTime, 0))
        .Insert(0, ScaleTween(label, 1.5f, LabelFlyTime / 2).BackAndForth(2))
        .Ending();
    ScaleTween(label, 0, LabelLeaveTime);
    // The delay equals the shrinking time, so the label lasts until it has shrunk. The caller does
    // not wait for this and updates the timer at once.
    label->Destroy(LabelLeaveTime);
}
