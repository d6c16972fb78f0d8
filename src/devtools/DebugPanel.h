#pragma once

#include "engine/scene/Component.h"
#include "gameplay/bot/GameBot.h"

class BasicButton;
class InputField;
class Slider;

/// Buttons for developers, such as those that win a level or let a bot play it. Shown during a level in
/// builds that use the test server.
class DebugPanel : public Component {
    COMPONENT(DebugPanel, Component)
public:
    void SwitchDebugPanel();
    void StartLevel(int id);
    static void WinLevel();
    static void OnLose();

    void OnStart() override;
    void OnEnabled() override;

private:
    void StartLevelBy(int step);
    /// The bot of this kind for the present board. Null if no level is being played, or if a bot is already
    /// playing on this board.
    GameBot* BotOf(BotEnum type);
    void Watch(const Promise<>& botPlays);

    Ref<Object> Panel;
    Ref<Slider> TimeScaleSlider;
    Ref<InputField> LevelText;
    Ref<BasicButton> BtnLeft, BtnRight, BtnWin, BtnLose, BtnDebug, AddMoney;
    Ref<BasicButton> BtnBot, BtnBotMove, BtnBotNeural, BtnBotMoveNeural, BtnBotNeuralMatrix,
        BtnBotMoveNeuralMatrix;

    Keep<GameBot> _lastGameBot;
    Ref<PlayfieldView> _lastPlayField;
    Promise<> _botPlays;
};
