/*
 * Takes the player's purchases from the tap to the goods. Buy opens a wait for the product; Start
 * then looks for an earlier payment, saves the purchase's context and opens the store's dialog.
 * The outcome comes back through OnPaid, ExecSuccessCallback and ExecErrorCallback, which find the
 * wait in _waits by product id. The context has to be saved before the dialog opens, since the
 * goods are given from it, even after a restart. _startedHere, _paid and _announced hold what this
 * run knows about each product, and RemoveMetaPayment clears all three when the purchase is over.
 */
#include "offers/bank/UserBank.h"

#include "config/StaticData.h"
#include "config/bank/ShopItem.h"
#include "config/items/Item.h"
#include "core/Locker.h"
#include "core/Screens.h"
#include "engine/data/Records.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/Engine.h"
#include "gameplay/chips/machines/ChipCashboxView.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"
#include "net/GameNetwork.h"
#include "net/QueryErrors.h"
#include "net/ServerLogs.h"
#include "net/operations/BankOperations.h"
#include "net/operations/LocalSaveOperations.h"
#include "net/operations/PaymentOperations.h"
#include "offers/UserOffers.h"
#include "offers/bank/UserBankPackItem.h"
#include "offers/kinds/UserOfferNoAds.h"
#include "offers/payments/BankPayments.h"
#include "offers/payments/MovesPayments.h"
#include "offers/payments/PurchaseScreens.h"
#include "offers/store/AbstractStorePurchases.h"
#include "offers/store/CreditedPurchases.h"
#include "offers/store/PurchaseHandler.h"
#include "offers/store/SocialPurchase.h"
#include "platform/PlatformMobile.h"
#include "platform/adverts/RewardedAdvert.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "service/AccountDeletion.h"
#include "service/MobileServiceProvider.h"
#include "service/ProfileUploader.h"
#include "service/SaveChoice.h"
#include "service/local/LocalServiceProvider.h"

namespace {
// BankItems is static, so without this its products would outlive the bank that added them.
[[maybe_unused]] const bool KNOWN = RegisterReset([] { UserBank::BankItems.clear(); });

/// Locks the input and shows the spinner. The destructor undoes both.
class Checkout {
public:
    explicit Checkout(const MetaPayment& context)
        : _lock(Locker::Hold(context.LockKey())) {
        Screens::ShowSpinner();
    }
    ~Checkout() { Screens::HideSpinner(); }

private:
    // Released after the destructor's body, so the spinner is hidden before the input is unlocked.
    const LockHold _lock;
};

/// True if `contextType` means a NoAdsMetaPayment, and buying `position` also ends the adverts.
bool EndsAdvertsToo(const UserBankItem* position, const std::string& contextType) {
    // Accepts a null position, because callers pass on the result of GetByProductId unchecked.
    if (!position || contextType != NoAdsMetaPayment::Code) return false;
    const UserOffer* noAds = Game::User->Offers->GetByType(UserOfferNoAds::TYPE);
    return noAds && position->CanCloseAction(noAds->Id);
}

/// True if the level on the board is lost, for example because its moves have run out.
bool IsOutOfMoves() {
    const PlayfieldView* board = Game::PlayField;
    return board && board->IsFinished() && board->Stats()->Result == GameResult::LOSE;
}
} // namespace

// --- Positions ---

UserBank::UserBank() {
    // Without static data the bank stays empty, and lookups by id or product find nothing.
    if (!Game::Static || !Game::Static->Bank) return;
    for (const auto& [id, entry] : Game::Static->Bank->All) {
        if (!entry->SnAlowed()) continue;
        const UserBankItem* position = All[id] = Make<UserBankItem>(id, *entry);
        AddProduct(BankItem::Of(*position));
        if (const auto old = BankItem::OfOldPos(*position)) AddProduct(*old);
    }
}

void UserBank::AddProduct(const BankItem& product) {
    // The first product with an id stays. If two positions share an id, BankItems gets one entry,
    // with the tier of the position that came first.
    if (!GetBankItemById(product.Id())) BankItems.push_back(product);
}

