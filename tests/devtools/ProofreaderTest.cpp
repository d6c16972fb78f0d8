/*
 * Puts one text after another into a box of the same size and checks what Proofreader finds on the
 * screen: keys left untranslated, text too wide or too high, cut words and boxes beyond the edge.
 */
#include "devtools/hand/Proofreader.h"
#include "engine/ui/InterfaceTest.h"
#include "engine/ui/Text.h"

#include <gmock/gmock.h>

using ProofreaderTest = InterfaceTest;

TEST_F(ProofreaderTest, SaysWhatIsWrongWithAText) {
    // Without a complaint no fault may be found. An @ inside a word, as in the address, is no key;
    // one that begins a word is.
    const struct {
        const char* words;
        float x;
        bool wraps;
        const char* complaint;
    } cases[] = {
        {"Two short lines", 0, true, nullptr},
        {"me@cafe.org", 0, false, nullptr},
        {"@btn_play", 0, true, "shows a key"},
        {"Level @1", 0, true, "shows a key"},
        {"Much more than a line holds", 0, false, "is wider than its box"},
        {"Much more than the two lines of this box can ever hold", 0, true, "is higher than its box"},
        {"Confectioneryworkshop", 0, true, "has a word cut in two"},
        {"At the edge", 340, true, "leaves the screen"},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(row.words);
        Object* box = Box("Caption", canvas, {row.x, 0}, {200, 60});
        Text* text = box->Add<Text>();
        text->SetWrap(row.wraps);
        text->Set(row.words);
        Engine::Frame();
        if (row.complaint)
            EXPECT_THAT(Proofreader::Faults(), testing::ElementsAre(testing::HasSubstr(row.complaint)));
        else
            EXPECT_THAT(Proofreader::Faults(), testing::IsEmpty());
        // Faults looks over whatever is on the screen, so a box left behind would add its fault to
        // the next row.
        box->DestroyNow();
    }
}
