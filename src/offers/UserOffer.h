#pragma once

#include "core/Service.h"
#include "engine/core/Promise.h"
#include "offers/IOfferData.h"

class MetaPayment;
class UserBankItem;
struct GroupOfferData;

/// One sales offer of the server, and its icon's data. A kind reads its own record in Update, opens its
/// window, and makes itself known to UserOfferType; everything else has a default.
class UserOffer : public IOfferData {
public:
    explicit UserOffer(int id)
        : Id(id) {}

    const int Id;
    std::int64_t TimeEnd = 0;
    std::int64_t Stm = 0; ///< when it began
    /// Closed, refused, bought out, or taken back by the server.
    bool Removed = false;
    void SetRemoved() { Removed = true; }

    /// What the record leaves out stays. Throws a JsonError for one that can't be read.
    virtual void Update(const Json& json);
    /// After the first Update.
    virtual void OnCreate() {}
    virtual bool NeedRemoveOnEnd() const { return true; }
    /// Writes a record of this offer into the saved profile: SaveData(OfferJson(record)).
    virtual Promise<> SaveData(Json record);
    void ForceOfferEndByTime(bool saveData);

    // --- Whether it runs ---

    std::string Type() const override { return _type; }
    std::int64_t TimeLeft() const override;
    std::string TimeLeftString() const override;
    bool IsAvailable() const override { return TimeLeft() > 0 && !Removed && HaveLevel(); }
    virtual int LevelNeed() const { return _levelNeed; }
    virtual bool HaveLevel() const;

    // --- Its icon ---

    std::string IconTemplateName() const override { return "Offers/hud_new_offer_icon_common"; }
    virtual std::string GetOfferIconPath() const;
    OffersPanelType MainPanelType() const override { return OffersPanelType::Right; }
    virtual const GroupOfferData* Group() const { return nullptr; }
    int SortIndex() const override;
    bool HideFromPanel() const override;
    bool IsGroup() const override;
    void OnAdd() override { PromiseAdd.ResolveOnce(); }
    const Promise<> PromiseAdd = Promise<>::Pending(); ///< its first icon has appeared
    void OnIconClick(const LogParams& addLogParams) override { ShowMainWindow(addLogParams); }

    // --- Its window ---

    virtual void ShowMainWindow(const LogParams& addLogParams) = 0;
    bool NeedWindowShow() const override;
    void OnWindowShow() override;
    virtual std::string Title() const;
    virtual std::string Desc() const { return GetDesc({}); }
    virtual std::string GetDesc(const std::vector<std::string>& parameters) const;
    std::string ContentPath() const { return "img/offers/content/" + Type() + "/"; }
    virtual std::string GetFilePath(const std::string& fileName) const { return ContentPath() + fileName; }

    // --- What it sells ---

    /// Only of kinds that sell several positions.
    OrderedMap<int, Service<UserBankItem>> BankItems;
    std::vector<int> BankPositionIds() const override;
    virtual UserBankItem* BankItemToShow() const {
        return BankItems.Empty() ? nullptr : BankItems.At(0).second.Get();
    }
    virtual bool NeedShowBankItemInBank() const { return false; }
    virtual bool NeedScreenRewardInBank() const { return false; }
    /// What the analytics put before the position's number.
    virtual std::string BankRef() const { return ""; }
    virtual void BuyBankItem() {}
    std::string GetBankRefForItem(const UserBankItem& item) const;
    /// What a purchase at this position is for. Null when this offer doesn't sell it, or the position holds
    /// all.
    virtual Keep<MetaPayment> ContextAt(const UserBankItem& position) const;
    /// See UserBank::Buy.
    Promise<> BuyBankItem(const UserBankItem* item, Keep<MetaPayment> metaPayment) const;

protected:
    /// As TakeIfPresent, for a record that names a position of the bank.
    static void TakePosition(Service<UserBankItem>& own, std::optional<int> sent);

private:
    std::string _type;
    int _levelNeed = 0;
};
