#pragma once

#include "engine/core/Random.h"
#include "engine/time/Engine.h"

#include <gtest/gtest.h>

/// A test that plays in an empty world of its own, with repeatable draws.
class EngineTest : public testing::Test {
protected:
    EngineTest() {
        Engine::Reset();
        Random::Seed(1);
    }
    ~EngineTest() override { Engine::Reset(); }
};