// Compares with BankItem::Id(), so the id must include the prefix if the product has one. The
// pointer leads into BankItems and mustn't be kept after that list changes.
const BankItem* UserBank::GetBankItemById(const std::string& id) {
    const auto found = std::ranges::find(BankItems, id, &BankItem::Id);
    return found == BankItems.end() ? nullptr : &*found;
}

// If several positions share the product, the first one in the order of All is returned.
UserBankItem* UserBank::GetByProductId(const std::string& productId) const {
    for (const auto& [id, position] : All)
        if (position->ProductId() == productId) return position;
    return nullptr;
}

// Registered once at the program's start. The user and the bank are looked up at each call and may
// be null then.
static const bool positionKnown = ShopItem::PositionOfBank.Answer(&UserBank::Position);
UserBankItem* UserBank::Position(int id) {
    return Game::User && Game::User->Bank ? Game::User->Bank->GetById(id) : nullptr;
}

static const bool payCountKnown = ChipCashboxView::PayCount.Answer(
    [] { return Game::User && Game::User->Bank ? Game::User->Bank->FixedPayCount() : 0; });

void UserBank::Update(const ServerUserBank* data, bool byServer) {
    // Values that the record lacks stay as they are: a record with just a PayCount of 4 sets
    // PayCount to 4 and leaves the weights and LevelLastPay alone.
    if (!data) return;
    UserBuyWeight = data->BuyWeight.value_or(UserBuyWeight);
    UserBuyWeightSum = data->BuyWeightSum.value_or(UserBuyWeightSum);
    PayCount = data->PayCount.value_or(PayCount);
    LevelLastPay = data->LevelLastPay.value_or(LevelLastPay);
    if (byServer) Game::ServiceProvider->RequestPromise(LocalSaveServerUserBankOperation(*data));
}

// --- The start of a purchase ---

void UserBank::SetRef(std::string refName) {
    _curRef = std::move(refName);
    // Taken at this moment, so call SetRef while the window that leads to the purchase is still
    // the last one logged.
    _refParams = ServerLogs::GetLastWindowParams();
}

void UserBank::SetRefNull() {
    _curRef.clear();
    _refParams = {};
}

// The promise ends with the wait for the product, which the store's callbacks or the time limit
// settle. It is rejected if the purchase is cancelled. The context must not be null.
Promise<> UserBank::Buy(const UserBankItem* bankItem, Keep<MetaPayment> metaPayment) {
    AbstractStorePurchases* purchases = AbstractStorePurchases::Current();
    if (!bankItem) LogWarning("BankItem was null");
    if (!bankItem || !purchases) {
        metaPayment->OnCancel();
        throw Rejection();
    }
    const std::string productId = bankItem->ProductId();
    // A second purchase of the same product would overwrite the first one's entry in _waits, and
    // the first would never be settled through it.
    if (_waits.contains(productId)) throw Rejection();

    // Hold must run up to its co_await at once, because the next line reads the entry that it
    // makes.
    const Promise<> over = Hold(productId, metaPayment);
    const Promise<> ended = _waits[productId].Ended;
    Start(bankItem, metaPayment, ended).Catch(this, [=, this](const Failure& failure) {
        // The wait may already be over, for example by the time limit. The context was then
        // cancelled there and mustn't be cancelled again.
        if (ended.IsPending()) CancelMetaPayment(productId, metaPayment, failure);
        // Start can fail before it has saved this context. _startedHere may then hold an earlier
        // purchase of the product, whose saved context must stay.
        if (const auto own = _startedHere.find(productId);
            own != _startedHere.end() && own->second == metaPayment)
            RemoveMetaPayment(productId, false);
    });
    co_await over;
}

