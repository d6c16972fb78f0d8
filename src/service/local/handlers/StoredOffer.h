#pragma once

#include "engine/core/Failure.h"
#include "net/records/ServerOffers.h"
#include "service/local/LocalHandler.h"

/// One offer of the profile, read as the record of its kind so that a handler can change it.
template <class Record>
class StoredOffer {
public:
    StoredOffer(LocalCall& call, int offerId)
        : _call(call)
        , _id(offerId) {
        const Json* stored = call.profile.GetRemote().Offers.Find(offerId);
        std::string error;
        if (stored && !ReadJson(stored->Print(), _record, error)) _record = nullptr;
    }
    /// Reads an offer of the profile. Throws if the offer is missing or has another form than this record,
    /// which rejects the operation.
    static StoredOffer Required(LocalCall& call, int offerId) {
        StoredOffer offer(call, offerId);
        if (!offer) throw Rejection();
        return offer;
    }

    /// True if the profile has the offer, and the offer could be read as a `Record`.
    explicit operator bool() const { return static_cast<bool>(_record); }
    Record* operator->() { return &*_record; }
    Record& operator*() { return *_record; }

    /// Writes the changed offer into the profile, and copies all offers into the answer. Keys that the record
    /// doesn't know are kept.
    void SaveOfferToResponse() {
        OrderedMap<int, Json>& offers = _call.profile.GetRemote().GetOffers();
        Json saved = OfferJson(*_record);
        for (const auto& [key, value] : offers[_id].Members())
            if (!Record::Fields().Find(key)) saved.Set(key, value);
        offers[_id] = std::move(saved);
        _call.response.GetRemote().Offers = offers;
    }

private:
    LocalCall& _call;
    int _id;
    Maybe<Record> _record;
};
