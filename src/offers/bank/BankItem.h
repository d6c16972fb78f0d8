#pragma once

#include "engine/core/FieldTable.h"

#include <string>

class UserBankItem;

/// A product that the game asks the app store about, by its id. Several positions of the bank may share one.
class BankItem {
public:
    int Tier = 0;
    std::string WstoreCode;
    bool IsSubscription = false;

    BankItem() = default;
    /// If `isReal` is false, Id() adds the configured prefix (Settings::IAPPrefix) to this id.
    BankItem(std::string id, bool isReal) { SetId(std::move(id), isReal); }
    static BankItem Of(const UserBankItem& userBankItem);
    /// Returns the product that has the position's former price. Null if UserBankItem::PrefixOld is empty.
    static std::unique_ptr<BankItem> OfOldPos(const UserBankItem& userBankItem);

    std::string Id() const;
    void SetId(std::string id, bool isReal);

    RECORD(BankItem);

private:
    std::string _id;
    bool _isReal = false;
};
