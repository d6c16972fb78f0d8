#pragma once

#include "engine/core/Counted.h"

#include <string>

/// A position of the bank as this player may buy it.
class UserBankItem : public Counted {
public:
    std::string ProductId;
    std::string OldProductId; ///< under the former prefix; empty when there was none
    int Tier = 0;
    bool IsSubscription = false;
};

/// What this player may buy for money.
class UserBank : public Counted {
public:
    /// Null if there is none.
    virtual UserBankItem* GetById(int id) const = 0;
};
