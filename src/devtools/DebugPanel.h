#pragma once

#include "engine/scene/Component.h"
#include "gameplay/bot/GameBot.h"

class BasicButton;
class InputField;
class Slider;

/// A developer's controls over the running level, in builds that talk to the test server: other levels,
/// winning and losing, the speed, and the bots.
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
    /// The one of the last tap, while its kind and its board are the same.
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
