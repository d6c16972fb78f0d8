/*
 * Runs soup operations against a local profile: one and three bowls take 40 of 100 coins, while
 * three bowls fail at 29 coins and change nothing.
 */
#include "example/SoupOperations.h"
#include "service/local/LocalTest.h"

namespace {
class LocalSoup : public LocalTest {};
} // namespace

TEST_F(LocalSoup, IsGivenOnlyIfItIsPaidFor) {
    Check({{"enough coins",
            R"({"user":{"items":{"1":100}}})",
            {SoupGiveOperation(1), SoupGiveOperation(3)},
            R"({"user":{"items":{"1":60},"sett":{"soup":"{\"bowls\":4}"}}})"},
           {"too few coins",
            R"({"user":{"items":{"1":29}}})",
            {SoupGiveOperation(3)},
            "same",
            R"({"error":"Not enough item 1"})"}});
}
