#pragma once

#include <span>
#include <string_view>

/// What the stand-in server offers of one kind, and when.
struct OfferPlan {
    static constexpr int Never = 1'000'000;

    const char* type;
    int fromLevel;
    int days;     ///< it runs
    int restDays; ///< before its next run
    bool hasSideIcon;
    const char* record; ///< without type and times

    static std::span<const OfferPlan> All();
    /// Throws for a kind that has none.
    static const OfferPlan& Of(std::string_view type);
};
