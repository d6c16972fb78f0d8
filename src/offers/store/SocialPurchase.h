#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/core/Promise.h"
#include "engine/data/Json.h"

#include <memory>

class UserBankItem;

/// Purchases in a social network's web page, in which the game runs. The page takes the money and tells our
/// server. The player gets the goods when the server reports the transaction. A report may come late, and
/// more than once.
class SocialPurchase : public Counted {
public:
    /// Opens the page's payment dialog. Called after the purchase's context was saved.
    Promise<> MakePurchase(const UserBankItem& bankItem, const std::string& referer, const Json& parametres);

    /// Begins to credit the transactions that the server reports. Called after each load of the game.
    Promise<> OnGameStart();
    /// Takes the transactions that the server reports, by their ids, and credits them. A transaction that
    /// fails is tried again later.
    void OnServerPaymentTransaction(const OrderedMap<std::string, Json>& serverPaymentTransactions);
    /// Tries to credit all transactions that were reported. Does nothing before OnGameStart, while the game
    /// loads, or while another call still runs.
    Promise<> CheckPaymentTransactions();

private:
    Promise<bool> TryToCredit(std::string id);
    static Promise<> Credit(std::string transactionId, Json record);

    OrderedMap<std::string, Json> _serverPaymentTransactions;
    int _dialogs = 0; ///< the number of dialogs opened so far
    Promise<Json> _dialog;
    /// True if a dialog was opened while an earlier one was still unanswered. The page doesn't say which of
    /// them the player has left, so the other one may still charge.
    bool _haveOverlapped = false;
    std::weak_ptr<void> _crediting; ///< exists while CheckPaymentTransactions runs
    bool _canCheckTransactions = false;
};
