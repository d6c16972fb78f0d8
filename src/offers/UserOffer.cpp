/*
 * Holds the behavior that offers share: reading the server's record, the end time, the icon's
 * place, the window and the purchase. `TimeEnd` drives the offer's life, since the time left, the
 * countdown and the availability follow from it. Many methods build on virtual ones such as
 * `Type`, `Group` and `BankRef`, so a derived class changes texts, sorting and purchase names by
 * overriding those.
 */
#include "offers/UserOffer.h"

#include "core/Game.h"
#include "foundation/GameTime.h"
#include "net/IServiceProvider.h"
#include "net/operations/OfferOperations.h"
#include "net/records/ServerOffers.h"
#include "offers/GroupOfferData.h"
#include "offers/bank/UserBank.h"
#include "offers/payments/MetaPayment.h"
#include "profile/UserData.h"
#include "profile/UserWindows.h"

void UserOffer::Update(const Json& json) {
    const auto record = ReadOffer<ServerOffer>(json);
    // A record may be partial: a value that it lacks keeps what an earlier record set.
    if (!record.Type.empty()) _type = record.Type;
    TimeEnd = record.TimeEnd.value_or(TimeEnd);
    Stm = record.Stm.value_or(Stm);
    _levelNeed = record.LevelNeed.value_or(_levelNeed);
}

Promise<> UserOffer::SaveData(Json record) {
    return Game::ServiceProvider->RequestPromise(OfferUpdateOperation(Id, std::move(record))).WithoutValue();
}

void UserOffer::ForceOfferEndByTime(bool saveData) {
    TimeEnd = GameTime::Now();
    // The end time is set locally first, so the offer doesn't wait for the server's answer. The
    // record carries the type and end time that `SaveData` requires.
    if (saveData) SaveData(Json::Map{{"type", Type()}, {"tm", TimeEnd}});
}

std::int64_t UserOffer::TimeLeft() const {
    return GameTime::Until(TimeEnd);
}

std::string UserOffer::TimeLeftString() const {
    return TimeLeft() > 0 ? CountdownText(TimeLeft()) : Game::Localize("completed");
}

bool UserOffer::HaveLevel() const {
    // Without a loaded user this is false, and so the offer isn't available either.
    return Game::User && Game::User->Level() >= LevelNeed();
}

std::string UserOffer::GetOfferIconPath() const {
    return "img/offers/offer_icon_" + std::to_string(Id);
}

int UserOffer::SortIndex() const {
    // The sorting entry goes before the group: with ranks 4 and 7, the result is 4. Without an
    // entry it's 7, and without both it's the default of 1.
    return !SortingData() && Group() ? Group()->SortId : IOfferData::SortIndex();
}

bool UserOffer::HideFromPanel() const {
    return Group() && Group()->HideFromPanel;
}

bool UserOffer::IsGroup() const {
    return Group() && Group()->IsGrouping;
}

bool UserOffer::NeedWindowShow() const {
    return Game::User && !Game::User->Windows->WasWindowOppened(Type(), Id);
}

void UserOffer::OnWindowShow() {
    // This class's `NeedWindowShow` is false without a user, so it also guards the pointer used
    // here.
    if (NeedWindowShow()) Game::User->Windows->OnWindowShow(Type(), Id);
}

std::string UserOffer::Title() const {
    return Game::Localize("offer_title_" + Type());
}

std::string UserOffer::GetDesc(const std::vector<std::string>& parameters) const {
    return Game::Localize("offer_desc_" + Type(), parameters);
}

std::vector<int> UserOffer::BankPositionIds() const {
    std::vector<int> ids;
    for (const auto& [key, item] : BankItems)
        if (item) ids.push_back(item->Id);
    return ids;
}

void UserOffer::TakePosition(Service<UserBankItem>& own, std::optional<int> sent) {
    if (sent) own = UserBank::Position(*sent);
}

std::string UserOffer::GetBankRefForItem(const UserBankItem& item) const {
    // With the prefix "pb2_" and position 15, the name is "pb2_15".
    return BankRef() + std::to_string(item.Id);
}

Keep<MetaPayment> UserOffer::ContextAt(const UserBankItem&) const {
    return nullptr;
}

Promise<> UserOffer::BuyBankItem(const UserBankItem* item, Keep<MetaPayment> metaPayment) const {
    // The name must be set before the purchase begins, because `Buy` receives only the position
    // and the payment. A null position gets no name but is still passed on, so the caller receives
    // the promise of `Buy` in that case too.
    if (item) Game::User->Bank->SetRef(GetBankRefForItem(*item));
    return Game::User->Bank->Buy(item, std::move(metaPayment));
}