Promise<> UserBank::Hold(std::string productId, Keep<MetaPayment> context) {
    // Lives in the coroutine until the wait is settled, so the input is unlocked and the spinner
    // hidden on success and on failure alike.
    const Checkout checkout(*context);
    const Promise<> ended = Promise<>::Pending();
    _waits[productId] = {ended, context};
    StopWaitingAfter(LongestWait, productId);
    co_await ended;
}

// Goes through the checks from the cheapest outcome for the player to the dearest: finish what is
// paid, refuse what can't be delivered, and only then save the context and open the dialog. The
// player may stop waiting during a co_await, which is why `ended` is checked again.
Promise<> UserBank::Start(const UserBankItem* position, Keep<MetaPayment> context, Promise<> ended) {
    const std::string productId = position->ProductId();
    const std::string paid = co_await FindPaid(productId, context, ended);
    // Nothing new is bought here. `paid` may be another product than the one tapped, if both serve
    // the same kind of one-time purchase.
    if (!paid.empty()) co_return co_await FinishPaid(paid, productId, context);
    const bool hasBuyer = co_await HasBuyer();
    if (!hasBuyer && ended.IsPending()) Screens::ShowNoConnection();
    if (!hasBuyer || !ended.IsPending()) throw Rejection();
    // While SaveChoice is deciding which saved game goes on, purchases in an app store bring no goods. Moves
    // for a lost level might come too late.
    if (SaveChoice::IsOpen() && IsOutOfMoves() && !Game::Mobile->SocialPurchase) {
        if (Game::Network->IsOffline())
            Screens::ShowNoConnection();
        else
            Screens::ShowInfo(Game::Localize("attention"), Game::Localize("purchase_after_level"),
                              Game::Localize("ok"));
        throw Rejection();
    }
    // Two products can serve the same one-time purchase. If the dialog of one is still unanswered,
    // opening the other's could charge the player twice.
    if (context->IsForOnce() && IsOtherInDialog(productId, context->Type)) {
        PurchaseScreens::Tell("purchase_unanswered");
        throw Rejection();
    }
    LogMessage("Buy BankItem " + std::to_string(position->Id));
    ServerLogs::StartBuy(position->Id);
    // Must come before OpenDialog, which awaits the upload that Announce has begun.
    co_await Announce(productId, context);
    co_await OpenDialog(position, ended);
}

// Returns the product whose earlier payment can serve this purchase, or an empty string if a new
// payment is needed. Throws if the player has stopped waiting.
Promise<std::string> UserBank::FindPaid(std::string productId, Keep<MetaPayment> context, Promise<> ended) {
    const Keep<AbstractStorePurchases> store = AbstractStorePurchases::Current();
    const bool isInPage = Game::Mobile->SocialPurchase, isForOnce = context->IsForOnce();
    bool isPaid = false;
    if (isInPage) {
        // On a web page, a report in _paid is enough for a one-time purchase. For others the saved
        // context must say that it is paid.
        isPaid = (isForOnce && _paid.contains(productId)) || co_await IsOwed(productId);
    } else {
        co_await store->WhenReady(); // otherwise a payment could be overlooked
        // IsOpen is asked after this, so that a transaction which this call closes doesn't count
        // as a payment still owed.
        co_await store->CloseGiven(productId);
        isPaid = store->IsOpen(productId);
    }
    if (!ended.IsPending()) throw Rejection(); // the player no longer waits
    if (isPaid) co_return productId;
    if (!isForOnce) co_return "";
    // Looks beyond the tapped product: if B is tapped and A, with a context of the same type, is
    // already paid, A is returned.
    const std::string other = PaidProduct(context->Type);
    if (!other.empty()) co_return other;
    const std::string charged = ChargedUnseen(context->Type);
    if (isInPage) co_return charged;
    if (!charged.empty()) co_await store->CloseGiven(charged);
    if (!ended.IsPending()) throw Rejection();
    // Asked anew, because the CloseGiven above may just have closed this transaction.
    co_return store->IsOpen(charged) ? charged : "";
}

