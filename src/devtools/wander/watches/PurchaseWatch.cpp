#include "devtools/wander/watches/PurchaseWatch.h"

#include "config/StaticData.h"
#include "config/bank/StaticBankItem.h"
#include "config/items/Items.h"
#include "foundation/Format.h"
#include "net/IServiceProvider.h"
#include "net/ServerLogs.h"
#include "net/operations/AccountOperations.h"
#include "net/operations/LocalSaveOperations.h"
#include "net/operations/LogOperations.h"
#include "net/operations/OfferOperations.h"
#include "net/operations/OperationWatch.h"
#include "net/operations/PassOperations.h"
#include "net/operations/PaymentOperations.h"
#include "offers/payments/MovesPayments.h"
#include "offers/payments/OfferPayments.h"
#include "profile/UserData.h"
#include "profile/UserRegisterData.h"
#include "service/MobileServiceProvider.h"
#include "service/SaveChoice.h"
#include "service/local/LocalServiceProvider.h"
#include "service/local/handlers/SparePicks.h"
#include "standin/InProcessTransport.h"

namespace {
/// Seconds after which PurchaseWatch reports missing goods, and a choice between saved games that is still
/// open.
constexpr double SecondsToCome = 10, SecondsToSettle = 180;

ServerItems OwnedWithPicks() {
    const BaseApiResponse& profile = *Game::ServiceProvider->Data();
    ServerItems owned = profile.User && profile.User->Items ? *profile.User->Items : ServerItems();
    std::int64_t& pickaxes = owned[Game::Static->Items->CaribbeanPickaxe()->Id];
    pickaxes = static_cast<int>(profile.Setting(SparePicks::SETTING).Integer());
    const ServerTemples* temples = profile.Global ? profile.Global->Temples.Get() : nullptr;
    if (temples && temples->Caribbean && temples->Caribbean->LocalData)
        pickaxes += temples->Caribbean->LocalData->Picks;
    return owned;
}

const ServerPassData* CafePass() {
    const BaseApiResponse& profile = *Game::ServiceProvider->Data();
    const ServerPasses* passes = profile.Global ? profile.Global->BattlePasses.Get() : nullptr;
    return passes ? passes->Cafe.Get() : nullptr;
}

/// The number of the player's season of the Café Pass; 0 if there is none.
int Season() {
    return CafePass() ? CafePass()->Id.value_or(0) : 0;
}

/// True if the player lacks the golden rewards of the Café Pass. False if a purchase is kept for the next
/// season, or if the present one has ended.
bool LacksPremium() {
    if (Game::ServiceProvider->Data()->Setting(PassStartOperation::PremiumOwed).Integer() != 0) return false;
    const ServerPassData* pass = CafePass();
    return !pass || (!pass->Ended() && pass->IsPremium != true);
}

std::vector<ItemCount> GoodsOfPosition(const Json& stored) {
    return StaticData::Find(&StaticData::Bank, MetaPayment::FromJson(stored)->BankId)->Items();
}

std::vector<ItemCount> GoodsOfOffer(const Json& stored) {
    const Keep<MetaPayment> context = MetaPayment::FromJson(stored);
    if (const auto* pack = dynamic_cast<const OfferPackMetaPayment*>(context.Get())) return pack->Items;
    if (const auto* box = dynamic_cast<const MoneyBoxMetaPayment*>(context.Get())) return box->Reward;
    if (const auto* aid = dynamic_cast<const FirstAidMetaPayment*>(context.Get()))
        return aid->ItemsWithoutMoves();
    return {};
}

/// The product of the offer whose goods this operation gives; "" for other operations.
std::string ProductOf(const Operation& operation) {
    if (operation.GetKind().RequestFields == &OfferBuyRequest::Fields)
        return static_cast<const OfferBuyRequest*>(operation.Envelope())->ProductId;
    return operation.Is<MoneyBoxProgressOperation>()
               ? operation.RequestAs<MoneyBoxProgressOperation>().ProductId
               : "";
}

// The goods of a purchase may come by two operations: first the items that bank.json lists for it, then those
// of the offer. `Notes` is the setting in which this watch stores which of them have come.
constexpr const char *Position = "position", *Offer = "offer", *Notes = "wanderer_given";
/// The setting that stores the last credited transaction of each product.
constexpr const char* LastCredited = "wanderer_credited";

std::int64_t TimesGiven(const std::string& transaction, const char* parcel) {
    return Game::ServiceProvider->Data()->Setting(Notes)[transaction][parcel].Integer();
}

void Note(const char* setting, const std::string& key, Json value) {
    Game::ServiceProvider->Data()->GetSettings()[setting].Set(key, std::move(value));
    MobileServiceProvider::Current()->Local->Commit();
}

/// True if all goods of the transaction have come, as the notes of a saved game say.
bool HasAllGoods(const Json& notes, const std::string& transaction, const Json& context) {
    const Json& given = notes[transaction];
    return (given[Position].Integer() > 0 || GoodsOfPosition(context).empty()) &&
           (given[Offer].Integer() > 0 || GoodsOfOffer(context).empty());
}

bool MayGiveGoods(const Operation& operation) {
    return operation.Is<PaymentOperation>() || !ProductOf(operation).empty();
}

bool IsConnected() {
    return Game::IsLoaded && !Game::IsSskError() && Game::ServiceProvider->OnConnect().IsResolved() &&
           MobileServiceProvider::MayUpload();
}
} // namespace

