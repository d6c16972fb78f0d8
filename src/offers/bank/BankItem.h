#pragma once

#include "engine/core/FieldTable.h"

#include <string>

class UserBankItem;

/// A store's product, as a purchase carries it.
class BankItem {
public:
    int Tier = 0;
    std::string WstoreCode;
    bool IsSubscription = false;

    BankItem() = default;
    /// Products that aren't real have the configured prefix before their id.
    BankItem(std::string id, bool isReal) { SetId(std::move(id), isReal); }
    static BankItem Of(const UserBankItem& userBankItem);
    /// Under the former prefix; null for positions that never had one.
    static std::unique_ptr<BankItem> OfOldPos(const UserBankItem& userBankItem);

    std::string Id() const;
    void SetId(std::string id, bool isReal);

    RECORD(BankItem);

private:
    std::string _id;
    bool _isReal = false;
};
