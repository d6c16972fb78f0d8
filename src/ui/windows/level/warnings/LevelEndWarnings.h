#pragma once

#include "ui/windows/level/panels/DisplayPanel.h"
#include "ui/windows/level/warnings/LevelEndConfirmDisplayConditions.h"

class Text;

/// One warning: a picture of what would be lost, and a sentence. Those that depend on the level are filled by
/// the classes of WarningLoaders.h.
class LevelEndPanel : public DisplayPanel {
    COMPONENT(LevelEndPanel, DisplayPanel)
public:
    LevelEndConfirmDisplayConditions::LevelEndPanel kind{};
    Ref<Text> desc;
};

/// Walks a player who wants to give up through what it would cost, by the panels below it. Each warning is
/// shown at most once, and never too late: endless lives may run out while the player reads.
class LevelEndWarnings : public Component {
    COMPONENT(LevelEndWarnings, Component)
public:
    using Warning = LevelEndConfirmDisplayConditions::LevelEndPanel;

    /// False when none is left; the last one then stays.
    bool ShowNext();
    void Clear() { _toCome.emplace(); }

private:
    std::optional<std::vector<Warning>> _toCome; ///< none before the first was asked for
};