Promise<> UserBank::FinishPaid(std::string paid, std::string productId, Keep<MetaPayment> context) {
    // The wait couldn't be moved to `paid` if that product had a wait of its own, since _waits
    // holds one per product.
    if (paid != productId && IsAwaited(paid)) throw Rejection();
    // Moves the wait to the paid product's id, so that the success callback for that product ends
    // the player's wait. The entry for productId must exist here.
    auto wait = _waits.extract(productId);
    wait.key() = paid;
    _waits.insert(std::move(wait));
    // The goods will come from the earlier purchase's context, so the one made for this tap is
    // given up.
    context->OnCancel();
    // Has to follow the move: the running time limit still names productId, and OnPaid replaces it
    // with one for `paid`.
    OnPaid(paid);
    if (const Keep<SocialPurchase> page = Game::Mobile->SocialPurchase.Get())
        co_return co_await page->CheckPaymentTransactions();
    AbstractStorePurchases::Current()->CheckNotProcessed();
}

/// False if the player might pay, but never get the goods.
Promise<bool> UserBank::HasBuyer() {
    if (Game::User->IsDefaultUid() || Game::IsSskError()) co_return false;
    // Once the player has asked to delete the account, buying is possible only if that deletion
    // has failed.
    co_return !AccountDeletion::WasAsked() || co_await AccountDeletion::HasFailed();
}

Promise<> UserBank::Announce(std::string productId, Keep<MetaPayment> context) {
    // A repeated tap with the same context saves nothing anew. OpenDialog awaits the upload that
    // is already known, even if it is still running.
    if (IsAnnounced(*context)) co_return;
    // The server may still report an earlier purchase to a web page, or another device may have begun it. Its
    // context is then kept.
    const bool isInPage = Game::Mobile->SocialPurchase;
    const bool isFirstHere = PurchaseHandler::GetOriginalBankIdByProductIdReverse(productId) == 0;
    co_await AddMetaPayment(context, isInPage || isFirstHere);
    // If the context weren't on disk and the program ended after the payment, nothing would tell
    // what to give for it.
    if (!MobileServiceProvider::WaitForDisk()) {
        PurchaseScreens::Tell("no_free_space");
        throw Rejection();
    }
    // Must follow AddMetaPayment, which erases the product's entry. The upload starts here, and
    // OpenDialog waits for it.
    if (isInPage) _announced[productId] = {context->AsBegun(), TellServer()};
}

Promise<> UserBank::OpenDialog(const UserBankItem* position, Promise<> ended) {
    const std::string productId = position->ProductId();
    const Keep<SocialPurchase> page = Game::Mobile->SocialPurchase.Get();
    if (page) {
        co_await WaitUntilAnnounced(productId, ended);
        // Ends without a failure, so Buy's handler doesn't remove the saved context, and the next
        // tap can use the finished upload.
        if (!ended.IsPending()) co_return KeepAnnounced(productId);
        _announced.erase(productId); // a later purchase must be announced, too
    }
    // Set before the dialog is opened, so that a payment reported during the call can still move
    // the stage on to Paid.
    _waits[productId].At = Wait::Stage::InDialog;
    Promise<> asked = page ? page->MakePurchase(*position, _curRef, _refParams)
                           : AbstractStorePurchases::Current()->MakePurchase(*position);
    // Cleared after the call that passes these on, so that a later purchase isn't credited to the
    // same window.
    SetRefNull();
    co_await std::move(asked);
}

// Finds payments that have a saved context; ChargedUnseen looks for the rest. On a web page the
// context's own flag counts too, as _paid knows just what was reported in this run.
std::string UserBank::PaidProduct(const std::string& contextType) const {
    const AbstractStorePurchases* store = AbstractStorePurchases::Current();
    if (!store) return "";
    for (const auto& [productId, stored] : Game::ServiceProvider->Data()->MetaPayments) {
        const Json& context = stored.MetaPayment;
        const bool isPaid = Game::Mobile->SocialPurchase ? _paid.contains(productId) || context["paid"].Flag()
                                                         : store->IsOpen(productId);
        if (isPaid && context["type"].Text() == contextType) return productId;
    }
    return "";
}

