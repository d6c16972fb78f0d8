#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/core/Promise.h"
#include "engine/data/Json.h"

#include <memory>

class UserBankItem;

/// Purchases where the game runs in a social network's page. The page takes the money and tells our server;
/// the goods are given when the server reports the transaction. It may do so late, and any number of times.
class SocialPurchase : public Counted {
public:
    /// Opens the page's dialog. The purchase's context is stored already.
    Promise<> MakePurchase(const UserBankItem& bankItem, const std::string& referer, const Json& parametres);

    /// Nothing is credited before this.
    Promise<> OnGameStart();
    /// By their ids. One that fails is tried again with the next report.
    void OnServerPaymentTransaction(const OrderedMap<std::string, Json>& serverPaymentTransactions);
    /// Resolved when it has stopped, however far it came.
    Promise<> CheckPaymentTransactions();

private:
    Promise<bool> TryToCredit(std::string id);
    static Promise<> Credit(std::string transactionId, Json record);

    OrderedMap<std::string, Json> _serverPaymentTransactions;
    int _dialogs = 0; ///< opened so far
    Promise<Json> _dialog;
    /// One was opened before the last was answered. A page doesn't say which of them the player has left, so
    /// the other may yet charge.
    bool _haveOverlapped = false;
    std::weak_ptr<void> _crediting; ///< the run that is at it
    bool _canCheckTransactions = false;
};
