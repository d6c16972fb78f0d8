// The part of AbstractStorePurchases that finishes the purchases for which the player has paid.

#include "core/Game.h"
#include "engine/time/Clock.h"
#include "engine/time/Streams.h"
#include "foundation/Format.h"
#include "foundation/Joined.h"
#include "net/GameNetwork.h"
#include "net/QueryErrors.h"
#include "net/operations/PaymentOperations.h"
#include "offers/bank/UserBank.h"
#include "offers/payments/PurchaseScreens.h"
#include "offers/store/AbstractStorePurchases.h"
#include "offers/store/CreditedPurchases.h"
#include "profile/UserData.h"
#include "service/MobileServiceProvider.h"
#include "service/ProfileUploader.h"
#include "service/SaveChoice.h"
#include "service/local/LocalServiceProvider.h"

namespace {
/// Seconds before the server is asked again about a purchase.
constexpr float FirstPause = 5, LongestPause = 300;
/// Seconds that CloseGiven waits at most while the server is told of an earlier purchase.
constexpr float LongestTelling = 5;

Keep<UserBank> Bank() {
    if (!Game::User || !Game::User->Bank) throw Rejection();
    return Game::User->Bank.Get();
}

/// Keeps a name in a set as long as this object exists. So the name is also removed when a reload drops the
/// coroutine that holds the object.
class Listed {
public:
    Listed(std::set<std::string>& names, std::string name)
        : _names(names)
        , _name(std::move(name)) {
        _names.insert(_name);
    }
    ~Listed() { _names.erase(_name); }

private:
    std::set<std::string>& _names;
    const std::string _name;
};
} // namespace

bool AbstractStorePurchases::IsOpen(const std::string& productId) const {
    const auto product = Find(productId);
    return product && !product->receipt.empty() && !product->subscription;
}

std::vector<std::string> AbstractStorePurchases::MayBeOwed() const {
    std::vector<std::string> ids = OwnedProducts();
    std::erase_if(ids, [this](const std::string& id) { return !IsOpen(id) || _refused.contains(id); });
    return ids;
}

Promise<> AbstractStorePurchases::CloseGiven(std::string productId) {
    const double latest = Clock::UnscaledTime() + LongestTelling;
    const auto isBeingTold = [&] {
        return (IsInProcess(productId) || _beingTold.contains(OpenPurchase(productId))) &&
               Clock::UnscaledTime() < latest;
    };
    while (IsOpen(productId) && SaveChoice::IsSettled() && co_await IsGiven(productId)) {
        if (!isBeingTold()) co_return Close(productId);
        while (isBeingTold()) co_await Streams::NextFrame();
    }
}

std::vector<std::string> AbstractStorePurchases::OwnedProducts() const {
    std::vector<std::string> ids;
    if (IsInited())
        for (const StoreProduct& product : _store->Products())
            if (!product.receipt.empty()) ids.push_back(product.id);
    return ids;
}

void AbstractStorePurchases::CheckNotProcessed() {
    Log("CheckNotProcessed");
    const std::vector<std::string> owned = OwnedProducts();
    if (!owned.empty()) Log("allHasReceipt " + Joined(owned));
    for (const std::string& productId : owned) Queue(productId);
    _hasNews |= !owned.empty(); // purchases that a reload has interrupted must be processed again
    Processing();
}

Promise<std::vector<std::string>>
AbstractStorePurchases::RestorePayments(std::vector<std::string> productIds) {
    Log("RestorePayments : Start");
    co_await RefreshProducts();
    std::vector<std::string> paid = OwnedProducts();
    CheckNotProcessed();
    std::erase_if(paid, [&](const std::string& id) { return !std::ranges::count(productIds, id); });
    Log("RestorePayments : PaidProducts " + Joined(paid));
    co_return paid;
}

// --- The queue ---

void AbstractStorePurchases::Queue(const std::string& productId) {
    if (std::ranges::count(_notProcessed, productId)) return;
    _notProcessed.push_back(productId);
    _hasNews = true;
}

