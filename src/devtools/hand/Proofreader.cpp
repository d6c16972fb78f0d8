#include "devtools/hand/Proofreader.h"

#include "core/Game.h"
#include "core/GameLocalization.h"
#include "devtools/hand/Hand.h"
#include "engine/data/Regex.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Font.h"
#include "engine/draw/LineBreaks.h"
#include "engine/ui/RectMask.h"
#include "engine/ui/Text.h"
#include "foundation/Format.h"

namespace {
/// The share of a line's height by which a text may be higher than its box.
constexpr float SpareOfALine = 0.4f;
constexpr float SpareWidth = 2; ///< width by which a text may exceed its box, in canvas units

bool ShowsAKey(Text& text) {
    static const Regex key(R"((^|\s)@[a-z]+_|^@[a-z]+$|@\d)");
    return key.Matches(text.Get());
}

bool IsTooWide(Text& text) {
    return text.Letters().Size().x > text.Owner()->Size().x + SpareWidth;
}

bool IsTooHigh(Text& text) {
    const TextLayout& layout = text.Letters();
    return layout.Size().y > text.Owner()->Size().y + layout.FontSize() * Font::LineHeight() * SpareOfALine;
}

bool CutsAWord(Text& text) {
    const auto isCut = [](const TextLetter& last, const TextLetter& next) {
        return last.visible && next.visible && last.line != next.line && LineBreaks::CutsWord(last, next);
    };
    return std::ranges::adjacent_find(text.Letters().Letters(), isCut) != text.Letters().Letters().end();
}

/// True if a part of the text is outside the screen. Texts in a RectMask don't count, because it cuts off
/// texts on purpose.
bool LeavesTheScreen(Text& text) {
    const Object& object = *text.Owner();
    if (object.NearestAbove<RectMask>()) return false;
    const Rect ink = text.Letters().Bounds();
    const auto isOutside = [&](Vector2 corner) {
        const Vector3 share = Camera::Main().WorldToView(object.ToWorld(Vector3(corner.x, corner.y)));
        return share.x < 0 || share.x > 1 || share.y < 0 || share.y > 1;
    };
    return isOutside({ink.x, ink.y}) || isOutside({ink.Right(), ink.Top()});
}

/// True if this text is the answer "yes" and stands to the left of "no". All questions must have "no" on the
/// left.
bool IsAYesBeforeItsNo(Text& text) {
    if (!Game::Localization || text.Get() != Game::Localize("yes")) return false;
    const Vector3 yes = text.Owner()->Position();
    return std::ranges::any_of(Hand::Texts(), [&](const Text* other) {
        const Vector3 no = other->Owner()->Position();
        return other->Get() == Game::Localize("no") && no.x > yes.x && std::abs(no.y - yes.y) < 0.1f;
    });
}

struct Rule {
    const char* complaint;
    bool (*isBroken)(Text& text);
};
constexpr Rule Rules[] = {{"shows a key", ShowsAKey},
                          {"is wider than its box", IsTooWide},
                          {"is higher than its box", IsTooHigh},
                          {"has a word cut in two", CutsAWord},
                          {"leaves the screen", LeavesTheScreen},
                          {"stands left of No", IsAYesBeforeItsNo}};
} // namespace

std::vector<std::string> Proofreader::Faults() {
    std::vector<std::string> faults;
    for (Text* text : Hand::Texts())
        for (const Rule& rule : Rules)
            if (text->color.a > 0 && rule.isBroken(*text))
                faults.push_back(
                    Format("\"{}\" {}: {}", text->Get(), rule.complaint, Hand::PathOf(text->Owner())));
    return faults;
}
