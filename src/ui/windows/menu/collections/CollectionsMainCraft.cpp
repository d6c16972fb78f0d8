/*
 * Draws the three crafting rows from the player's item counts and passes clicks on to the owner's
 * callbacks. `Init` stores the callbacks and subscribes to the counts; `SetTokens` then chooses
 * the collection to show. Later changes come through `OnCountChanged` to `UpdateTokens`, unless
 * `HoldRowsFor` is blocking them for an animation. The cells' states come from
 * `CollectionsScreenItem::StateOf`, which gets the counts gathered here.
 */
#include "ui/windows/menu/collections/CollectionsMainCraft.h"

#include "config/Settings.h"
#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "core/Utils.h"
#include "engine/ui/Image.h"
#include "foundation/AssetsManager.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/framework/windows/HintFactory.h"
#include "ui/framework/windows/TextHint.h"
#include "ui/windows/menu/collections/CollectionsInfoScreen.h"
#include "ui/windows/menu/collections/CollectionsScreenTab.h"
#include "ui/windows/teams/chat/ChatItemRequestBtn.h"

COMPONENT_FIELDS(CollectionsMainCraft, FIELD(Level3Item), FIELD(_level1Items), FIELD(_level1JokerItems),
                 FIELD(_level2Items), FIELD(_btnRequestCollection), FIELD(_joker1Button),
                 FIELD(_joker2Button), FIELD(_infoButton));

void CollectionsMainCraft::Init(CellAction onCraftClick, CellAction onUseClick) {
    _onCraftClick = std::move(onCraftClick);
    _onUseClick = std::move(onUseClick);
    _btnRequestCollection->Init(Game::Localize("request"),
                                Game::Settings->COMMUNITY_REQUEST_ITEM_COLLECTION());
    // Reads `_collection` at the time of the click, so the button needs no new handler after
    // `SetTokens`.
    _infoButton->SetOnClick(this, [this] { CollectionsInfoScreen::Of(_collection); });
    SetJoker(_joker1Button, Game::Static->Items->ColJoker1());
    SetJoker(_joker2Button, Game::Static->Items->ColJoker2());
    // Watches every collection, not just the shown one, so `SetTokens` doesn't have to move any
    // subscription. A change in another collection merely redraws the same rows.
    for (const StaticChipCollection& collection : Game::Static->StaticChipCollections)
        CollectionsScreenTabAlarm::Watch(collection, this, {this, &CollectionsMainCraft::OnCountChanged});
    PreloadTokens();
}

/// Loads the pictures of all pieces and bombs in advance.
void CollectionsMainCraft::PreloadTokens() {
    std::vector<std::string> paths;
    const auto add = [&](const Item* item) {
        if (item) paths.push_back(item->IconPath());
    };
    for (const StaticChipCollection& collection : Game::Static->StaticChipCollections) {
        // The inputs of the recipes plus the last output cover the whole chain: with two recipes,
        // the pieces, the good bomb and the best bomb.
        for (const ChipCollectionCraftItem& recipe : collection.CraftCollection) add(recipe.In.Item());
        add(collection.CraftCollection.back().Out.Item());
    }
    add(Game::Static->Items->ColJoker2());
    for (const Item* token : Game::Static->Items->VirtualCollectionItems()) add(token);
    AssetsManager::Instance()->Loader->LoadAndCache<Picture>(std::move(paths));
}

void CollectionsMainCraft::SetJoker(ButtonText* button, const Item* joker) {
    // A joker missing from the static data hides its button and gets no subscription.
    if (!joker) return button->Owner()->SetActive(false);
    button->SetOnClick(
        button, [button, joker] { HintFactory::Create<TextHint>()->ShowItemInfo(button->Owner(), joker); });
    // A joker can stand in for a missing item, so its count changes the rows as well as the
    // button's text.
    joker->UserReactive().Subscribe(this, [this, button](int count) {
        button->SetText(std::to_string(count));
        OnCountChanged();
    });
}

void CollectionsMainCraft::SetTokens(const StaticChipCollection& collection) {
    // Kept as a copy, because later redraws and the info button read it after this call has ended.
    _collection = collection;
    const ChipCollectionCraftItem &good = collection.CraftCollection.at(0),
                                  &best = collection.CraftCollection.at(1);
    for (Image* slot : _level1Items) IconPlacer::LoadItemImage(slot, good.In.Item());
    // A craft click passes the first free cell, found at the time of the click, and not the cell
    // that was clicked, so finished bombs fill the row in order. A use click passes its own cell.
    // The 0 is the index of the recipe.
    for (CollectionsScreenItem* cell : _level2Items)
        cell->Set(good, Game::Static->Items->ColJoker2(),
                  {this, [this] { _onCraftClick(FreeLevel2Item(), 0); }},
                  {this, [this, cell] { _onUseClick(cell, 0); }});
    // The top cell gets no joker item, which matches the 0 in the last count of `UpdateBestItem`.
    Level3Item->Set(best, nullptr, {this, [this] { _onCraftClick(Level3Item, 1); }},
                    {this, [this] { _onUseClick(Level3Item, 1); }});
    OnShow();
}