// Finds out what a payment was for when PaidProduct has found none. It asks first whether the
// product ends the adverts, then what a refused context says, and last what a plain purchase of
// the position would be.
std::string UserBank::ChargedUnseen(const std::string& contextType) const {
    const Json& refused = Game::ServiceProvider->Data()->Setting(DeleteMetaPaymentOperation::Refused);
    const auto isForThat = [&](const std::string& productId) {
        const UserBankItem* position = GetByProductId(productId);
        if (EndsAdvertsToo(position, contextType)) return true;
        // A refused context has the last word: if its type is A and B is asked for, the product
        // doesn't match, even if a plain purchase of the position would give B.
        if (const Json& begun = refused[productId]) return begun["type"].Text() == contextType;
        return position && MetaPayment::OfPosition(position, {})->Type == contextType;
    };
    const std::vector<std::string> charged = Game::Mobile->SocialPurchase
                                                 ? std::vector(_paid.begin(), _paid.end())
                                                 : AbstractStorePurchases::Current()->MayBeOwed();
    const auto found = std::ranges::find_if(charged, isForThat);
    return found == charged.end() ? "" : *found;
}

bool UserBank::IsOtherInDialog(const std::string& productId, const std::string& contextType) const {
    const AbstractStorePurchases& store = *AbstractStorePurchases::Current();
    return std::ranges::any_of(Game::ServiceProvider->Data()->MetaPayments, [&](const auto& entry) {
        const auto& [other, stored] = entry;
        // A dialog for the tapped product itself doesn't count as another one.
        return other != productId && store.IsInDialog(other) &&
               (stored.MetaPayment["type"].Text() == contextType ||
                EndsAdvertsToo(GetByProductId(other), contextType));
    });
}

// True if the goods are paid for but no one is waiting for them, so that a caller can tell this
// from a purchase in progress.
bool UserBank::IsOnItsWay(const std::string& contextType) const {
    const std::string paid = PaidProduct(contextType);
    return !paid.empty() && !IsAwaited(paid);
}

/// Sends the saved game to the server, with the player's unfinished purchases. A social network's page may
/// load these purchases from there at its next start.
Promise<> UserBank::TellServer() {
    MobileServiceProvider* gateway = MobileServiceProvider::Current();
    // With no gateway there is nothing to upload, and the resolved promise lets the purchase go
    // on.
    return gateway ? gateway->Profile->SendAlone() : Promise<>::Resolved();
}

/// Remembers for a minute that the purchase's context was uploaded. A player who taps again soon needn't wait
/// for another upload.
void UserBank::KeepAnnounced(const std::string& productId) {
    constexpr float untilTheNextTap = 60;
    DelayedCall::Tied(this, untilTheNextTap, [this, productId] { _announced.erase(productId); }).Unscaled();
}

bool UserBank::IsAnnounced(const MetaPayment& context) const {
    const auto known = _announced.find(context.ProductId);
    // Compares the contexts as they were begun. Another context for the same product must be
    // announced anew.
    return known != _announced.end() && known->second.first == context.AsBegun();
}

Promise<> UserBank::WaitUntilAnnounced(std::string productId, Promise<> ended) {
    try {
        // Awaits a copy of the promise, because the entry may be erased in the meantime, for
        // example by RemoveMetaPayment.
        co_await Promise<>(_announced[productId].second);
    } catch (...) {
        // Otherwise the next tap would find the purchase announced and await the same failed
        // upload.
        _announced.erase(productId);
        if (!IsForOtherGame(Failure::Current()) && ended.IsPending()) Screens::ShowNoConnection();
        throw;
    }
}

