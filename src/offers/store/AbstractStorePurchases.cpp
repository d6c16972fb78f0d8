#include "offers/store/AbstractStorePurchases.h"

#include "config/Settings.h"
#include "core/Game.h"
#include "core/Screens.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/ServiceError.h"
#include "foundation/Joined.h"
#include "net/GameNetwork.h"
#include "net/ServerLogs.h"
#include "offers/bank/UserBank.h"
#include "offers/payments/PurchaseScreens.h"
#include "offers/store/CreditedPurchases.h"
#include "platform/PlatformMobile.h"
#include "profile/UserData.h"

namespace {
/// Seconds from a failed purchase until the game looks for its receipt.
constexpr float PauseAfterFailure = 10;

std::vector<Store::Wanted> ProductsOfTheBank() {
    std::vector<Store::Wanted> products;
    for (const BankItem& item : UserBank::BankItems) {
        const UserBankItem* position =
            Game::User && Game::User->Bank ? Game::User->Bank->GetByProductId(item.Id()) : nullptr;
        products.push_back({item.Id(), item.IsSubscription, item.Tier, position ? position->Name() : ""});
    }
    return products;
}
} // namespace

AbstractStorePurchases* AbstractStorePurchases::Current() {
    return Game::Mobile ? Game::Mobile->Purchases.Get() : nullptr;
}

void AbstractStorePurchases::Log(const std::string& text) const {
    LogMessage(TAG + text);
}

// --- Getting ready ---

Promise<> AbstractStorePurchases::StartInitialize() {
    if (_store) return _initPromise;
    _store = OutsideServices::All().store;
    _store->Purchased.Add(this, [this](const StoreProduct& product) { ProcessPurchase(product); });
    _store->Failed.Add(this, [this](const StoreProduct& product, const std::string& reason) {
        OnPurchaseFailed(product, reason);
    });
    if (Game::Network)
        Game::Network->Mode.SubscribeChanges(this, [this](GameMode mode) { OnConnection(mode); });
    Initialise();
    return _initPromise;
}

Promise<> AbstractStorePurchases::Initialise() {
    for (;; co_await DelayedCall::UnscaledWait(RetryPause, this)) {
        Log("Start initialize");
        std::vector<Store::Wanted> products = MissingProducts();
        const auto subscriptions =
            std::ranges::stable_partition(products, std::logical_not(), &Store::Wanted::subscription);
        Log("Added consumables: " +
            Joined(std::ranges::subrange(products.begin(), subscriptions.begin()), &Store::Wanted::id));
        Log("Added subscriptions: " + Joined(subscriptions, &Store::Wanted::id));
        _store->Configure(products);
        try {
            co_await _store->Start();
            break;
        } catch (const ServiceAbsent& absence) {
            Log(std::string("IAP init Failed: ") + absence.what()); // no error: the device has no store
        } catch (...) {
            LogWarning(TAG + "IAP init Failed: " + Failure::Current().Text());
        }
    }
    Log("IAP Initialized");
    _initPromise.Resolve();
}

Promise<> AbstractStorePurchases::RefreshProducts() {
    if (_refresh.IsPending())
        Log("RefreshProducts is already runed");
    else
        _refresh = Refresh();
    return _refresh;
}

Promise<> AbstractStorePurchases::Refresh() {
    co_await StartInitialize();
    _store->Configure(KnownProducts()); // updates the products' titles after a change of the language
    std::vector<Store::Wanted> missing = MissingProducts();
    if (missing.empty()) Log("No need to refresh. Why it's invoked?");
    while (!missing.empty()) {
        Log("Try to Fetch additional products");
        Log(Joined(missing, &Store::Wanted::id));
        try {
            co_await _store->FetchMore(missing);
        } catch (...) {
            LogError(TAG + "FetchAdditionalProducts fail " + Failure::Current().Text());
            throw Rejection();
        }
        Log("FetchAdditionalProducts complete");
        const std::size_t asked = std::exchange(missing, MissingProducts()).size();
        if (missing.size() >= asked) { // gives up, so that one wrong product id doesn't stop all sales
            LogWarning(TAG + "The store doesn't offer " + Joined(missing, &Store::Wanted::id));
            break;
        }
        if (!missing.empty()) co_await DelayedCall::UnscaledWait(RetryPause, this);
    }
}

std::vector<Store::Wanted> AbstractStorePurchases::KnownProducts() const {
    std::vector<Store::Wanted> products = ProductsOfTheBank();
    std::erase_if(products, [this](const Store::Wanted& wanted) { return !Find(wanted.id); });
    return products;
}

std::vector<Store::Wanted> AbstractStorePurchases::MissingProducts() const {
    std::vector<Store::Wanted> products = ProductsOfTheBank();
    std::erase_if(products, [&](const Store::Wanted& wanted) {
        const auto known = Find(wanted.id);
        return !Sells(wanted) || (known && known->available);
    });
    return products;
}

