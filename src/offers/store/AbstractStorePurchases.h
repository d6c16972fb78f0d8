#pragma once

#include "engine/time/DelayedCall.h"
#include "offers/store/PurchaseHandler.h"
#include "offers/store/StoreProducts.h"

#include <memory>
#include <set>

class UserBankItem;
enum class GameMode;

/// The game's side of a platform's store: its start, its products, and the unfinished purchases that it has
/// reported. A purchase stays open with the store until the player has all that it was for. One object lives
/// for the whole run; its derived class says how the platform's store proves a purchase.
class AbstractStorePurchases : public Counted {
public:
    /// Null before the platform is made.
    static AbstractStorePurchases* Current();

    const Keep<PurchaseHandler> Handler = Make<PurchaseHandler>();

    // --- Getting ready ---

    /// Tries every second until the store answers; never rejected.
    Promise<> StartInitialize();
    /// Asks for the products of the bank that the store hasn't named yet.
    Promise<> RefreshProducts();
    bool IsInited() const { return _initPromise.IsResolved(); }
    bool IsInitedAndRefreshed() const { return IsInited() && (!_refresh || _refresh.IsResolved()); }
    Promise<> OnInitedAndRefreshed();
    /// The same, but rejected after some seconds, of which the player is told.
    Promise<> WhenReady() { return WaitUntilReady(Promise<>::Pending()); }
    /// For windows with prices, before they open. Rejected when the player taps the spinner, or after some
    /// seconds, of which the player is told.
    Promise<> ShowLoaderAndWaitForInitAndRefresh();
    /// Takes up the purchases that earlier runs have left open.
    Promise<> OnGameLoad();

    /// Null when the store doesn't offer it.
    virtual std::unique_ptr<IStoreProduct> GetProduct(const std::string& productId) const = 0;

    // --- Purchases ---

    /// For UserBank::Buy. Resolved when the store has been asked; rejected when it doesn't get ready.
    Promise<> MakePurchase(const UserBankItem& bankItem);
    /// It was paid for, and isn't finished.
    bool IsOpen(const std::string& productId) const;
    /// All that are open, but for those that the server has refused to this player.
    std::vector<std::string> MayBeOwed() const;
    /// True if the store was asked to sell the product since the program's start, and hasn't answered yet.
    bool IsInDialog(const std::string& productId) const { return _inDialog.contains(productId); }
    /// It is being checked or given.
    bool IsInProcess(const std::string& productId) const { return _inProcess.contains(productId); }
    /// For who wants to buy the product again: an earlier purchase whose goods this game has doesn't stand in
    /// the way, even if the server doesn't take them.
    Promise<> CloseGiven(std::string productId);
    /// The products that were reported and aren't finished, each once.
    const std::vector<std::string>& NotProcessed() const { return _notProcessed; }
    /// Queues all that the store holds open, and works through the queue.
    void CheckNotProcessed();
    void Processing();
    /// Those of them that the player owns.
    Promise<std::vector<std::string>> RestorePayments(std::vector<std::string> productIds);

protected:
    using Verdict = PurchaseHandler::Verdict;

    explicit AbstractStorePurchases(std::string tag)
        : TAG(std::move(tag)) {}

    const std::string TAG;
    void Log(const std::string& text) const;
    /// None before the store has started.
    std::optional<StoreProduct> Find(const std::string& productId) const;
    Store& TheStore() const { return *_store; }

    virtual bool Sells(const Store::Wanted& product) const { return true; }
    /// Hands the receipt to the Handler. No promise where it can't be read: the purchase stays open.
    virtual Promise<Verdict> Validate(const StoreProduct& product, bool isQuiet) = 0;

private:
    static constexpr float RetryPause = 1; ///< seconds until something that has failed is tried again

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
    /// What the server has neither granted nor refused, until it does.
    void AskAgainAfter(float pause);
    Promise<> AskAgain(float pause);
    void OnConnection(GameMode mode);
    /// Gives the verdict if the player has the goods by then.
    Promise<std::optional<Verdict>> Check(std::string productId, bool isRepeat);
    Promise<bool> Deliver(std::string productId, Verdict verdict);
    Promise<> CloseWhenTold(std::string productId, std::string purchase, Verdict verdict);
    /// The product with its transaction, which is another when it is bought again.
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
    std::set<std::string> _refused; ///< when they were asked for last
    DelayedCall _askingAgain;
    double _offlineSince = 0;        ///< by Clock::UnscaledTime, or when it last was
    std::set<std::string> _inDialog; ///< in which the player may yet pay
    std::set<std::string> _inProcess;
    std::set<std::string> _beingTold; ///< to the server, which should save their goods; see OpenPurchase
    bool _hasNews = false;            ///< something was queued that no run has looked at
};