PurchaseWatch::PurchaseWatch(Walk& walk)
    : Watch(walk) {
    walk.till->Charged.Add(this, &PurchaseWatch::OnCharged);
    LogLines().Add(this, &PurchaseWatch::OnLogLine);
    walk.Launched.Add(this, [this] {
        for (Charge& charge : _charges) charge.isToldNow = charge.isClosed = false;
    });
    walk.Wiped.Add(this, [this] {
        if (_account != _walk.AccountPutAway) _wiped.insert(_account);
    });
    OperationWatch::Asked.Add(this, [this](const Operation& operation) {
        if (!_walk.Counts()) return;
        if (MayGiveGoods(operation)) _before = OwnedWithPicks();
        if (operation.Is<LogOperation>() && operation.RequestAs<LogOperation>().Act == ServerLogs::START_BUY)
            _pressed = operation.RequestAs<LogOperation>().Data["pos"].Elements().front();
        if (operation.Is<AddMetaPaymentOperation>()) {
            const auto& request = operation.RequestAs<AddMetaPaymentOperation>();
            const std::string product = request.MetaPayment["product_id"].Text();
            _announced[product] = request.MetaPayment;
            // `KeepsEarlier` is true for restored purchases, but also for some new ones.
            const bool isPressed = request.MetaPayment["bank_id"] == std::exchange(_pressed, Json());
            if (!request.KeepsEarlier || _walk.device.IsInPage || isPressed) {
                _started[product] = request.MetaPayment;
                _ended.erase(product);
            }
        }
        if (operation.Is<DeleteMetaPaymentOperation>())
            _ended.insert(operation.RequestAs<DeleteMetaPaymentOperation>().ProductId);
        if (operation.Is<DeleteProfileLocalOperation>()) ForgoAccount();
        // `_hasHeardOfOtherGame` becomes true only when the server answers without an error.
        if (operation.Is<UpdateLinkOperation>())
            operation.RequestAs<UpdateLinkOperation>().NeedProfile ? void(_hasHeardOfOtherGame = false)
                                                                   : OnRefused();
        if (operation.Is<LogOperation>() &&
            operation.RequestAs<LogOperation>().Act == "advert_connect_disable")
            ForgoEarlierGame();
    });
    OperationWatch::Answered.Add(this, [this](const Operation& operation, const BaseResponse& answer) {
        if (operation.Is<UpdateLinkOperation>() && operation.RequestAs<UpdateLinkOperation>().NeedProfile)
            _hasHeardOfOtherGame = answer.Error.empty();
        if (MayGiveGoods(operation) && _walk.Counts()) OnAnswered(operation, answer);
    });
}

bool PurchaseWatch::IsOpen(const Charge& charge) {
    return PaymentReports::IsOpen(charge.product, charge.transaction);
}

PurchaseWatch::Charge* PurchaseWatch::Find(const std::string& transaction) {
    const auto found = std::ranges::find(_charges, transaction, &Charge::transaction);
    return found == _charges.end() ? nullptr : &*found;
}

PurchaseWatch::Charge* PurchaseWatch::LastCreditedFor(const std::string& product) {
    return Find(Game::ServiceProvider->Data()->Setting(LastCredited)[product].Text());
}

void PurchaseWatch::OnCharged(const std::string& product, const std::string& transaction) {
    if (!_walk.Counts() || transaction.empty()) return;
    if (Charge* known = Find(transaction)) {
        known->isToldNow = true;
        // In a web page, the server reports a payment again until it has a saved game in which the payment is
        // credited.
        if (_walk.device.IsInPage) _walk.Excuse(product + " drop with error");
        return;
    }
    const auto started = _started.find(product);
    const MetaPaymentWrapper* stored = Game::ServiceProvider->Data()->MetaPayments.Find(product);
    const Json refused = Game::ServiceProvider->Data()->Setting(DeleteMetaPaymentOperation::Refused)[product];
    if (!stored && !refused && !_announced.contains(product))
        return _walk.Fail(product + " is paid for, and nobody knows what for");
    // The payment is perhaps for another purchase of this product than the one in the saved game.
    const bool isAsStored =
        stored && (_walk.device.IsInPage || started == _started.end() || _ended.contains(product));
    const bool isAsRefused = !stored && refused;
    const Json& context = isAsStored                  ? stored->MetaPayment
                          : isAsRefused               ? refused
                          : started != _started.end() ? started->second
                                                      : _announced[product];
    _charges.push_back(
        {product, transaction, context, Game::User->Uid(), Game::User->RegisterData->MobileUid()});
    _walk.diary.Note(Format("the store charges for {} ({})", product, context["type"].Text()));
}