void AbstractStorePurchases::Processing() {
    // While the game loads, no window can show the goods. OnGameLoad processes the queue afterwards.
    if (!_inProcess.empty() || _notProcessed.empty() || !Game::IsLoaded) return;
    if (!SaveChoice::IsSettled()) return PutOff();
    _hasNews = false;
    Log("Processing: " + Joined(_notProcessed));
    for (const std::string& productId : std::vector(_notProcessed))
        ProcessingOne(productId).Finally(this, [this] {
            if (_hasNews) Processing();
        });
}

/// Processes the queue later, because another saved game may still replace this one.
void AbstractStorePurchases::PutOff() {
    _hasNews = true;
    for (const std::string& productId : std::vector(_notProcessed)) {
        if (!Bank()->IsAwaited(productId)) continue;
        ExecErrorCallback(productId, {}, true);
        PurchaseScreens::Tell("purchase_on_its_way");
    }
    // Sends the journal, because SaveChoice may be waiting for the server's answer to it.
    Game::ServiceProvider->ForceLog();
    AskAgainAfter(RetryPause);
}

Promise<> AbstractStorePurchases::ProcessingOne(std::string productId, bool isRepeat) {
    const std::string purchase = OpenPurchase(productId);
    if (_beingTold.contains(purchase)) co_return;
    const std::optional<Verdict> given = co_await Check(productId, isRepeat);
    if (_hasNews) Processing(); // the next purchase needn't wait for the upload of the saved game
    if (given) co_await CloseWhenTold(productId, purchase, *given);
}

Promise<std::optional<PurchaseHandler::Verdict>> AbstractStorePurchases::Check(std::string productId,
                                                                               bool isRepeat) {
    std::erase(_unanswered, productId);
    _refused.erase(productId);
    const auto product = Find(productId);
    if (!product) {
        LogError("Product with id=" + productId + " not found");
        co_return std::nullopt;
    }
    if (product->receipt.empty()) { // the store has reported a finished purchase again
        std::erase(_notProcessed, productId);
        co_return std::nullopt;
    }

    const Listed inProcess(_inProcess, productId);
    const bool isFollowed = Bank()->IsFollowed(productId), wasAwaited = Bank()->IsAwaited(productId);
    std::optional<Verdict> verdict;
    Failure failure;
    try {
        const bool isNoted = Handler->GetOriginalBankIdByProductIdReverse(productId) != 0;
        if (!isNoted && CreditedPurchases::IsCredited(product->transactionId))
            verdict = Verdict::AlreadyProvided; // the server needn't check a credited purchase again
        else if (Promise<Verdict> checked = Validate(*product, !isFollowed))
            verdict = co_await std::move(checked);
    } catch (...) {
        failure = Failure::Current();
    }
    if (verdict) co_return co_await Deliver(productId, *verdict) ? verdict : std::nullopt;
    Log("Server error " + productId);
    const bool isRefused = IsRefusal(failure);
    const bool isUnanswered = !isRefused && !IsForOtherGame(failure);
    if (isRefused) _refused.insert(productId);
    if (isUnanswered) {
        _unanswered.push_back(productId);
        if (!isRepeat) AskAgainAfter(FirstPause);
    }
    if (isRepeat) co_return std::nullopt;
    // If the player's wait has timed out during the check, a message has appeared already.
    const bool wasTold = wasAwaited && !Bank()->IsAwaited(productId);
    co_await ExecErrorCallback(productId, failure, true);
    const bool isOfAnother = failure.Text() == CheckPaymentOperation::OfAnother;
    if (isRefused && isFollowed)
        PurchaseScreens::Tell(isOfAnother ? "purchase_of_another" : "purchase_refused");
    if (isUnanswered && !wasTold && (isFollowed || !failure.Is<NoInternetException>()))
        PurchaseScreens::Tell("purchase_on_its_way");
    co_return std::nullopt;
}

void AbstractStorePurchases::AskAgainAfter(float pause) {
    _askingAgain.Kill();
    _askingAgain = DelayedCall::Tied(this, pause, [this, pause] { AskAgain(pause); }).Unscaled();
}

/// Asks the server about open purchases soon after the connection has come back. Short interruptions don't
/// count, because a check that gets no answer takes the game offline for a moment, too.
void AbstractStorePurchases::OnConnection(GameMode mode) {
    const double now = Clock::UnscaledTime();
    if (mode == GameMode::Offline)
        _offlineSince = now;
    else if (now - _offlineSince > FirstPause && _askingAgain.Active())
        AskAgainAfter(RetryPause);
}

