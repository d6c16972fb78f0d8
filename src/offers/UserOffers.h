#pragma once

#include "engine/core/Event.h"
#include "offers/UserOffer.h"

/// The player's offers, at most one of each type. One that has run out stays listed until the server's record
/// of it says so too.
class UserOffers : public Counted {
public:
    UserOffers();

    std::vector<Keep<UserOffer>> All; ///< in the order they came

    /// Takes records by the numbers of their offers. Other offers stay as they are; a record that can't be
    /// read is logged and skipped.
    void Update(const OrderedMap<int, Json>& offers);
    /// After an Update that changed anything.
    Event<> Updated;

    // --- Null if there is none ---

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

    /// Null for a type that nobody knows. It isn't listed.
    static Keep<UserOffer> CreateOffer(int id, const Json& json);
    void RemoveOffer(const UserOffer* offer);
    void Free() { All.clear(); }

private:
    void UpdateOne(int id, const Json& json, bool& changed);
    void ReadMissing();
};
