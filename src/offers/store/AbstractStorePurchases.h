#pragma once

#include "engine/time/DelayedCall.h"
#include "offers/store/PurchaseHandler.h"
#include "offers/store/StoreProducts.h"

#include <memory>
#include <set>

class UserBankItem;
enum class GameMode;

/// Connects the game with the platform's app store: starts the store, asks for its products, and finishes the
/// purchases that it reports. A purchase stays open in the store at least until the player has everything
/// that was paid for. The derived classes know the receipts of their stores.
class AbstractStorePurchases : public Counted {
public:
    /// The only object of this class; null before Game::Mobile exists.
    static AbstractStorePurchases* Current();

    const Keep<PurchaseHandler> Handler = Make<PurchaseHandler>();

    // --- Getting ready ---

    /// Connects to the app store. Tries again every second until the store answers; never rejected.
    Promise<> StartInitialize();
    /// Asks the app store to describe those products that it hasn't described yet.
    Promise<> RefreshProducts();
    bool IsInited() const { return _initPromise.IsResolved(); }
    bool IsInitedAndRefreshed() const { return IsInited() && (!_refresh || _refresh.IsResolved()); }
    Promise<> OnInitedAndRefreshed();
    /// Resolved when the store is connected and has described its products. Rejected if it fails to describe
    /// them, or after some seconds without an answer.
    Promise<> WhenReady() { return WaitUntilReady(Promise<>::Pending()); }
    /// Like WhenReady, but shows the spinner, and is rejected if the player taps meanwhile. Resolved at once
    /// on a web page that takes payments.
    Promise<> ShowLoaderAndWaitForInitAndRefresh();
    /// Goes on with the purchases that were still open when the program ended or the game was loaded anew.
    Promise<> OnGameLoad();

    /// The price and other data of this product; can be null.
    virtual std::unique_ptr<IStoreProduct> GetProduct(const std::string& productId) const = 0;

    // --- Purchases ---

    /// Opens the store's payment dialog, and doesn't wait for the player's answer. Rejected if WhenReady is
    /// rejected.
    Promise<> MakePurchase(const UserBankItem& bankItem);
    /// True if the connected store has a purchase of this product that was paid for and isn't confirmed yet.
    /// Always false for a subscription.
    bool IsOpen(const std::string& productId) const;
    /// The products with an open purchase, without those that the server has refused to this player.
    std::vector<std::string> MayBeOwed() const;
    /// True if the store has opened a payment dialog for this product, and hasn't answered yet.
    bool IsInDialog(const std::string& productId) const { return _inDialog.contains(productId); }
    /// True while the server checks a purchase of this product, or the player is given its goods.
    bool IsInProcess(const std::string& productId) const { return _inProcess.contains(productId); }
    /// Confirms an earlier purchase of the product to the store if its goods are safe in the saved game. The
    /// player can then buy the product again. First waits while the goods are being sent to the server, for
    /// five seconds at most.
    Promise<> CloseGiven(std::string productId);
    /// The products whose purchases the store has reported, and which aren't finished.
    const std::vector<std::string>& NotProcessed() const { return _notProcessed; }
    /// Queues all products for which the store has a receipt, and processes the queue.
    void CheckNotProcessed();
    void Processing();
    /// Begins to process all open purchases. Returns those of `productIds` for which the store has a receipt.
    Promise<std::vector<std::string>> RestorePayments(std::vector<std::string> productIds);

protected:
    using Verdict = PurchaseHandler::Verdict;

    explicit AbstractStorePurchases(std::string tag)
        : TAG(std::move(tag)) {}

    const std::string TAG;
    void Log(const std::string& text) const;
    /// The store's data of this product. Nothing if the store isn't connected yet, or doesn't know the
    /// product.
    std::optional<StoreProduct> Find(const std::string& productId) const;
    Store& TheStore() const { return *_store; }

    virtual bool Sells(const Store::Wanted& product) const { return true; }
    /// Gives the receipt to the Handler, which has the server check it. Returns a null promise if the receipt
    /// can't be read: then the purchase stays open.
    virtual Promise<Verdict> Validate(const StoreProduct& product, bool isQuiet) = 0;

private:
    static constexpr float RetryPause = 1; ///< a short pause before the next attempt, in seconds

    Promise<> Initialise();
    Promise<> Refresh();
    std::vector<Store::Wanted> KnownProducts() const;
    std::vector<Store::Wanted> MissingProducts() const;
    Promise<> WaitUntilReady(Promise<> wait);
    Promise<> Purchase(std::string productId, int bankId);
    std::vector<std::string> OwnedProducts() const;

    void ProcessPurchase(const StoreProduct& product);
    void OnPurchaseFailed(const StoreProduct& product, const std::string& reason);
    void LookForReceiptOf(const std::string& productId);
    void Queue(const std::string& productId);
    void PutOff();
    Promise<> ProcessingOne(std::string productId, bool isRepeat = false);
    /// Goes on with unfinished purchases after `pause` seconds.
    void AskAgainAfter(float pause);
    Promise<> AskAgain(float pause);
    void OnConnection(GameMode mode);
    /// Checks the purchase, and gives the goods. Returns the verdict if the goods are given and saved, and
    /// nothing otherwise.
    Promise<std::optional<Verdict>> Check(std::string productId, bool isRepeat);
    Promise<bool> Deliver(std::string productId, Verdict verdict);
    Promise<> CloseWhenTold(std::string productId, std::string purchase, Verdict verdict);
    /// The ids of the product and of the transaction by which it was bought, in one text.
    std::string OpenPurchase(const std::string& productId) const;
    Promise<bool> IsGiven(std::string productId);
    static Promise<bool> HasServerTheGoods();
    void Close(const std::string& productId);
    Promise<> ExecSuccessCallback(std::string productId);
    Promise<> ExecErrorCallback(std::string productId, Failure e, bool isStillOpen);

    Keep<Store> _store;
    const Promise<> _initPromise = Promise<>::Pending();
    Promise<> _refresh;
    std::vector<std::string> _notProcessed;
    std::vector<std::string> _unanswered;
    std::set<std::string> _refused; ///< products whose purchase the server has refused when it was asked last
    DelayedCall _askingAgain;
    double _offlineSince = 0;        ///< when the connection was lost last, by Clock::UnscaledTime
    std::set<std::string> _inDialog; ///< products whose payment dialog the store hasn't answered yet
    std::set<std::string> _inProcess;
    /// Purchases (see OpenPurchase) for which `CloseWhenTold` is uploading the saved game.
    std::set<std::string> _beingTold;
    bool _hasNews = false; ///< true if `Processing` must still be called for the queue of purchases
};
