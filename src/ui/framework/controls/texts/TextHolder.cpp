/*
 * Gives access to texts and icons that a template may leave unset. All reading and writing of
 * strings goes through two helpers: a missing text reads as an empty string, and writing to it
 * does nothing. Callers therefore can't tell a missing text from an empty one.
 */
#include "ui/framework/controls/texts/TextHolder.h"

#include "core/Util.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

COMPONENT_FIELDS(TextHolder, FIELD(_text));
COMPONENT_FIELDS(IconTextHolder, FIELD(_icon));
COMPONENT_FIELDS(CaptionedIconTextHolder, FIELD(_caption));
COMPONENT_FIELDS(CaptionedTextHolder, FIELD(_caption));

static std::string TextOf(const Text* text) {
    return text ? text->Get() : "";
}
static void Write(Text* text, const std::string& value) {
    if (text) text->Set(value);
}

std::string TextHolder::GetText() const {
    return TextOf(_text);
}
void TextHolder::SetText(const std::string& value) {
    Write(_text, value);
}
void TextHolder::SetTextActive(bool value) {
    Util::SetActive(_text.Get(), value);
}

// Unlike the texts, the icon is handed out as it is, so callers must expect null.
Image* IconTextHolder::Icon() const {
    return _icon;
}

std::string CaptionedIconTextHolder::Caption() const {
    return TextOf(_caption);
}
void CaptionedIconTextHolder::SetCaption(const std::string& value) {
    Write(_caption, value);
}

std::string CaptionedTextHolder::Caption() const {
    return TextOf(_caption);
}
void CaptionedTextHolder::SetCaption(const std::string& value) {
    Write(_caption, value);
}