void UserBank::StopWaitingAfter(float seconds, const std::string& productId) {
    DelayedCall& limit = _waits[productId].Limit;
    // A product has one time limit at a time, so a new call replaces the earlier one, whether it
    // is longer or shorter.
    limit.Kill();
    limit = DelayedCall::Tied(this, seconds, [this, productId, ended = _waits[productId].Ended] {
                // `ended` belongs to the wait for which the limit was set. A limit left over from
                // a settled wait thus can't end a later wait for the same product.
                if (!ended.IsPending()) return;
                // Copied, because CancelMetaPayment takes the entry out of _waits and the stage is
                // needed after that.
                const Wait wait = _waits[productId];
                // Ends the waiting, not the purchase: the saved context stays, so a payment that
                // arrives later still brings the goods.
                CancelMetaPayment(productId, wait.Context, {});
                if (wait.At == Wait::Stage::BeforeDialog)
                    Screens::ShowNoConnection();
                else
                    PurchaseScreens::Tell(wait.At == Wait::Stage::Paid ? "purchase_on_its_way"
                                                                       : "purchase_unanswered");
            }).Unscaled();
}

void UserBank::OnPaid(const std::string& productId) {
    // True for the first report alone, so a repeated one doesn't bring the spinner back.
    const bool isNews = _paid.insert(productId).second;
    const auto begun = _startedHere.find(productId);
    // A payment may be reported after the game has stopped waiting for it. The spinner is then shown again in
    // the menu, or over a lost level.
    if (isNews && !IsAwaited(productId) && begun != _startedHere.end() &&
        (Game::IsInMenu() || IsOutOfMoves()))
        // Without this handler, a failed purchase could be reported as an unhandled error.
        Hold(productId, begun->second).Catch(this, [](const Failure&) {});
    // Looked up after Hold, which may just have made the entry.
    const auto wait = _waits.find(productId);
    if (wait == _waits.end()) return;
    wait->second.At = Wait::Stage::Paid;
    // Waits longer for moves that the lost level needs, so that the player doesn't give up the level before
    // the moves arrive.
    const auto* rescue = dynamic_cast<const MovesMetaPayment*>(wait->second.Context.Get());
    if (!rescue || rescue->MovesBought() < 1 || !IsOutOfMoves())
        return StopWaitingAfter(LongestCheck, productId);
    StopWaitingAfter(2 * LongestWait, productId); // a slow server may have to answer other requests first
    // Together with the limit above, this ends the wait after LongestWait if the game is offline
    // then, and after twice that time otherwise.
    DelayedCall::Tied(this, LongestWait, [this, productId, ended = wait->second.Ended] {
        if (ended.IsPending() && Game::Network->IsOffline()) StopWaitingAfter(0, productId);
    }).Unscaled();
    // Tells the player that the payment has arrived while the wait itself goes on.
    DelayedCall::Tied(this, LongestCheck, [ended = wait->second.Ended] {
        if (ended.IsPending()) PurchaseScreens::Tell("purchase_on_its_way");
    }).Unscaled();
}

// --- The end of a purchase ---

Promise<> UserBank::ExecSuccessCallback(std::string productId) {
    const Keep<MetaPayment> context = co_await GetMetaPayment(productId);
    if (context) {
        // If this throws, it has already cancelled the wait, and the last line of this method
        // isn't reached.
        co_await ConfirmMetaPayment(context);
    } else {
        // Without a context there is nothing to give. The wait is still resolved below, or the
        // input would stay locked until the time limit.
        LogError(
            PurchaseTransactionException(productId, PurchaseTransactionException::metaPaymentIsEmpty).what());
    }
    TakeWait(productId).ResolveOnce();
}

