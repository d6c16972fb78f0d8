#pragma once

#include "engine/scene/Component.h"

#include <string>

class Image;
class Text;

// Components that give code access to a text of a template. Some of them also know an icon or a caption
// beside the text.

class TextHolder : public Component {
    COMPONENT(TextHolder, Component)
public:
    std::string GetText() const;
    void SetText(const std::string& value);
    void SetTextActive(bool value);

protected:
    Ref<Text> _text;
};

class IconTextHolder : public TextHolder {
    COMPONENT(IconTextHolder, TextHolder)
public:
    Image* Icon() const;

private:
    Ref<Image> _icon;
};

class CaptionedIconTextHolder : public IconTextHolder {
    COMPONENT(CaptionedIconTextHolder, IconTextHolder)
public:
    std::string Caption() const;
    void SetCaption(const std::string& value);

private:
    Ref<Text> _caption;
};

class CaptionedTextHolder : public TextHolder {
    COMPONENT(CaptionedTextHolder, TextHolder)
public:
    std::string Caption() const;
    void SetCaption(const std::string& value);

private:
    Ref<Text> _caption;
};