void CollectionsMainCraft::OnShow() {
    UpdateTokens();
    _btnRequestCollection->Refresh();
}

void CollectionsMainCraft::SpareGoodItems(bool isSpared) {
    for (CollectionsScreenItem* cell : _level2Items) cell->UseButton->SetLock(isSpared, true);
}

void CollectionsMainCraft::OnCountChanged() {
    // A change that arrives during a hold isn't stored; the redraw at the end of `HoldRowsFor`
    // reads the current counts instead.
    if (!BlockReactiveRowsUpdate) UpdateTokens();
}

Promise<> CollectionsMainCraft::HoldRowsFor(const std::function<Promise<>()>& show) {
    // Set before `show` is called, so that item changes made right at its start are held too. This
    // is a flag and not a counter, so two runs must not overlap: the first to end would let
    // redraws in during the other.
    BlockReactiveRowsUpdate = true;
    return show().Finally(this, [this] {
        // The component can be destroyed before the animation ends.
        if (!Exists()) return;
        BlockReactiveRowsUpdate = false;
        UpdateTokens();
    });
}

void CollectionsMainCraft::UpdateTokens() {
    for (const int row : {0, 1, 2}) UpdateRow(row);
}

void CollectionsMainCraft::UpdateRow(int rowIndex) {
    // Item counts can change before the first `SetTokens`, when there are no recipes to index.
    if (_collection.CraftCollection.empty()) return;
    if (rowIndex == 0)
        UpdatePieces();
    else if (rowIndex == 1)
        UpdateGoodItems();
    else
        UpdateBestItem();
}

void CollectionsMainCraft::UpdatePieces() {
    const int pieces = _collection.CraftCollection[0].In.UserCount(),
              withJokers = pieces + (*Game::User->Items)[Item::COL_JOKER_1];
    for (int slot = 0; slot < std::ssize(_level1Items); ++slot) {
        // Jokers fill the slots after the real pieces. With 2 pieces and 1 joker, slots 0 and 1
        // show pieces, slot 2 shows the joker because 2 <= 2 < 3, and slot 3 is disabled. Each
        // slot needs a joker picture at the same index.
        _level1JokerItems.at(slot)->Owner()->SetActive(pieces <= slot && slot < withJokers);
        Utils::SetEnabled(_level1Items[slot]->Owner(), slot < withJokers, true, true);
    }
}

void CollectionsMainCraft::UpdateGoodItems() {
    const ChipCollectionCraftItem& good = _collection.CraftCollection[0];
    // Taken once for the row, so that its cells are judged by the same numbers and differ only by
    // their index.
    const CollectionsScreenItem::Counts counts{good.In.Count, good.In.UserCount(), good.Out.UserCount(),
                                               (*Game::User->Items)[Item::COL_JOKER_1],
                                               (*Game::User->Items)[Item::COL_JOKER_2]};
    const int last = static_cast<int>(_level2Items.size()) - 1;
    for (int index = 0; CollectionsScreenItem * cell : _level2Items)
        cell->Show(CollectionsScreenItem::StateOf(index++, last, counts));
}

void CollectionsMainCraft::UpdateBestItem() {
    const ChipCollectionCraftItem &good = _collection.CraftCollection[0],
                                  &best = _collection.CraftCollection[1];
    // The valuable jokers aren't used for the best bomb as long as the player can make another good bomb.
    const bool canMakeGood = good.In.UserCount() + (*Game::User->Items)[Item::COL_JOKER_1] >= good.In.Count;
    // If a good bomb needs 5 pieces and the player has 3 with 2 first jokers, 3 + 2 >= 5 holds and
    // the best bomb is offered no jokers. With only 1 first joker it may count on the second kind.
    const int jokers = canMakeGood ? 0 : (*Game::User->Items)[Item::COL_JOKER_2];
    // The row has a single cell, so it is both the first and the last.
    Level3Item->Show(CollectionsScreenItem::StateOf(
        0, 0, {best.In.Count, best.In.UserCount(), best.Out.UserCount(), jokers, 0}));
}

std::vector<Image*> CollectionsMainCraft::Level1Objects() const {
    std::vector<Image*> seen;
    for (Image* piece : _level1Items) {
        // One picture is added per slot, so the size of `seen` is the index of the current slot.
        // The choice follows what `UpdatePieces` last drew.
        Image* joker = _level1JokerItems.at(seen.size());
        seen.push_back(joker->Owner()->ActiveSelf() ? joker : piece);
    }
    return seen;
}

std::vector<Image*> CollectionsMainCraft::Level2Objects() const {
    std::vector<Image*> seen;
    for (const CollectionsScreenItem* cell : _level2Items) seen.push_back(cell->ActualItemImage());
    return seen;
}

CollectionsScreenItem* CollectionsMainCraft::FreeLevel2Item() const {
    // Goes by the state a cell last had, not by the current counts, so during a hold the answer
    // fits what is on screen. The fallback needs a row with at least one cell.
    for (CollectionsScreenItem* cell : _level2Items)
        if (cell->LastState != CollectionsScreenItem::ItemState::Use) return cell;
    return _level2Items.back();
}