Promise<> UserBank::ConfirmMetaPayment(Keep<MetaPayment> context) {
    const Keep<UserBankItem> position = context->BankItem();
    // If the player no longer waits and is in the middle of a level, no window shows the goods.
    const PlayfieldView* board = Game::PlayField;
    // Must be worked out before OnConfirm and the awaits, since the wait or the level may be over
    // after them.
    const bool isAside =
        !IsAwaited(context->ProductId) && !Game::IsInMenu() && !(board && board->IsFinished());
    try {
        std::shared_ptr<void> noWindows = isAside ? PurchaseScreens::RefuseWindows() : nullptr;
        const Promise<> given = context->OnConfirm();
        // Windows are refused just while OnConfirm runs up to its first pause; the rest of the
        // game can open them again during the await.
        noWindows.reset();
        co_await given;
        if (isAside || context->IsUnseen) PurchaseScreens::Tell("purchase_arrived");
        // If the program ends during this event, a later start raises the event again, because the purchase's
        // context is still saved.
        if (position) OnBuySuccess.Raise(position);
    } catch (...) {
        const Failure failure = Failure::Current();
        // The exception skips the removal below, so the context stays saved and the goods can be
        // given at a later attempt.
        CancelMetaPayment(context->ProductId, context, failure);
        Screens::ShowError("game_logic_error", failure.Text());
        throw;
    }
    try {
        // Spans both operations, the end of the purchase and its count.
        const SavedTogether endAndCount;
        co_await RemoveMetaPayment(context->ProductId, false);
        if (position) co_await SaveBankItemData(*position);
    } catch (...) {
        // The goods have been given by now, so a failure here is logged and doesn't turn the
        // purchase into a failed one.
        LogException("The purchase " + context->ProductId + " wasn't recorded", Failure::Current());
    }
}

Promise<> UserBank::ExecErrorCallback(std::string productId, Failure e, bool isStillOpen) {
    Keep<MetaPayment> context;
    try {
        context = co_await GetMetaPayment(productId);
    } catch (...) {
        // Goes on with a null context, because the player's wait must end in any case.
        LogException("The context of " + productId + " can't be read", Failure::Current());
    }
    // While the transaction is open, or if only the connection failed, the payment may still go
    // through and will need the context.
    if (!isStillOpen && !e.Is<NoInternetException>()) RemoveMetaPayment(productId, true);
    CancelMetaPayment(productId, context, e);
}

void UserBank::CancelMetaPayment(const std::string& productId, MetaPayment* metaPayment, const Failure& why) {
    // The entry is taken out first and the promise rejected last, so code that continues on the
    // rejection can buy the product again at once.
    const Promise<> wait = TakeWait(productId);
    if (metaPayment) metaPayment->OnCancel();
    wait.RejectOnce(why);
}

// Returns a null promise if no one is waiting for the product. Taking the entry out leaves its
// promise to a single caller to settle.
Promise<> UserBank::TakeWait(const std::string& productId) {
    auto entry = _waits.extract(productId);
    return entry ? entry.mapped().Ended : nullptr;
}

Promise<> UserBank::SaveBankItemData(const UserBankItem& bankItem) {
    return SendAndApply(BankItemBuyOperation({WriteJson(bankItem)}, bankItem.WeighUsd)).WithoutValue();
}

// --- The contexts of purchases ---

Promise<> UserBank::AddMetaPayment(Keep<MetaPayment> metaPayment, bool keepsEarlier, bool wasRefused) {
    // An upload of the earlier context says nothing about the new one.
    _announced.erase(metaPayment->ProductId);
    // Keeps the object itself, so that GetMetaPayment can return it with whatever the saved form
    // can't hold.
    _startedHere[metaPayment->ProductId] = metaPayment;
    return SendAndApply(AddMetaPaymentOperation({.MetaPayment = metaPayment->ToJson(),
                                                 .KeepsEarlier = keepsEarlier,
                                                 .WasRefused = wasRefused}))
        .WithoutValue();
}

