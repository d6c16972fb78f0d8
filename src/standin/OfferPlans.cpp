/*
 * Holds the fixed table of offers and looks up its rows by type. Each row gives, in the order of
 * the fields in `OfferPlan`, the starting level, the days of a run, the days of rest, the side
 * icon and the offer's JSON text. The row "cp", for example, starts at level 22, runs for 2 days
 * and then rests for at least 27. Three neighbouring columns are plain numbers, so the compiler
 * accepts them in the wrong order, and it doesn't check the JSON either.
 */
#include "standin/OfferPlans.h"

#include <stdexcept>
#include <string>

// The numbers of items ("id") are explained by items.json, those of positions ("pos") by bank.json.
static constexpr OfferPlan plans[] = {
    // The starter set begins at a lower level than the tutorials in `StartLevelWindow`, because these
    // tutorials would delay the offer's window.
    {"sp", 7, 2, OfferPlan::Never, true, R"({"pos": 101, "sale": "-65%", "buy_limit": 1, "items": [
        {"id": 1, "cnt": 2000}, {"id": 10, "cnt": 2}, {"id": 11, "cnt": 2}, {"id": 12, "cnt": 1},
        {"id": 20, "cnt": 3}, {"id": 21, "cnt": 1}, {"id": 39, "cnt": 1}]})"},

    {"pb2", 11, 7, 0, false, R"({"pos": 102, "item": 1, "cnt": 1600, "th": {"cnt": 3000},
        "tsk": {"1": {"cnt": 200}, "2": {"cnt": 300}, "3": {"cnt": 450}, "4": {"cnt": 300}}})"},

    {"collect", 13, 3, 2, false, R"({"target_chip": 3, "init_reward": {"id": 33, "cnt": 1}, "thrs": {
        "1": {"need": 20, "reward": [{"id": 1, "cnt": 50}]},
        "2": {"need": 40, "reward": [{"id": 10, "cnt": 1}]},
        "3": {"need": 75, "reward": [{"id": 33, "cnt": 1}]},
        "4": {"need": 110, "reward": [{"id": 1, "cnt": 150}, {"id": 20, "cnt": 1}]},
        "5": {"need": 150, "reward": [{"id": 11, "cnt": 2}]},
        "6": {"need": 190, "reward": [{"id": 47, "cnt": 1}]},
        "7": {"need": 245, "reward": [{"id": 12, "cnt": 1}, {"id": 21, "cnt": 1}, {"id": 34, "cnt": 1}]},
        "8": {"need": 335, "reward": [{"id": 1, "cnt": 2500}]}}})"},

    {"fa", 15, 5, 2, false, R"({"pos": 103, "pos2": 104, "buy_limit": 2, "money_limit": 300,
        "items": [{"id": 25, "cnt": 1}, {"id": 1, "cnt": 2200}, {"id": 20, "cnt": 2}, {"id": 34, "cnt": 1}],
        "items2": [{"id": 25, "cnt": 1}, {"id": 1, "cnt": 1100}, {"id": 20, "cnt": 1}]})"},

    {"ladder", 17, 3, 3, true, R"({"return_idx": 3, "availible_item_id": 0, "th": {
        "1": {"items": [{"id": 1, "cnt": 50}]},
        "2": {"items": [{"id": 10, "cnt": 1}, {"id": 33, "cnt": 1}]},
        "3": {"pos": 111},
        "4": {"drop": 3},
        "5": {"items": [{"id": 1, "cnt": 200}, {"id": 11, "cnt": 1}, {"id": 36, "cnt": 1}]},
        "6": {"pos": 112},
        "7": {"drop": 6}}})"},

    {"bp", 20, 2, 6, false, R"({"pos": 106, "sale": "-25%", "buy_limit": 1, "money_limit": 1500, "items": [
        {"id": 1, "cnt": 1500}, {"id": 10, "cnt": 3}, {"id": 11, "cnt": 3}, {"id": 12, "cnt": 2}]})"},

    {"cp", 22, 2, 27, false, R"({"pos": 107, "buy_limit": 1, "pre_boost": 0, "items": [
        {"id": 1, "cnt": 3000}, {"id": 46, "cnt": 1}, {"id": 47, "cnt": 1}, {"id": 48, "cnt": 1},
        {"id": 20, "cnt": 2}, {"id": 21, "cnt": 2}, {"id": 22, "cnt": 2}]})"},

    {"frnd3", 24, 5, OfferPlan::Never, true,
     R"({"need": 3, "pneed": 0, "prg": 0, "fits": [{"id": 1, "cnt": 200}],
        "rits": [{"id": 1, "cnt": 1000}, {"id": 12, "cnt": 2}, {"id": 39, "cnt": 1}]})"},

    {"noads", 30, 3650, OfferPlan::Never, false, R"({"pos": 121, "pos2": 122, "day_show": 0})"},

    {"to", 32, 2, 5, true, R"({"bank": {
        "1": {"pos": 131, "buy_limit": 2, "team_item": 33},
        "2": {"pos": 132, "buy_limit": 1, "team_item": 38},
        "3": {"pos": 133, "buy_limit": 1, "team_item": 34}}})"},

    {"bt", 35, 2, 6, false, R"({"pos": 108, "sale": "-10%", "buy_limit": 1, "items": [
        {"id": 1, "cnt": 4500}, {"id": 10, "cnt": 3}, {"id": 11, "cnt": 3}, {"id": 12, "cnt": 3},
        {"id": 20, "cnt": 3}, {"id": 23, "cnt": 3}, {"id": 24, "cnt": 3}]})"},

    {"eg", 38, 2, 27, false, R"({"pos": 109, "buy_limit": 1, "pre_boost": 0, "items": [
        {"id": 1, "cnt": 1600}, {"id": 46, "cnt": 1}, {"id": 47, "cnt": 1}, {"id": 48, "cnt": 1},
        {"id": 34, "cnt": 1}]})"},

    {"frnd", 45, 7, 14, true, R"({"need": 5, "pneed": 0, "prg": 0, "fits": [{"id": 34, "cnt": 1}],
        "rits": [{"id": 1, "cnt": 2500}]})"},

    // The island set is handed out when a player joins the island party.
    {"caribbean", OfferPlan::Never, 2, 0, true,
     R"({"pos": 110, "items": [{"id": 92, "cnt": 15}, {"id": 1, "cnt": 500},
         {"id": 11, "cnt": 1}, {"id": 20, "cnt": 2}, {"id": 35, "cnt": 1}]})"},
};

