#include "engine/draw/LineBreaks.h"

#include "engine/draw/Font.h"
#include "engine/draw/TextLayout.h"

#include <string_view>

namespace {
bool IsKatakana(char32_t letter) {
    return letter >= 0x30A1 && letter < 0x3100;
}
bool IsHiragana(char32_t letter) {
    return letter >= 0x3041 && letter < 0x30A0;
}
/// True for most Chinese, Japanese and Korean letters and most emoji: a line may break beside them without a
/// space.
bool IsWordByItself(const TextLetter& letter) {
    return (letter.letter >= 0x2E80 && letter.letter < 0xD7FF) ||
           (letter.letter >= 0xFF01 && letter.letter < 0xFFF0) ||
           (letter.letter >= 0x1F000 && letter.sign != Font::Nothing &&
            Font::Main().Measure(letter.sign).isPainted);
}
bool IsOneOf(std::u32string_view letters, char32_t letter) {
    return letters.find(letter) != letters.npos;
}
/// True for most letters that belong to the one before them, such as punctuation, closing brackets and small
/// Japanese letters.
bool Closes(char32_t letter) {
    return IsOneOf(U"、。，．・：；？！‼⁇⁈⁉ー—―」』）】〕〉》］｝〟…‥々〻ゝゞヽヾぁぃぅぇぉっゃゅょゎゕゖァィ"
                   U"ゥェォッャュョヮヵヶ｡､･｣ｰ"
                   U"!?.,:;)]}%”’»",
                   letter);
}
/// True for letters before which MayBreakBetween allows no break, such as a closing bracket or "%".
bool ClingsToTheLast(char32_t letter) {
    return Closes(letter) || IsOneOf(U"〜～–％‰°℃℉′″゛゜ﾞﾟｧｨｩｪｫｬｭｮｯ", letter);
}
/// True for letters after which MayBreakBetween allows no break, such as an opening bracket or "$".
bool ClingsToTheNext(char32_t letter) {
    return IsOneOf(U"「『（【〔〈《［｛｢〝([{“‘«„¥￥$＄#＃", letter);
}
} // namespace

bool LineBreaks::IsSpace(char32_t letter) {
    return letter == ' ' || letter == '\t' || letter == 0x3000;
}

bool LineBreaks::IsAlphabetic(char32_t letter) {
    return ((letter | 0x20) >= 'a' && (letter | 0x20) <= 'z') || (letter >= 0xC0 && letter < 0x530);
}

bool LineBreaks::JoinsWords(char32_t letter) {
    return letter == '-' || letter == '_';
}

bool LineBreaks::MayBreakBetween(const TextLetter& last, const TextLetter& next) {
    return next.sign != Font::Nothing && (IsWordByItself(last) || IsWordByItself(next)) &&
           !ClingsToTheNext(last.letter) && !ClingsToTheLast(next.letter);
}

/// Guesses where a Japanese word begins, mostly where another kind of letter follows hiragana.
bool LineBreaks::BeginsWord(const TextLetter& last, const TextLetter& next) {
    if (IsOneOf(U"、。！？…を", last.letter)) return true;
    const auto isEnding = [](char32_t letter) {
        return IsHiragana(letter) && letter != U'お' && letter != U'ご';
    };
    return !isEnding(next.letter) &&
           (isEnding(last.letter) || (Closes(last.letter) && !IsKatakana(last.letter)));
}

bool LineBreaks::CutsWord(const TextLetter& last, const TextLetter& next) {
    if (IsSpace(last.letter) || JoinsWords(last.letter)) return false;
    return !MayBreakBetween(last, next) || (IsKatakana(last.letter) && IsKatakana(next.letter)) ||
           (IsHiragana(next.letter) && !BeginsWord(last, next));
}
