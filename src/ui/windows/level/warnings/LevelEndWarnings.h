#pragma once

#include "ui/windows/level/panels/DisplayPanel.h"
#include "ui/windows/level/warnings/LevelEndConfirmDisplayConditions.h"

class Text;

/// One warning: a picture and a sentence. The classes in WarningLoaders.h fill in the warnings that depend on
/// the running level.
class LevelEndPanel : public DisplayPanel {
    COMPONENT(LevelEndPanel, DisplayPanel)
public:
    LevelEndConfirmDisplayConditions::LevelEndPanel kind{};
    Ref<Text> desc;
    Ref<Object> newMouse; ///< a mouse that pops in, unless an earlier warning has already shown one
};

/// Shows the warnings against giving up a level, one after another. Each LevelEndPanel below this object is
/// one warning.
class LevelEndWarnings : public Component {
    COMPONENT(LevelEndWarnings, Component)
public:
    using Warning = LevelEndConfirmDisplayConditions::LevelEndPanel;

    /// Shows the next warning that applies. False if there is none; the last warning then stays visible.
    bool ShowNext();
    void Clear() { _toCome.emplace(); }

private:
    /// Warnings that can still be shown; unset at first.
    std::optional<std::vector<Warning>> _toCome;
    bool _hasMouse = false; ///< true once a mouse has popped in
};
