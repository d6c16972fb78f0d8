#pragma once

#include "GameTest.h"
#include "config/StaticData.h"
#include "engine/core/LogRecorder.h"
#include "engine/data/TemporaryFolder.h"

#include <gmock/gmock.h>

/// Every draw is this share of its range.
void DrawAlways(double share);

/// A test with an empty device: nothing is stored yet.
class ConfigTest : public GameTest {
protected:
    ConfigTest();
    ~ConfigTest() override;

    /// The configuration as it is packaged with the game.
    static void LoadPackaged();
    /// A configuration of a few tables: {"items": {"1": {"id": 1, …}}, "drops": …}.
    static void Load(std::string_view files);

    /// A small one of many tables (see SmallConfig.cpp), at the time Now.
    static void LoadSmall();
    static constexpr std::int64_t Now = 100000;

    const TemporaryFolder folder;
    const Keep<LogRecorder> log = Make<LogRecorder>();
};
