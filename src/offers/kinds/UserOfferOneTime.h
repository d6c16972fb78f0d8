#pragma once

#include "offers/kinds/UserOfferPack.h"

/// A pack without an icon. Its window opens at a certain moment, such as after a lost level, and only once
/// while the program runs.
class UserOfferOneTimeAbstract final : public UserOfferPack {
public:
    static constexpr const char *BoostersPack = "bp", *BoostersTrolley = "bt", *ChiefPack = "cp",
                                *Electro = "eg";
    using UserOfferPack::UserOfferPack;

    // --- The pack to show at this moment; null if there is none ---
    static UserOfferOneTimeAbstract* AfterBank() { return FirstAvailable({BoostersPack, BoostersTrolley}); }
    static UserOfferOneTimeAbstract* AfterLostLevel() { return FirstAvailable({ChiefPack, Electro}); }

    std::optional<int> BuyLimit;   ///< number of purchases that remain; if missing, the pack isn't shown
    std::optional<int> MoneyLimit; ///< players with more coins don't see the pack
    /// 1: only for players who have an unlimited booster now, 0: only for the others.
    std::optional<int> PreBoostFilter;
    /// 1: only for players who use an upgrade of a bomb now, 0: only for the others.
    std::optional<int> CollectionsFilter;
    bool Closed = false;

    void Update(const Json& json) override;
    bool IsAvailable() const override;
    bool IsAvailableByFilters() const;
    /// How often packs of this kind were shown while the program runs.
    int ShowsCount() const;
    bool NeedShowIcon() const override { return false; }
    bool NeedShowWindowOnAdd() const override { return false; }

    /// Shows the pack's window as soon as the app store can name the price. Resolved when the window has
    /// closed, or when it can't be shown.
    Promise<> Present();
    void OnIconClick(const LogParams&) override { Present(); }
    void ShowMainWindow(const LogParams&) override { CountAndShow(); }
    static inline ScreenCall<Promise<>(UserOfferOneTimeAbstract*)> ShowWindow;
    void Refuse();

private:
    static UserOfferOneTimeAbstract* FirstAvailable(std::initializer_list<const char*> types);
    bool AvailableByMoney() const;
    bool AvailableByCollections() const;
    bool AvailableByLevelBoosts() const;
    Promise<> CountAndShow();
};
