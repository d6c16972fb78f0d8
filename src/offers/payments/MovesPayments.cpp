#include "offers/payments/MovesPayments.h"

#include "config/items/Item.h"
#include "events/passes/GlobalPasses.h"
#include "foundation/Format.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"
#include "gameplay/level/TryAgainScreens.h"
#include "net/operations/OfferOperations.h"
#include "net/operations/PassOperations.h"
#include "offers/bank/UserBankItem.h"
#include "offers/payments/PurchaseScreens.h"
#include "profile/RewardScreens.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"

RECORD_FIELDS_FROM(MovesMetaPayment, MetaPayment, KEY("items", Items), KEY("moves", MovesCount));
RECORD_FIELDS_FROM(FirstAidMetaPayment, MovesMetaPayment, KEY("offer_id", OfferId));
RECORD_FIELDS_FROM(CafePassMetaPayment, MovesMetaPayment, KEY("pass_type", PassType));

const ItemCount* MovesMetaPayment::MovesEntry() const {
    for (const ItemCount& entry : Items)
        if (entry.Item() && entry.Item()->Type == ItemType::MOVES) return &entry;
    return nullptr;
}

int MovesMetaPayment::MovesBought() const {
    const ItemCount* entry = MovesEntry();
    return MovesCount.value_or(entry ? entry->Count * entry->Item()->Value : 0);
}

std::vector<ItemCount> MovesMetaPayment::ItemsWithoutMoves() const {
    std::vector<ItemCount> items = Items;
    if (const ItemCount* entry = MovesEntry()) items.erase(items.begin() + (entry - Items.data()));
    return items;
}

void MovesMetaPayment::AddMovesToLevel() const {
    const int moves = MovesBought();
    if (moves < 1) return; // a pass that was bought in the menu contains no moves
    const std::string position = Format("{}:{}", BankId, ProductId);
    const bool wasAwaited = TryAgainScreens::CloseBought(position, moves);
    PlayfieldView* board = Game::PlayField;
    // The store's answer may come after the level was won or given up. Such a level stays over.
    if (!board || !board->Stats() || (board->IsFinished() && !wasAwaited)) return;
    if (!wasAwaited) board->Stats()->SetLastBoughtMoves(position, moves);
    board->Stats()->AddMoves(moves);
    board->OnAddMoves();
}

// --- First aid ---

FirstAidMetaPayment::FirstAidMetaPayment(std::string type, const UserBankItem* position, int offerId,
                                         std::vector<ItemCount> items, int moves)
    : MovesMetaPayment(std::move(type), position)
    , OfferId(offerId) {
    Items = std::move(items);
    MovesCount = moves;
}

Promise<> FirstAidMetaPayment::OnConfirm() {
    const std::vector<ItemCount> goods = ItemsWithoutMoves();
    // The operation gives only the other goods: AddMovesToLevel adds the moves to the level.
    if (!IsGranted)
        co_await SendAndApply(
            StarterKitBuyOperation({.OfferId = OfferId, .Items = goods, .ProductId = ProductId}));
    AddMovesToLevel();
    if (!goods.empty()) RewardScreens::ShowYouGot(goods, OtherWindows::Minimize);
}

void FirstAidMetaPayment::OnCancel() {
    TryAgainScreens::UnlockFirstAid();
}

// --- The pass ---

CafePassMetaPayment::CafePassMetaPayment(std::string passType, const UserBankItem* position, int moves)
    : MovesMetaPayment(Code, position)
    , PassType(std::move(passType)) {
    if (position) Items = position->BuyItems;
    if (moves >= 1) MovesCount = moves;
}

Promise<> CafePassMetaPayment::OnConfirm() {
    const Keep<UserPassCafe> pass = GlobalPasses::CurrentCafe();
    const bool isInSeason = pass && pass->IsActive();
    // Another payment may have bought this season's golden rewards already. Then this one is for the next
    // season.
    const bool isForNext = !isInSeason || (!IsGranted && pass->IsTaked(0, true));
    if (!IsGranted && isForNext)
        Game::User->Settings->Set(PassStartOperation::PremiumOwed, 1);
    else if (!IsGranted)
        co_await pass->GetPremium();
    IsUnseen = isForNext;
    AddMovesToLevel(); // only after GetPremium, which may fail and is repeated then
    PurchaseScreens::CloseWindow("BuyCafePassWindow");
    if (!isForNext && pass->IsPremiumActive) UserPassCafe::ShowActivation(pass, ItemsWithoutMoves());
}

void CafePassMetaPayment::OnCancel() {
    TryAgainScreens::UnlockCafePass();
}
