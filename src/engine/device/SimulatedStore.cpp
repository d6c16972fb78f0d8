/*
 * Acts as an app store whose purchases survive a restart until the game confirms them. Configure
 * fills the product list, which Products hides until Start has succeeded. Buy runs a payment
 * through Simulation; TakeMoney stores the purchase, Purchased announces it, and Confirm removes
 * it from the storage. The stored map of open purchases decides what is still unconfirmed, and the
 * transaction and receipt in the product list are copies for the game.
 */
#include "engine/device/SimulatedStore.h"

#include "engine/data/Digest.h"
#include "engine/device/ServiceError.h"
#include "engine/device/Simulation.h"
#include "engine/device/StoreCustomer.h"
#include "engine/time/Clock.h"
#include "engine/time/DelayedCall.h"

#include <algorithm>

namespace {
// The name under which the unconfirmed purchases are stored.
constexpr const char* OpenPurchases = "simulated_store_open";

// Builds a receipt in nested layers: the payload is itself printed JSON, and so is the purchase in
// it, so a reader has to parse three times. The signature is made from the same text that stands
// under "json".
std::string Receipt(const Json& purchase) {
    Json payload;
    payload.Set("json", purchase.Print());
    payload.Set("signature", SimulatedStore::Signature(purchase.Print()));
    Json receipt;
    receipt.Set("Store", SimulatedStore::Name);
    receipt.Set("TransactionID", purchase["orderId"].Text());
    receipt.Set("Payload", payload.Print());
    return receipt.Print();
}

/// The record of a purchase. Former versions of the game saved only the transaction.
Json PurchaseOf(const std::string& productId, const Json& saved) {
    return saved.IsMap() ? saved : Json(Json::Map{{"orderId", saved}, {"productId", productId}});
}

StoreProduct MakeUp(const Store::Wanted& wanted) {
    // Tier 5 costs $4.99, while tiers 1 and 0 both cost $0.99.
    const int dollars = std::max(wanted.tier - 1, 0);
    return {wanted.id,
            wanted.subscription,
            true,
            "$" + std::to_string(dollars) + ".99",
            dollars + 0.99,
            "USD",
            wanted.title.empty() ? wanted.id : wanted.title};
}

void SetPurchase(StoreProduct& product, const Json& purchase) {
    product.transactionId = purchase["orderId"].Text();
    product.receipt = Receipt(purchase);
}

Json Open() {
    return StoreCustomer::Recall(OpenPurchases);
}
} // namespace

std::string SimulatedStore::Signature(const std::string& purchase) {
    // Depends only on the length of the text: a purchase of 120 bytes gives "simulated:120".
    return "simulated:" + std::to_string(purchase.size());
}

std::string SimulatedStore::OpenTransaction(const std::string& id) {
    // Reads the storage at each call, so it needs no store object and sees a purchase as soon as
    // it is saved.
    return PurchaseOf(id, Open()[id])["orderId"].Text();
}

void SimulatedStore::Describe(StoreProduct product) {
    // The list gets its copy first, because the next line moves the product away. The entry in
    // _described serves products that are configured later.
    if (StoreProduct* const known = Find(product.id)) *known = product;
    _described[product.id] = std::move(product);
}

void SimulatedStore::Configure(std::vector<Wanted> products) {
    const Json open = Open();
    for (const Wanted& wanted : products) {
        if (StoreProduct* const known = Find(wanted.id)) {
            // A product that is already listed keeps its price and purchase. Only its title can
            // change, and not if Describe has set it.
            if (!wanted.title.empty() && !_described.contains(wanted.id)) known->title = wanted.title;
            continue;
        }
        const auto described = _described.find(wanted.id);
        StoreProduct product = described != _described.end() ? described->second : MakeUp(wanted);
        // Attaches a purchase left over from an earlier run, so that Start can announce it.
        if (open.Has(wanted.id)) SetPurchase(product, PurchaseOf(wanted.id, open[wanted.id]));
        _products.push_back(std::move(product));
    }
}

