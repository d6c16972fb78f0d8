/*
 * Builds each factory on its own and asks it for templates, colours or materials by enum value,
 * with a LogRecorder made first so that whatever is logged can be counted. Known values must give
 * something usable and leave the log empty. Values without an entry are asked for last, because
 * those requests do write to the log.
 */
#include "core/HudFactory.h"
#include "GameTest.h"
#include "core/CardCollectionsColorFactory.h"
#include "core/ChipType.h"
#include "engine/core/LogRecorder.h"
#include "engine/ui/Image.h"

using HudFactoryTest = GameTest;

TEST_F(HudFactoryTest, EveryKindHasItsIcon) {
    const auto log = Make<LogRecorder>();
    const auto factory = Make<HudFactory>();
    for (const EnumName& kind : EnumNames<ChipType>::List()) {
        const auto type = static_cast<ChipType>(kind.value);
        // These values are left out, so a new chip type needs a template with a picture or a place
        // in this list.
        if (type == ChipType::UNDEFINED || type == ChipType::NO_CHIP || type == ChipType::SCROLL_BORDER)
            continue;
        const Object* icon = factory->GetChipTemplate(type);
        ASSERT_TRUE(icon) << kind.name;
        EXPECT_TRUE(icon->Get<Image>()->GetPicture()) << kind.name;
    }
    Object* copy = Object::Copy(factory->GetBoostTemplate(BoostType::GLOVE));
    EXPECT_TRUE(copy->Active() && copy->Get<Image>()->GetPicture());
    EXPECT_EQ(log->lines.size(), 0u);
    EXPECT_EQ(factory->GetBoostTemplate(BoostType::UNDEFINED), nullptr);
    EXPECT_TRUE(log->Has("UNDEFINED"));
}

TEST_F(HudFactoryTest, CardCollectionsHaveColoursAndLetters) {
    const auto log = Make<LogRecorder>();
    const auto factory = Make<CardCollectionsColorFactory>();
    for (int color = 0; color < 4; ++color)
        EXPECT_NE(factory->GetTextMaterial(static_cast<CardCollectionColor>(color))->Name(), "");
    EXPECT_EQ(log->lines.size(), 0u);
    // 9 lies outside the range 0 to 3: both getters answer with an empty value, and the two calls
    // together log two warnings.
    EXPECT_EQ(factory->GetColor(static_cast<CardCollectionColor>(9)), Color());
    EXPECT_EQ(factory->GetTextMaterial(static_cast<CardCollectionColor>(9)), nullptr);
    EXPECT_EQ(log->Count(LogKind::Warning), 2);
}
