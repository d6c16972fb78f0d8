#pragma once

#include <span>
#include <string_view>

/// What the stand-in server offers as one kind of offer, from which level, for how long and how often.
struct OfferPlan {
    static constexpr int Never = 1'000'000;

    const char* type;
    int fromLevel;
    int days;     ///< the planned length of a run of the offer
    int restDays; ///< the planned minimum time between two runs
    bool hasSideIcon;
    const char* record; ///< the offer's JSON text, without its type and times

    static std::span<const OfferPlan> All();
    /// The plan for offers of this type. Throws std::invalid_argument if there is none.
    static const OfferPlan& Of(std::string_view type);
};
