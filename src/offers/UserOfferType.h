#pragma once

#include "offers/UserOffer.h"

/// Finds the class for a type of offer, such as "ladder". A class registers itself in its own source:
///
///     static const bool KNOWN = UserOfferType::Know<UserOfferLadder>("ladder");
class UserOfferType {
public:
    using Maker = Keep<UserOffer> (*)(int id);

    template <class T>
    static bool Know(const std::string& type) {
        Enabled()[type] = [](int id) -> Keep<UserOffer> { return Make<T>(id); };
        return true;
    }
    /// A function that creates an offer of this type. Null if no class is registered for the type.
    static Maker GetByType(const std::string& type) { return Enabled().Get(type); }

private:
    static OrderedMap<std::string, Maker>& Enabled() {
        static OrderedMap<std::string, Maker> makers;
        return makers;
    }
};