Promise<> AbstractStorePurchases::AskAgain(float pause) {
    if (!Game::IsLoaded || !SaveChoice::IsSettled()) co_return AskAgainAfter(pause);
    if (_inProcess.empty())
        for (const std::string& productId : std::vector(_unanswered))
            if (std::ranges::count(_unanswered, productId)) // the purchase may have been confirmed meanwhile
                co_await ProcessingOne(productId, true).EitherWay();
    if (_hasNews) Processing();
    if (!_unanswered.empty()) AskAgainAfter(std::min(2 * pause, LongestPause));
}

Promise<bool> AbstractStorePurchases::Deliver(std::string productId, Verdict verdict) {
    const bool isNew = verdict == Verdict::Credited;
    Log((isNew ? "Server purchase success; productId = " : "Server already provided; productId = ") +
        productId);
    try {
        // If the product's saved context (see MetaPayment) isn't marked as paid, it belongs to another
        // purchase, for which the player may still pay.
        const bool isOwed = isNew || co_await Bank()->IsOwed(productId);
        co_await (isOwed ? ExecSuccessCallback(productId) : ExecErrorCallback(productId, {}, true));
    } catch (...) {
        LogError(Format("{}{} error {} {}", TAG, isNew ? "PurchaseSuccessful" : "PurchaseAlreadyProvided",
                        productId, Failure::Current().Text()));
        co_return false;
    }
    const bool isSaved = MobileServiceProvider::WaitForDisk();
    if (!isSaved) Log(productId + " stays open until it is saved");
    co_return isSaved;
}

Promise<> AbstractStorePurchases::CloseWhenTold(std::string productId, std::string purchase,
                                                Verdict verdict) {
    const Listed beingTold(_beingTold, purchase);
    const bool isTold = co_await HasServerTheGoods();
    // The purchase was confirmed meanwhile.
    if (OpenPurchase(productId) != purchase) co_return;
    if (!isTold) {
        Log(productId + " stays open until the server has its goods");
        _unanswered.push_back(productId);
        if (!_askingAgain.Active()) AskAgainAfter(FirstPause);
        co_return;
    }
    Close(productId);
    Log(Format("NotProcessed after {} {} {}", verdict == Verdict::Credited ? "success" : "already provided",
               productId, Joined(_notProcessed)));
}

std::string AbstractStorePurchases::OpenPurchase(const std::string& productId) const {
    const auto product = Find(productId);
    return productId + " " + (product ? product->transactionId : "");
}

/// True if the saved game has everything that the product's open purchase was for, and is on the disk.
Promise<bool> AbstractStorePurchases::IsGiven(std::string productId) {
    const auto product = Find(productId);
    if (!product || !CreditedPurchases::IsCredited(product->transactionId)) co_return false;
    co_return MobileServiceProvider::WaitForDisk() && !co_await Bank()->IsOwed(productId);
}

void AbstractStorePurchases::Close(const std::string& productId) {
    _store->Confirm(productId);
    std::erase(_notProcessed, productId);
    std::erase(_unanswered, productId);
}

/// Uploads the saved game. True if the server then has everything that the player has won or bought, or if it
/// takes no saved games. False while another saved game may still replace this one.
Promise<bool> AbstractStorePurchases::HasServerTheGoods() {
    const Keep<MobileServiceProvider> gateway = MobileServiceProvider::Current();
    if (!gateway) co_return true;
    try {
        co_await gateway->Profile->SendAlone();
    } catch (...) {
        co_return false;
    }
    const bool takesGames = !gateway->Profile->ProfileUpdateActions.empty();
    co_return SaveChoice::IsSettled() && !(takesGames && gateway->Local->HasMoreThanServer());
}

Promise<> AbstractStorePurchases::ExecSuccessCallback(std::string productId) {
    const Keep<UserBank> bank = Bank();
    co_await bank->ExecSuccessCallback(productId);
    bank->EndProccessingProduct(productId);
}

Promise<> AbstractStorePurchases::ExecErrorCallback(std::string productId, Failure e, bool isStillOpen) {
    const Keep<UserBank> bank = Bank();
    co_await bank->ExecErrorCallback(productId, e, isStillOpen);
    bank->EndProccessingProduct(productId);
}
