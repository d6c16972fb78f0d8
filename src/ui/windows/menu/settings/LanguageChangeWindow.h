#pragma once

#include "ui/framework/controls/lists/PrototypeList.h"
#include "ui/framework/windows/AbstractWindow.h"

class LanguageButton;
class Text;

/// Lists the available languages. If the player chooses another one, the game reloads.
class LanguageChangeWindow : public AbstractWindow {
    COMPONENT(LanguageChangeWindow, AbstractWindow)
public:
    static LanguageChangeWindow* Of();

private:
    void Init();
    void Choose(LanguageButton* chosen);

    Ref<Text> _title;
    Ref<LanguageButton> _languageButtonTemplate;
    PrototypeList<LanguageButton> _rows;
};