/// Notes that the server has refused a payment because it is another player's.
void PurchaseWatch::OnLogLine(const LogLine& line) {
    if (!line.text.ends_with(CheckPaymentOperation::OfAnother)) return;
    for (Charge& charge : _charges)
        if (line.text.find(" " + charge.product + ". ") != line.text.npos && IsOpen(charge))
            charge.refusedTo = Game::ServiceProvider.Get();
}

void PurchaseWatch::OnAnswered(const Operation& operation, const BaseResponse& answer) {
    const Json notes = Game::ServiceProvider->Data()->Setting(Notes);
    // An open payment may be reported again, even if its goods have come or needn't come any more.
    for (const Charge& charge : _charges)
        if ((charge.isForgone || HasAllGoods(notes, charge.transaction, charge.context)) && IsOpen(charge))
            _walk.Excuse(charge.product + " drop with error");
    if (operation.Is<PaymentOperation>()) {
        Charge* charge = Find(operation.RequestAs<PaymentOperation>().TransactionId);
        const auto* credited = dynamic_cast<const BaseApiResponse*>(&answer);
        if (!charge || !credited || !credited->Payment) return;
        // This installation perhaps doesn't know what was bought on another one, and gives other goods.
        const MetaPaymentWrapper* stored = Game::ServiceProvider->Data()->MetaPayments.Find(charge->product);
        if (stored && charge->install != Game::User->RegisterData->MobileUid())
            charge->context = stored->MetaPayment;
        Note(LastCredited, charge->product, charge->transaction);
        CountIfGained(*charge, GoodsOfPosition(charge->context), Position);
    } else if (Charge* charge = LastCreditedFor(ProductOf(operation))) {
        CountIfGained(*charge, GoodsOfOffer(charge->context), Offer);
    }
}

void PurchaseWatch::CountIfGained(Charge& charge, const std::vector<ItemCount>& goods, const char* parcel) {
    const ServerItems owned = OwnedWithPicks();
    if (std::ranges::equal(owned, _before)) return;
    charge.season = Season();
    charge.owner = Game::User->Uid();
    charge.install = Game::User->RegisterData->MobileUid();
    charge.isLeftThere = false;
    const std::int64_t times = TimesGiven(charge.transaction, parcel) + 1;
    Json given = Game::ServiceProvider->Data()->Setting(Notes)[charge.transaction];
    given.Set(parcel, times);
    Note(Notes, charge.transaction, given);
    charge.hasCome =
        HasAllGoods(Game::ServiceProvider->Data()->Setting(Notes), charge.transaction, charge.context);
    if (times > 1) Fail(charge, "was given twice");
    ServerItems promised = _before;
    promised.AddItems(goods);
    for (const auto& [id, count] : promised)
        if (owned.GetCount(id) < count)
            Fail(charge, Format("lacks {} of item {}", count - owned.GetCount(id), id));
}

// --- Checks whether all goods have come ---

bool PurchaseWatch::IsInAnotherGame(const Charge& charge) const {
    const std::string uid = Game::User->Uid();
    // The other device has perhaps not uploaded its saved game yet.
    if (charge.hasCome && charge.owner != uid &&
        (charge.owner == _walk.AccountPutAway || IsBroughtAlong(charge)))
        return true;
    const StandInAccounts& accounts = _walk.device.Server().Accounts;
    const auto isWithinReach = [&](const std::string& uid) {
        return uid == _walk.AccountPutAway || _wiped.contains(uid) ||
               std::ranges::any_of(accounts.SocialAccounts,
                                   [&](const auto& link) { return link.second == uid; });
    };
    return std::ranges::any_of(accounts.All, [&](const StandInAccount& account) {
        const Json* notes = account.Profile ? account.Profile->Settings.Find(Notes) : nullptr;
        return notes && account.Uid != uid && isWithinReach(account.Uid) &&
               HasAllGoods(*notes, charge.transaction, charge.context);
    });
}

/// True if the player's other device has a record of this purchase, and can still give its goods.
bool PurchaseWatch::IsBroughtAlong(const Charge& charge) const {
    return std::ranges::any_of(_walk.PurchasesPutAway.Elements(), [&](const Json& kept) {
        return kept["uid"].Text() == _walk.AccountPutAway &&
               kept["transaction_id"].Text() == charge.transaction;
    });
}

