#pragma once

#include "engine/scene/Object.h"
#include "engine/time/Tween.h"
#include "ui/hud/IItemDropAnimated.h"

class BasicButton;
class Button;
class Image;
class Text;

/// A button of the menu's tab bar. While its tab is selected, the icon is lifted and the tab's name is shown.
class MenuButtonSliderItem : public Component, public IItemDropAnimated {
    COMPONENT(MenuButtonSliderItem, Component)
public:
    static constexpr float FADE_DURATION = 0.2f;

    void Init(float width, Callback<> onClick);
    float Width() const { return Owner()->Size().x; }
    void SetWidth(float width) { Owner()->SetWidth(width); }
    bool IsSelected() const { return _isSelected; }
    void SetSelected(bool selected);

    ::Button* Button() const;
    Image* ButtonImage() const;
    BasicButton* ButtonImageButton() const;

    void OnItemDropArrival() override;
    Vector3 GetPositionGlobal() const override { return _iconContainer->Position(); }

    void OnCreated() override;

private:
    Ref<::Button> _button;
    Ref<Text> _text;
    Ref<Object> _iconContainer;
    Ref<BasicButton> _iconBtn;
    Ref<Object> _selectedIconTarget; ///< position and scale of the icon while the button is selected
    std::string _localeTextKey;

    bool _isSelected = false;
    Vector2 _defaultAnchorPosition;
    Tween _sequence;
};
