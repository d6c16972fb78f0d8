/*
 * Makes chance constant and fills Game::Static for the tests. LoadPackaged runs frames until the
 * promise for the packaged files settles, while Load reads a few tables from a string at once. The
 * stored group is deleted before and after each test, so that none inherits it.
 */
#include "config/ConfigTest.h"

#include "config/store/StaticDataResponse.h"
#include "core/GameLocalization.h"
#include "engine/data/Preferences.h"

namespace {
class SameDraw : public RandomSource {
public:
    // The share runs from 0 to 1: 0.5 gives 2147483647, and 1 the largest 32-bit number.
    explicit SameDraw(double share)
        : _draw(static_cast<std::uint32_t>(share * 4294967295.0)) {}
    std::uint32_t Next() override { return _draw; }

private:
    std::uint32_t _draw;
};
} // namespace

void DrawAlways(double share) {
    Random::Replace(std::make_unique<SameDraw>(share));
}

ConfigTest::ConfigTest() {
    Preferences::Delete(StaticData::GRP_KEY);
    Game::Localization = Make<GameLocalization>();
}

ConfigTest::~ConfigTest() {
    Preferences::Delete(StaticData::GRP_KEY);
}

void ConfigTest::LoadPackaged() {
    Game::Static = Make<StaticData>();
    const Promise<> loading = Game::Static->GetStaticData();
    while (loading.IsPending()) Engine::Frame();
    ASSERT_TRUE(loading.IsResolved()) << loading.Error().Text();
}

void ConfigTest::Load(std::string_view files) {
    StaticDataResponse record;
    record.Files = ReadJson<StaticDataFiles>(files, {.file = "test"});
    Game::Static = Make<StaticData>();
    Game::Static->Load(std::move(record));
}
