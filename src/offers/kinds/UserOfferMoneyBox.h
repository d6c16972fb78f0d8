#pragma once

#include "config/items/ItemCount.h"
#include "config/levels/LevelDifficulty.h"
#include "core/UpCall.h"
#include "offers/UserOffer.h"

/// A piggy bank. Each won level drops coins into it until it is full; breaking it costs money and ends it. It
/// stays out of sight until its first coins.
class UserOfferMoneyBox final : public UserOffer {
public:
    static constexpr const char* TYPE = "pb2";
    using UserOffer::UserOffer;

    /// The available box that fills with this item, or null.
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

    /// As far as there is room.
    int GetDropCountByLevel(LevelDifficulty levelDifficulty, bool isBonusLevel) const;
    /// Credits a won level's coins at once: the player may leave the game before they are shown.
    Promise<> Fill(LevelDifficulty levelDifficulty, bool isBonusLevel);
    /// Those coins. Resolved when they have landed in its icon, at once when it has none.
    Promise<> ShowDrop();
    static inline ScreenCall<Promise<>(UserOfferMoneyBox*, int coins, bool isFirst)> ShowIconDrop;

    // --- Breaking ---

    /// See UserBank::Buy.
    Promise<> Buy() const;
    Keep<MetaPayment> ContextAt(const UserBankItem& position) const override;
    void ConfirmPayment();
    /// After the coins were shown: presents the next box, as soon as the server has sent one.
    static void OpenWindowAfterOfferUpdate();

private:
    Keep<MetaPayment> Context() const;

    struct LevelDrop {
        int Coins;
        bool IsFirst;
    };
    std::optional<LevelDrop> _drop; ///< credited, and not shown yet
    bool _needShow = false;
    OrderedMap<int, int> _dropCounts; ///< by difficulty, counted from 1
};
