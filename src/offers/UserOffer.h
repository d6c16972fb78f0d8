#pragma once

#include "core/Service.h"
#include "engine/core/Promise.h"
#include "offers/IOfferData.h"

class MetaPayment;
class UserBankItem;
struct GroupOfferData;

/// An offer that the server makes to the player, and the data of its icon. To add a kind of offer, derive a
/// class that reads its own record in Update, opens its window in ShowMainWindow, and registers itself by
/// UserOfferType::Know.
class UserOffer : public IOfferData {
public:
    explicit UserOffer(int id)
        : Id(id) {}

    const int Id;
    std::int64_t TimeEnd = 0;
    std::int64_t Stm = 0; ///< time stamp of the offer's beginning
    /// True to end the offer, even if it has time left.
    bool Removed = false;
    void SetRemoved() { Removed = true; }

    /// Takes the values that a record of this offer has. Throws a JsonError if the record can't be read.
    virtual void Update(const Json& json);
    /// Called by UserOffers::CreateOffer after the first Update.
    virtual void OnCreate() {}
    virtual bool NeedRemoveOnEnd() const { return true; }
    /// Updates the saved offer with this record, which must have the offer's type and end time.
    virtual Promise<> SaveData(Json record);
    void ForceOfferEndByTime(bool saveData);

    // --- Whether the offer runs ---

    std::string Type() const override { return _type; }
    std::int64_t TimeLeft() const override;
    std::string TimeLeftString() const override;
    bool IsAvailable() const override { return TimeLeft() > 0 && !Removed && HaveLevel(); }
    virtual int LevelNeed() const { return _levelNeed; }
    virtual bool HaveLevel() const;

    // --- The offer's icon ---

    std::string IconTemplateName() const override { return "Offers/hud_new_offer_icon_common"; }
    virtual std::string GetOfferIconPath() const;
    OffersPanelType MainPanelType() const override { return OffersPanelType::Right; }
    virtual const GroupOfferData* Group() const { return nullptr; }
    int SortIndex() const override;
    bool HideFromPanel() const override;
    bool IsGroup() const override;
    void OnAdd() override { PromiseAdd.ResolveOnce(); }
    const Promise<> PromiseAdd = Promise<>::Pending(); ///< resolved when an icon is first added to a panel
    void OnIconClick(const LogParams& addLogParams) override { ShowMainWindow(addLogParams); }

    // --- The offer's window ---

    virtual void ShowMainWindow(const LogParams& addLogParams) = 0;
    bool NeedWindowShow() const override;
    void OnWindowShow() override;
    virtual std::string Title() const;
    virtual std::string Desc() const { return GetDesc({}); }
    virtual std::string GetDesc(const std::vector<std::string>& parameters) const;
    std::string ContentPath() const { return "img/offers/content/" + Type() + "/"; }
    virtual std::string GetFilePath(const std::string& fileName) const { return ContentPath() + fileName; }

    // --- What the offer sells ---

    /// The positions of bank.json that a UserOfferTeam sells. Other kinds of offers leave this list empty.
    OrderedMap<int, Service<UserBankItem>> BankItems;
    std::vector<int> BankPositionIds() const override;
    virtual UserBankItem* BankItemToShow() const {
        return BankItems.Empty() ? nullptr : BankItems.At(0).second.Get();
    }
    virtual bool NeedShowBankItemInBank() const { return false; }
    virtual bool NeedScreenRewardInBank() const { return false; }
    /// The beginning of a purchase's name for UserBank::SetRef, such as "pb2_".
    virtual std::string BankRef() const { return ""; }
    virtual void BuyBankItem() {}
    std::string GetBankRefForItem(const UserBankItem& item) const;
    /// Creates the MetaPayment for a purchase of this position. Null if the offer can't create one.
    virtual Keep<MetaPayment> ContextAt(const UserBankItem& position) const;
    /// Sells a position of the bank for real money: see UserBank::Buy.
    Promise<> BuyBankItem(const UserBankItem* item, Keep<MetaPayment> metaPayment) const;

protected:
    /// Sets `own` to the entry of bank.json that has the number `sent`. Does nothing if `sent` is empty.
    static void TakePosition(Service<UserBankItem>& own, std::optional<int> sent);

private:
    std::string _type;
    int _levelNeed = 0;
};
