#pragma once

#include "GameTest.h"
#include "config/StaticData.h"
#include "config/store/StaticDataResponse.h"
#include "core/GameLocalization.h"
#include "engine/core/LogRecorder.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/data/TemporaryFolder.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/UserLevelData.h"
#include "profile/UserRegisterData.h"
#include "profile/UserSettings.h"

#include <gmock/gmock.h>

/// Every draw is this share of its range.
class SameDraw : public RandomSource {
public:
    explicit SameDraw(double share)
        : _draw(static_cast<std::uint32_t>(share * 4294967295.0)) {}
    std::uint32_t Next() override { return _draw; }

private:
    std::uint32_t _draw;
};
inline void DrawAlways(double share) {
    Random::Replace(std::make_unique<SameDraw>(share));
}

/// A test with a player, and with an empty device: nothing is stored yet.
class ConfigTest : public GameTest {
protected:
    ConfigTest() {
        Preferences::Delete(StaticData::GRP_KEY);
        Game::User = Make<UserData>();
        Game::User->Init();
        Game::Localization = Make<GameLocalization>();
    }
    ~ConfigTest() override { Preferences::Delete(StaticData::GRP_KEY); }

    /// The configuration as it is packaged with the game.
    void LoadPackaged() {
        Game::Static = Make<StaticData>();
        const Promise<> loading = Game::Static->GetStaticData();
        while (loading.IsPending()) Engine::Frame();
        ASSERT_TRUE(loading.IsResolved()) << loading.Error().Text();
    }

    /// A configuration of a few tables: {"items": {"1": {"id": 1, …}}, "drops": …}.
    void Load(std::string_view files) {
        StaticDataResponse record;
        record.Files = ReadJson<StaticDataFiles>(files, {.file = "test"});
        Game::Static = Make<StaticData>();
        Game::Static->Load(std::move(record));
    }

    const TemporaryFolder folder;
    const Keep<LogRecorder> log = Make<LogRecorder>();
};
