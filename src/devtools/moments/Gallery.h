/*
 * Declares the component that fills the gallery page; OnStart runs the four Fill methods and then
 * sets the remaining controls itself.
 */
#pragma once

#include "engine/scene/Object.h"
#include "ui/framework/controls/buttons/TabPages.h"

class BasicButton;
class ButtonCheckboxText;
class ButtonTextIcon;
class GameGoalView;
class LanguageButton;
class SettingsToggler;
class Text;
class TweenSliderFloat;

/// A page with buttons and other controls in their different states, for developers to look at:
///     ./play --shot controls.png Gallery/Controls
class ControlsGallery final : public Component {
    COMPONENT(ControlsGallery, Component)

public:
    void OnStart() override;

private:
    void FillButtons();
    void FillItems();
    void FillTabs();
    void FillPages();

    // These refs point to parts of the template. Nothing here creates them.
    Ref<ButtonTextIcon> _free;
    Ref<ButtonTextIcon> _locked;
    Ref<ButtonTextIcon> _price;
    Ref<Object> _items;
    // FillItems has four sample goals, so four views are the limit.
    std::vector<Ref<GameGoalView>> _goals;
    Ref<ButtonCheckboxText> _checked;
    Ref<ButtonCheckboxText> _unchecked;
    Ref<LanguageButton> _spoken;
    Ref<LanguageButton> _other;
    Ref<SettingsToggler> _on;
    Ref<SettingsToggler> _off;
    Ref<TweenSliderFloat> _bar;
    Ref<TweenSliderFloat> _fullBar;
    // FillTabs sets the titles first and calls Init last.
    TabPages _pages;
    Ref<Text> _arc;
    Ref<Text> _shine;
};