void PurchaseWatch::ForgoAccount() {
    for (Charge& charge : _charges) charge.isForgone |= !IsInAnotherGame(charge);
}

void PurchaseWatch::ForgoEarlierGame() {
    for (Charge& charge : _charges)
        charge.isForgone |=
            charge.hasCome && charge.owner != Game::User->Uid() && charge.owner != _walk.AccountPutAway;
}

/// Notes the purchases that only another installation of the game can still deliver. Called when the device
/// tells the server that the player has refused the server's saved game.
void PurchaseWatch::OnRefused() {
    if (std::exchange(_hasHeardOfOtherGame, false) && !IsDiskFull()) return;
    for (Charge& charge : _charges)
        charge.isLeftThere |= charge.install != Game::User->RegisterData->MobileUid();
}

/// Checks that the goods of a finished payment have come.
void PurchaseWatch::CloseBooks(Charge& charge) {
    charge.isClosed = true;
    if (charge.isForgone || IsInAnotherGame(charge)) return;
    if (!HasAllGoods(Game::ServiceProvider->Data()->Setting(Notes), charge.transaction, charge.context))
        Fail(charge, "is over, and its goods never came");
    else if (charge.context["type"].Text() == CafePassMetaPayment::Code && charge.season == Season() &&
             LacksPremium())
        Fail(charge, "is over, and the pass isn't premium");
}

/// Checks finished payments once the device is connected and it is decided which saved game goes on. Before
/// that, goods may still be missing.
void PurchaseWatch::AfterStep() {
    // A reload replaces the service provider, and may begin and end within one step.
    if (!_gateway || _gateway.Get() != Game::ServiceProvider.Get()) {
        _gateway = Game::ServiceProvider.Get();
        _connectedSince = _settledSince = {};
    }
    if (Game::IsLoaded) _account = Game::User->Uid();
    const auto follow = [this](std::optional<double>& since, bool isSo) {
        if (!isSo) since.reset();
        if (isSo && !since) since = _walk.Seconds();
        return isSo;
    };
    const bool isConnected = follow(_connectedSince, _walk.Counts() && IsConnected());
    if (!follow(_settledSince, isConnected && SaveChoice::IsSettled())) return;
    for (Charge& charge : _charges)
        if (charge.isToldNow && !charge.isClosed && !IsOpen(charge)) CloseBooks(charge);
}

void PurchaseWatch::AtRest() {
    const auto isOver = [now = _walk.Seconds()](const std::optional<double>& since, double seconds) {
        return since && now > *since + seconds;
    };
    if (!_settledSince && isOver(_connectedSince, SecondsToSettle) &&
        isOver(_walk.ExcusedUntil(), SecondsToSettle))
        _walk.Fail("It is never settled which saved game goes on");
    if (!isOver(_settledSince, SecondsToCome)) return;
    const Json notes = Game::ServiceProvider->Data()->Setting(Notes);
    const std::vector<std::string>& deleted = _walk.device.Server().Accounts.Deleted;
    const std::string& install = Game::User->RegisterData->MobileUid();
    const bool keepsNoGames = !_walk.device.Connection().Unknown.empty();
    for (Charge& charge : _charges) {
        charge.isForgone |= std::ranges::count(deleted, charge.owner) > 0;
        const bool isOnItsWay = IsOpen(charge) ||
                                // The goods can come only on another installation of the game.
                                ((charge.isLeftThere || keepsNoGames) && charge.install != install);
        if (HasAllGoods(notes, charge.transaction, charge.context))
            charge.owner = Game::User->Uid();
        else if (!charge.isForgone && !isOnItsWay && !IsInAnotherGame(charge))
            Fail(charge, "isn't in the game that goes on");
    }
}

void PurchaseWatch::AtEnd() {
    AfterStep();
    AtRest();
    // If the server refuses to store saved games, a payment stays open even after the player has got the
    // goods.
    const bool takesGames = _walk.device.Connection().Unknown.empty();
    const Json notes = Game::ServiceProvider->Data()->Setting(Notes);
    for (const Charge& charge : _charges)
        if (IsOpen(charge) && charge.refusedTo.Get() != Game::ServiceProvider.Get() &&
            (takesGames || !HasAllGoods(notes, charge.transaction, charge.context)))
            Fail(charge, "stays open although all is well again");
    for (const std::string& transaction : PaymentReports::Forgotten())
        _walk.Fail(transaction + " was paid for on the page, and never credited");
}

void PurchaseWatch::Fail(const Charge& charge, const std::string& fault) {
    _walk.Fail(Format("A purchase of {}, now {}, {}: {}", charge.owner, Game::User->Uid(), fault,
                      charge.context.Print()));
}
