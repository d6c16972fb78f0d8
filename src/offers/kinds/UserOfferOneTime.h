#pragma once

#include "offers/kinds/UserOfferPack.h"

/// A pack without an icon that is held out at a fixed moment, once in a run of the program. A player who
/// turns it down doesn't see it again. Its four kinds differ only in their moments and windows.
class UserOfferOneTimeAbstract final : public UserOfferPack {
public:
    static constexpr const char *BoostersPack = "bp", *BoostersTrolley = "bt", *ChiefPack = "cp",
                                *Electro = "eg";
    using UserOfferPack::UserOfferPack;

    // --- The one that is due at this moment, or null ---
    static UserOfferOneTimeAbstract* AfterBank() { return FirstAvailable({BoostersPack, BoostersTrolley}); }
    static UserOfferOneTimeAbstract* AfterLostLevel() { return FirstAvailable({ChiefPack, Electro}); }

    std::optional<int> BuyLimit;          ///< purchases left; never available without
    std::optional<int> MoneyLimit;        ///< not for players with more coins
    std::optional<int> PreBoostFilter;    ///< whether an endless booster must be running, or must not
    std::optional<int> CollectionsFilter; ///< 1: a collection must be ready, 0: none may
    bool Closed = false;

    void Update(const Json& json) override;
    bool IsAvailable() const override;
    bool IsAvailableByFilters() const;
    /// Of its kind, in this run.
    int ShowsCount() const;
    bool NeedShowIcon() const override { return false; }
    bool NeedShowWindowOnAdd() const override { return false; }

    /// Waits for the store first. Resolved when the window has closed, or when there is none.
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