Promise<Keep<MetaPayment>> UserBank::GetMetaPayment(std::string productId) {
    const auto answer = co_await Game::ServiceProvider->RequestPromise(GetMetaPaymentOperation(productId));
    if (!answer->MetaPayment) co_return nullptr;
    const auto own = _startedHere.find(productId);
    // The object from this run is used if it was begun like the saved context. After a restart, or
    // if the saved one is another purchase's, a new object is made from the saved form.
    if (own == _startedHere.end() || own->second->AsBegun() != MetaPayment::AsBegun(answer->MetaPayment))
        co_return MetaPayment::FromJson(answer->MetaPayment);
    // Brings the object up to date with what was saved since, such as the payment.
    own->second->Read(answer->MetaPayment);
    co_return own->second;
}

// Makes sure that a credited transaction has a context from which its goods can be given, and
// records the two together.
Promise<> UserBank::KeepMetaPayment(std::string transaction, std::string productId, int position,
                                    std::vector<ItemCount> soldThere) {
    if (CreditedPurchases::IsCredited(transaction)) co_return; // the transaction won't be credited again
    co_await FollowUp(productId); // otherwise two payments could share one context
    Keep<MetaPayment> context = co_await GetMetaPayment(productId);
    const Json kept = CreditedPurchases::ContextOf(transaction);
    // The product's saved context may belong to a different transaction than the one being
    // credited.
    const bool isOfAnother = context && kept && context->AsBegun() != kept;
    if (const UserBankItem* item = GetById(position); item && (!context || isOfAnother)) {
        const Json refused =
            Game::ServiceProvider->Data()->Setting(DeleteMetaPaymentOperation::Refused)[productId];
        const Json begun = kept ? kept : refused;
        // Prefers what is known of this transaction, then the refused context of the product, and
        // last a plain purchase of the position with the items sold there.
        context = begun ? MetaPayment::FromJson(begun) : MetaPayment::OfPosition(item, std::move(soldThere));
        co_await AddMetaPayment(context, true, refused && !kept);
    }
    CreditedPurchases::Add(transaction, position, context);
}

Promise<bool> UserBank::IsOwed(std::string productId) {
    const Keep<MetaPayment> context = co_await GetMetaPayment(productId);
    co_return context && context->IsPaid;
}

// Gives the goods of an earlier paid purchase of the product, and does nothing if none is owed.
Promise<> UserBank::FollowUp(std::string productId) {
    if (co_await IsOwed(productId)) co_await ExecSuccessCallback(productId);
}

Promise<> UserBank::RemoveMetaPayment(const std::string& productId, bool wasRefused) {
    const DeleteMetaPaymentOperation operation(productId, wasRefused);
    // The next purchase must start afresh: a leftover in _paid would make a one-time product look
    // paid, and one in _announced would keep its context from being saved.
    _startedHere.erase(productId);
    _announced.erase(productId);
    _paid.erase(productId);
    return Game::ServiceProvider->RequestPromise(operation).WithoutValue();
}

// --- Packs that the player gets for an advert ---

Promise<UserBank::AdPurchase> UserBank::BuyAd(Keep<UserBankPackItem> pack) {
    LogMessage("Buy UserBankPackItem with Ad" + std::to_string(pack->Id));
    if (pack->AdvertId == 0 || !RewardedAdvert::IsOffered(pack->AdvertId)) {
        LogWarning(pack->AdvertId == 0 ? "Buy UserBankPackItem fail, adType: NONE"
                                       : "Buy UserBankPackItem fail, ad unavailable");
        throw Rejection();
    }
    // Captures the id by value, since giveLate may call this after BuyAd is over.
    const auto give = [id = pack->Id] { return SendAndApply(BuyBankItemPackWithAdOperation(id)); };
    // Does without BuyAd what follows an advert otherwise: asks for the pack and reports the
    // advert, without waiting for the answer.
    const auto giveLate = [give](const AdOptions& late) {
        give();
        RewardedAdvert::Report(late);
    };
    AdOptions options =
        co_await Game::AdvertisingController->ShowAdPoint(pack->AdvertId, {nullptr, giveLate});
    // Reached only if the advert's await didn't throw, so a failed advert brings no pack this way.
    const auto answer = co_await give();
    co_return AdPurchase{answer->GetDrop(), std::move(options)};
}