Promise<> SimulatedStore::Start() {
    co_await Simulation::Ask("store start");
    _started = true;
    // Announces unconfirmed purchases again, so that goods which were paid for but not handed out
    // still reach the player. The call holds a copy of the id, because the list may grow before it
    // runs.
    for (const StoreProduct& product : _products)
        if (IsOpen(product.id)) DelayedCall::Tied(this, 0, [this, id = product.id] { Tell(id); }).Unscaled();
}

Promise<> SimulatedStore::FetchMore(std::vector<Wanted> products) {
    co_await Simulation::Ask("store start");
    // Reached only if the request succeeds, so a refused fetch adds nothing.
    Configure(std::move(products));
}

std::vector<StoreProduct> SimulatedStore::Products() const {
    return _started ? _products : std::vector<StoreProduct>{};
}

// The pointer is valid only until Configure adds a product, since the vector may then move its
// elements.
StoreProduct* SimulatedStore::Find(const std::string& id) {
    const auto found = std::ranges::find_if(_products, [&](const auto& product) { return product.id == id; });
    return found == _products.end() ? nullptr : &*found;
}

void SimulatedStore::Buy(const std::string& id) {
    // The payload is copied now, so a change while the dialog is open affects only later
    // purchases.
    Charge(id, developerPayload);
}

Promise<> SimulatedStore::Charge(std::string id, std::string payload) {
    // Looks the product up again at each call, because the store's list may have changed meanwhile.
    const auto product = [this, id] {
        const StoreProduct* const known = Find(id);
        return known ? *known : StoreProduct{id};
    };
    std::string refusal;
    // The id enters _inDialog only if the earlier tests pass. A refused second attempt therefore
    // never removes the mark of the dialog that is still open.
    if (!_started || !product().available)
        refusal = "ProductUnavailable";
    else if (IsOpen(id) || !_inDialog.insert(id).second)
        refusal = ExistingPurchase;
    if (!refusal.empty()) {
        co_await DelayedCall::UnscaledWait(0, this);
        co_return Failed.Raise(product(), refusal);
    }
    // TakeMoney is passed along and not called afterwards, because the payment can arrive after
    // the dialog has reported a failure. The closure holds on to the store for that late call.
    try {
        co_await Simulation::Ask("buy", {product().title, product().priceText}, 0,
                                 [store = Keep(this), id, payload] { store->TakeMoney(id, payload); });
    } catch (const ServiceError& error) {
        refusal = error.what();
    }
    // Done before the events, so that a listener to Failed can start a new attempt at once.
    _inDialog.erase(id);
    if (refusal.empty())
        Tell(id);
    else
        Failed.Raise(product(), refusal);
}

void SimulatedStore::TakeMoney(const std::string& id, const std::string& payload) {
    if (IsOpen(id)) return; // the player has already paid for the product in another dialog
    // The transaction has a secret in it, so that nobody can guess it and claim the goods before the buyer
    // does.
    const Json purchase =
        Json::Map{{"orderId", "simulated-" + std::to_string(Clock::Utc()) + "-" + NewSecret()},
                  {"productId", id},
                  {"time", Clock::Utc()},
                  {"payload", payload}};
    // The product must be in the list here. That holds because no method takes products out of it.
    SetPurchase(*Find(id), purchase);
    // One map holds the open purchases of all products, so it is read, extended and written back
    // as a whole.
    Json open = Open();
    open.Set(id, purchase);
    StoreCustomer::Remember(OpenPurchases, open);
}

void SimulatedStore::Tell(const std::string& id) {
    // A copy, because a listener may confirm the purchase or add products.
    const StoreProduct product = *Find(id);
    Purchased.Raise(product);
}

void SimulatedStore::Confirm(const std::string& id) {
    // The storage comes first: from then on IsOpen is false and the product can be bought again,
    // even if this store doesn't list it.
    Json open = Open();
    open.MakeMap().Remove(id);
    StoreCustomer::Remember(OpenPurchases, open);
    StoreProduct* const product = Find(id);
    if (!product || product->subscription) return; // a subscription keeps its receipt
    product->receipt.clear();
    product->transactionId.clear();
}
