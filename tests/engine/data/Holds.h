#pragma once

#include "engine/data/Json.h"

#include <gtest/gtest.h>

/// Is all of `expected` in `actual`? Maps may have more keys, null stands for an absent one, lists are whole,
/// and fractions count to three places.
testing::AssertionResult Holds(const Json& actual, std::string_view expected);
