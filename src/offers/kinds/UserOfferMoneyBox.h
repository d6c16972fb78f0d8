#pragma once

#include "config/items/ItemCount.h"
#include "config/levels/LevelDifficulty.h"
#include "core/UpCall.h"
#include "offers/UserOffer.h"

/// A money box. Each won level puts coins into it until it is full. The player pays real money to get the
/// coins, and the offer ends then.
class UserOfferMoneyBox final : public UserOffer {
public:
    static constexpr const char* TYPE = "pb2";
    using UserOffer::UserOffer;

    /// The money box that runs now and fills with this item; null if there is none.
    static UserOfferMoneyBox* GetOfferByItem(const ::Item* item);

    Service<::Item> Item;
    Service<UserBankItem> BankPosition;
    Observable<int> Count;
    int MaxCount = 0;
    bool IsFull() const { return Count >= MaxCount; }

    void Update(const Json& json) override;
    bool NeedShowIcon() const override { return _needShow && !(_drop && _drop->IsFirst) && IsAvailable(); }
    std::string IconTemplateName() const override { return "Offers/OfferMoneyBoxHUDIcon"; }
    OffersPanelType MainPanelType() const override { return OffersPanelType::TopCenter; }
    bool NeedShowAlarm() const override { return IsFull(); }
    bool NeedShowWindowOnAdd() const override { return false; }
    std::string BankRef() const override { return "pb2_"; }
    void ShowMainWindow(const LogParams& addLogParams) override { ShowWindow(this, addLogParams); }
    static inline ScreenCall<Promise<>(UserOfferMoneyBox*, const LogParams&)> ShowWindow;

    // --- Filling ---

    /// How many coins a won level puts into the box. Never more than the box has room for.
    int GetDropCountByLevel(LevelDifficulty levelDifficulty, bool isBonusLevel) const;
    /// Saves the coins of a won level in the money box. ShowDrop shows them later.
    Promise<> Fill(LevelDifficulty levelDifficulty, bool isBonusLevel);
    /// Shows the coins of the last won level flying into the box's icon. Resolved when they have landed.
    Promise<> ShowDrop();
    static inline ScreenCall<Promise<>(UserOfferMoneyBox*, int coins, bool isFirst)> ShowIconDrop;

    // --- Breaking ---

    /// Sells the content of the box for real money: see UserBank::Buy.
    Promise<> Buy() const;
    Keep<MetaPayment> ContextAt(const UserBankItem& position) const override;
    void ConfirmPayment();
    /// Opens the window of the next money box. If there is none yet, the window may open after the next
    /// update of the offers.
    static void OpenWindowAfterOfferUpdate();

private:
    Keep<MetaPayment> Context() const;

    struct LevelDrop {
        int Coins;
        bool IsFirst;
    };
    std::optional<LevelDrop> _drop; ///< coins that are saved in the box, but weren't shown yet
    bool _needShow = false;
    /// Coins for a won level. The keys 1 to 4 are the difficulties from Normal to Event. A bonus level has
    /// the key 4, too.
    OrderedMap<int, int> _dropCounts;
};
