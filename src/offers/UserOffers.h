#pragma once

#include "engine/core/Event.h"
#include "offers/UserOffer.h"

/// The player's offers, at most one of each type. An offer may stay in the list after its time is up: see
/// IsAvailable.
class UserOffers : public Counted {
public:
    UserOffers();

    std::vector<Keep<UserOffer>> All; ///< in the order in which the offers arrived

    /// Updates, adds and removes offers by these records, whose keys are the offers' numbers. Offers without
    /// a record stay as they are. A record that can't be read is logged and skipped.
    void Update(const OrderedMap<int, Json>& offers);
    /// Raised after an Update that has added, updated or removed an offer.
    Event<> Updated;

    // --- Functions that find an offer; null if there is none ---

    UserOffer* GetById(int id) const;
    UserOffer* GetByType(std::string_view type) const;
    template <class T>
    T* GetByType(bool activeOnly = false) const {
        for (T* offer : GetAllByType<T>())
            if (!activeOnly || offer->IsAvailable()) return offer;
        return nullptr;
    }
    template <class T>
    std::vector<T*> GetAllByType() const {
        std::vector<T*> found;
        for (UserOffer* offer : All)
            if (auto* ofKind = dynamic_cast<T*>(offer)) found.push_back(ofKind);
        return found;
    }
    template <class T>
    bool HasOffer() const {
        return GetByType<T>();
    }

    /// Creates an offer without adding it to the list. Null if no class is registered for the offer's type.
    static Keep<UserOffer> CreateOffer(int id, const Json& json);
    void RemoveOffer(const UserOffer* offer);
    void Free() { All.clear(); }

private:
    void UpdateOne(int id, const Json& json, bool& changed);
    void ReadMissing();
};
