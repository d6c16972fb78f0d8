#pragma once

#include "offers/UserOffer.h"

/// Which class an offer of the server becomes, by its "type". A kind says so in its own source:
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
    /// Null for a type that nobody knows.
    static Maker GetByType(const std::string& type) { return Enabled().Get(type); }

private:
    static OrderedMap<std::string, Maker>& Enabled() {
        static OrderedMap<std::string, Maker> makers;
        return makers;
    }
};