std::optional<StoreProduct> AbstractStorePurchases::Find(const std::string& productId) const {
    return IsInited() ? _store->Product(productId) : std::nullopt;
}

Promise<> AbstractStorePurchases::OnInitedAndRefreshed() {
    co_await _initPromise;
    if (_refresh.IsRejected()) OnGameLoad(); // tries again: one failed request must not stop all sales
    if (_refresh) co_await Promise<>(_refresh);
}

Promise<> AbstractStorePurchases::WaitUntilReady(Promise<> wait) {
    OnInitedAndRefreshed().Then(
        this, [wait] { wait.ResolveOnce(); }, [wait](const Failure& why) { wait.RejectOnce(why); });
    if (!wait.IsPending()) return wait;
    DelayedCall::Tied(this, Game::Settings->BankLoadWaitTime, [this, wait] {
        if (!wait.IsPending()) return;
        Log("OnInitedAndRefreshed rejected after wait");
        wait.Reject();
        Screens::ShowNoConnection();
    }).Unscaled();
    return wait;
}

Promise<> AbstractStorePurchases::ShowLoaderAndWaitForInitAndRefresh() {
    // A social network's page sells without a store.
    if (Game::Mobile->SocialPurchase) return Promise<>::Resolved();
    const Promise<> wait = WaitUntilReady(Promise<>::Pending());
    if (!wait.IsPending()) return wait;
    PurchaseScreens::ShowLoader({this, [wait] { wait.RejectOnce(); }});
    wait.Finally(this, [this, wait] {
        Log(wait.IsResolved() ? "OnInitedAndRefreshed resolved" : "OnInitedAndRefreshed rejected");
        Screens::HideSpinner();
    });
    return wait;
}

Promise<> AbstractStorePurchases::OnGameLoad() {
    CreditedPurchases::GiveWhatIsMissing(); // first, because it needs no store, and some devices have none
    co_await RefreshProducts();
    CheckNotProcessed();
}

// --- Starting a purchase ---

Promise<> AbstractStorePurchases::MakePurchase(const UserBankItem& bankItem) {
    return Purchase(bankItem.ProductId(), bankItem.Id);
}

Promise<> AbstractStorePurchases::Purchase(std::string productId, int bankId) {
    co_await WhenReady();
    if (GetProduct(productId)) {
        Handler->SaveOriginalBankId(productId, bankId);
        Handler->lastGAPosition = productId;
    }
    Log("MakePurchase " + productId);
    _store->developerPayload = Json(Json::Map{{"uid", Game::User->Uid()}}).Print(); // the buyer's account
    _inDialog.insert(productId);
    _store->Buy(productId);
}

// --- What the store reports ---

void AbstractStorePurchases::ProcessPurchase(const StoreProduct& product) {
    Log("ProcessPurchase " + product.id);
    _inDialog.erase(product.id);
    if (Game::User && Game::User->Bank) Game::User->Bank->OnPaid(product.id);
    Queue(product.id);
    Processing();
}

void AbstractStorePurchases::OnPurchaseFailed(const StoreProduct& product, const std::string& reason) {
    // An open purchase isn't confirmed here, because the player may still lack its goods.
    const bool isStillOpen = IsOpen(product.id);
    if (isStillOpen || reason != Store::ExistingPurchase) _inDialog.erase(product.id);
    if (!isStillOpen && !product.transactionId.empty()) _store->Confirm(product.id);
    Handler->RemovePayments(product.id);
    ServerLogs::PaymentErrorFromAne(reason, product.id);
    Log("OnPurchaseFailed " + product.id);
    // The player could still pay for an earlier purchase of this product. That purchase needs the saved
    // MetaPayment.
    const bool mayBeCharged = Handler->GetOriginalBankIdByProductIdReverse(product.id) != 0;
    // The product is still in `_inDialog` if an earlier payment has no answer yet, such as a parent's.
    if (IsInDialog(product.id) && Game::User && Game::User->Bank && Game::User->Bank->IsAwaited(product.id))
        PurchaseScreens::Tell("purchase_unanswered");
    ExecErrorCallback(product.id, ExpectedError(reason), isStillOpen || mayBeCharged);
    LookForReceiptOf(product.id);
}

/// Looks for the receipt of a failed purchase after some seconds, because the store may have charged for it
/// all the same.
void AbstractStorePurchases::LookForReceiptOf(const std::string& productId) {
    DelayedCall::Tied(this, PauseAfterFailure, [this, productId] {
        // While the player buys the product again, the first purchase must stay open. If it were confirmed
        // now, the player would be charged twice.
        if (_inDialog.contains(productId) || !IsOpen(productId)) return;
        Queue(productId);
        if (_hasNews) Processing();
    }).Unscaled();
}
