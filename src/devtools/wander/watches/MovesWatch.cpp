/*
 * Keeps a list of debts, which are moves paid for but not yet added to the level, and settles them
 * against the changes of the attempt's move counter. Server answers add debts: for a purchase of
 * moves in the shop, or for a credited store payment that includes moves. When moves are given,
 * `OnMoves` takes one debt off the list, and reports a fault if there is none or if too few moves
 * came. `AfterStep` drops the debts that need not wait any longer, and reports those whose attempt
 * still runs. A debt must be noted before its moves arrive, or they count as unpaid.
 */
#include "devtools/wander/watches/MovesWatch.h"

#include "config/StaticData.h"
#include "config/bank/ShopItem.h"
#include "config/items/Item.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "foundation/Format.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"
#include "net/IServiceProvider.h"
#include "net/operations/ItemOperations.h"
#include "net/operations/LevelOperations.h"
#include "net/operations/OperationWatch.h"
#include "net/operations/PaymentOperations.h"
#include "offers/bank/UserBank.h"
#include "offers/payments/MovesPayments.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/windows/level/moves/MovesOnSale.h"
#include "ui/windows/level/moves/TryAgainWatchAdvertWindow.h"

// `OnMoves` compares this sum with its last value to tell given moves from other changes of the
// counter, which it ignores.
static int TimesGiven(const GameStats& attempt) {
    return attempt.AddMovesCount + attempt.AdsWatched;
}

MovesWatch::MovesWatch(Walk& walk)
    : Watch(walk) {
    OperationWatch::Answered.Add(this, &MovesWatch::OnAnswered);
}

void MovesWatch::FollowAttempt() {
    GameStats* attempt = Game::PlayField ? Game::PlayField->Stats() : nullptr;
    if (std::exchange(_attempt, attempt) == attempt || !attempt) return;
    // Both values are read before subscribing, so that `OnMoves` measures the first change from
    // here.
    _moves = attempt->Moves;
    _timesGiven = TimesGiven(*attempt);
    attempt->Moves.SubscribeChanges(this, [this](int moves) { OnMoves(moves); });
}

void MovesWatch::OnCredited(int position) {
    const std::string product = UserBank::Position(position)->ProductId();
    const MetaPaymentWrapper* stored = Game::ServiceProvider->Data()->MetaPayments.Find(product);
    const Keep<MetaPayment> context = stored ? MetaPayment::FromJson(stored->MetaPayment) : nullptr;
    const auto* rescue = dynamic_cast<const MovesMetaPayment*>(context.Get());
    FollowAttempt();
    // Once the attempt is over, the debt is noted without one: late moves can still settle it, but
    // `AfterStep` drops it without a report.
    const bool isTooLate = _attempt.Get() == _ended.Get();
    if (rescue && rescue->MovesBought() > 0)
        _debts.push_back({product, rescue->MovesBought(), isTooLate ? Ref<GameStats>() : _attempt});
}

bool MovesWatch::IsUnderWay(const std::string& product) {
    return Game::ServiceProvider->Data()->MetaPayments.Get(product).MetaPayment["paid"].Flag();
}

void MovesWatch::OnAnswered(const Operation& operation, const BaseResponse& answer) {
    if (!answer.Error.empty()) return;
    if (operation.Is<LevelEndOperation>()) {
        _ended = _attempt;
        for (Debt& debt : _debts) debt.attempt = nullptr;
    }
    const auto* credited = dynamic_cast<const BaseApiResponse*>(&answer);
    if (operation.Is<PaymentOperation>() && credited && credited->Payment)
        OnCredited(operation.RequestAs<PaymentOperation>().Position);
    if (!operation.Is<ItemBuyOperation>()) return;
    const MovesOnSale sale(
        StaticData::Find(&StaticData::Shop, operation.RequestAs<ItemBuyOperation>().ShopItemId));
    FollowAttempt();
    if (!sale.Entry || sale.Goods.Item()->Type != ItemType::MOVES) return;
    // Adverts in a row share one debt, since their moves come as one gain: two adverts of 3 moves
    // make a debt of 6.
    const auto inRow = std::ranges::find_if(_debts, &MovesWatch::IsOfAdvertsInRow);
    if (inRow == _debts.end())
        _debts.push_back({"", sale.Moves, _attempt});
    else
        inRow->moves += sale.Moves;
}

bool MovesWatch::IsOfAdvertsInRow(const Debt& debt) {
    // Also checks the lock, because the player earns the first advert's moves just before the window for
    // further adverts opens.
    return debt.product.empty() && (Game::Windows->GetOpenWindow<TryAgainWatchAdvertWindow>() ||
                                    Game::Locker->IsLockedByKey("TryAgain.Advert"));
}

void MovesWatch::OnMoves(int moves) {
    const int gained = moves - std::exchange(_moves, moves);
    if (!_attempt || std::exchange(_timesGiven, TimesGiven(*_attempt)) == TimesGiven(*_attempt)) return;
    _walk.diary.Note(Format("{} more moves", gained));
    if (gained == 0) return;
    // Finds the purchase to which these moves belong. Moves for coins come at once. Moves from the store may
    // come late. Moves from several adverts come when the adverts' window closes.
    const auto paid = std::ranges::min_element(_debts, {}, [&](const Debt& debt) {
        // The smallest tuple wins, and false sorts before true. With a gain of 5 and coin debts of
        // 3, 5 and 10 for this attempt, 10 comes last as too large, and 5 beats 3 because its
        // difference is 0, not 2.
        return std::tuple(IsOfAdvertsInRow(debt), !debt.product.empty(), debt.moves > gained,
                          debt.attempt != _attempt, gained - debt.moves);
    });
    if (paid == _debts.end()) return _walk.Fail(Format("{} moves were given twice, or for nothing", gained));
    if (gained < paid->moves) _walk.Fail(Format("{} moves were paid for, and {} came", paid->moves, gained));
    _debts.erase(paid);
}

void MovesWatch::AfterStep() {
    if (!Game::IsLoaded || !_walk.Counts()) return;
    FollowAttempt();
    std::erase_if(_debts, [this](const Debt& debt) {
        if (IsOfAdvertsInRow(debt)) return false;
        if (!debt.product.empty() && IsUnderWay(debt.product)) return false;
        // A debt that reaches this line is removed either way, so it is reported at most once.
        if (debt.attempt && debt.attempt == _attempt && !_attempt->IsWin())
            _walk.Fail(Format("{} moves were paid for, and never came", debt.moves));
        return true;
    });
}