// Stops the build when two rows share a type. `Of` returns the first match, so a second row of the
// same type could never be found by it.
static_assert(std::ranges::all_of(plans,
                                  [](const OfferPlan& plan) {
                                      // The conversion makes the count below compare texts. Two
                                      // `const char*` would be compared by address, and equal
                                      // types could go unnoticed.
                                      const std::string_view type = plan.type;
                                      // Each row also counts itself, so 1 means unique and 2 a
                                      // duplicate.
                                      return std::ranges::count(plans, type, &OfferPlan::type) == 1;
                                  }),
              "Each type has one row");

// The span refers to constant data that exists for the whole run of the program, so callers may
// keep it. Rows come in the order of the table, at present by rising starting level.
std::span<const OfferPlan> OfferPlan::All() {
    return plans;
}

// The whole text has to match, including upper and lower case: "frnd" doesn't find "frnd3". The
// result refers to the table itself and stays valid. The search doesn't depend on the order of the
// rows.
const OfferPlan& OfferPlan::Of(std::string_view type) {
    for (const OfferPlan& plan : plans)
        if (plan.type == type) return plan;
    // Reached for an empty type as well, because no row has one. Callers that pass on a type from
    // elsewhere have to expect this exception, as there is no null result to test.
    throw std::invalid_argument("No offer of the type " + std::string(type));
}
