#pragma once

#include "engine/core/Log.h"
#include "engine/core/Promise.h"

#include <gtest/gtest.h>

#include <algorithm>

/// A test fails when one of its promises was rejected with an error that nobody heard of, whatever its
/// fixture.
class UnheardErrors : public testing::EmptyTestEventListener {
public:
    UnheardErrors() {
        LogLines().Add([](const LogLine& line) {
            if (Tells(line)) _reported.push_back(line);
        });
    }
    static bool Tells(const LogLine& line) {
        return line.text.find("Promise Exception: ") != std::string::npos;
    }
    /// Errors that hold these words belong to the test.
    static void Expect(std::string words) { _expected.push_back(std::move(words)); }

    void OnTestStart(const testing::TestInfo&) override {
        _reported.clear();
        _expected.clear();
    }
    void OnTestEnd(const testing::TestInfo&) override {
        PromiseState::ReportUnheard(true);
        for (const LogLine& line : _reported) {
            const auto explains = [&](const std::string& words) {
                return line.text.find(words) != std::string::npos;
            };
            if (std::ranges::none_of(_expected, explains))
                ADD_FAILURE() << line.text << " [" << line.place << "]";
        }
    }

private:
    static inline std::vector<LogLine> _reported;
    static inline std::vector<std::string> _expected;
};
