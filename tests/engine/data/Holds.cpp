/*
 * Walks two JSON values side by side and reports the first place where they differ, as a test
 * result. With {"a":[1,5]} against an expected {"a":[1,2]} the message is ".a.1 is 5, not 2".
 */
#include "engine/data/Holds.h"

#include <cmath>

/// Empty if there is none.
static std::string FirstDifference(const Json& actual, const Json& expected, const std::string& path) {
    std::string found;
    if (expected.IsMap() && actual.IsMap()) {
        for (const auto& [key, value] : expected.Members())
            if (found.empty()) found = FirstDifference(actual[key], value, path + "." + key);
    } else if (expected.IsList() && actual.IsList() && expected.Count() == actual.Count()) {
        for (std::size_t i = 0; i < expected.Count() && found.empty(); ++i)
            found = FirstDifference(actual[i], expected[i], path + "." + std::to_string(i));
    } else {
        // Lists of unequal length also end up here and are printed whole. Numbers are compared as
        // reals, so 0.3333 passes for 0.333, while other values must be equal.
        const bool areNumbers = expected.Type() == JsonType::Number && actual.Type() == JsonType::Number;
        if (areNumbers ? std::abs(expected.Real() - actual.Real()) > 0.001 : expected != actual)
            found = path + " is " + actual.Print() + ", not " + expected.Print();
    }
    return found;
}

testing::AssertionResult Holds(const Json& actual, std::string_view expected) {
    const std::string difference = FirstDifference(actual, Json::Parse(expected), "");
    return difference.empty() ? testing::AssertionSuccess() : testing::AssertionFailure() << difference;
}
