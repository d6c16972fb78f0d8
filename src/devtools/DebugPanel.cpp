/*
 * Lets developers change the speed of time, start levels by number, end the present one and hand
 * the board to a bot. `OnStart` connects the buttons, and the actions on a running level first ask
 * `IsPlaying`. The number in `LevelText` is the starting point for the buttons to the left and
 * right. The last bot, its board and its promise are kept together, so that `BotOf` can reuse the
 * bot and refuse a second one while the first is at work.
 */
#include "devtools/DebugPanel.h"

#include "config/StaticData.h"
#include "config/levels/LevelsData.h"
#include "core/BuildSettings.h"
#include "core/Game.h"
#include "devtools/hand/Hand.h"
#include "devtools/moments/LevelMoment.h"
#include "engine/time/Clock.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Moment.h"
#include "engine/ui/Slider.h"
#include "flow/level/LevelRoad.h"
#include "gameplay/level/PlayfieldView.h"
#include "net/operations/TestOperations.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/controls/texts/FloatingText.h"

COMPONENT_FIELDS(DebugPanel, FIELD(Panel), FIELD(TimeScaleSlider), FIELD(LevelText), FIELD(BtnLeft),
                 FIELD(BtnRight), FIELD(BtnWin), FIELD(BtnLose), FIELD(BtnDebug), FIELD(BtnBot),
                 FIELD(BtnBotMove), FIELD(BtnBotNeural), FIELD(BtnBotMoveNeural), FIELD(BtnBotNeuralMatrix),
                 FIELD(BtnBotMoveNeuralMatrix), FIELD(AddMoney));

namespace {
// The order matters: the board must exist before it is asked for its stats, and the stats before
// it is asked whether it has finished.
bool IsPlaying() {
    return Game::CurrentLevelReactive && Game::PlayField && Game::PlayField->Stats() &&
           !Game::PlayField->IsFinished();
}
} // namespace

void DebugPanel::OnEnabled() {
    // Decides just about the button that opens the panel. `SwitchDebugPanel` checks the build
    // again, because it is public and can be called without the button.
    BtnDebug->Owner()->SetActive(BuildSettings::IsTest());
}

void DebugPanel::OnStart() {
    Panel->SetActive(false);
    BtnDebug->SetOnClick(this, &DebugPanel::SwitchDebugPanel);
    TimeScaleSlider->Changed.Add(this, &Clock::SetTimeScale);
    BtnLeft->SetOnClick(this, [this] { StartLevelBy(-1); });
    BtnRight->SetOnClick(this, [this] { StartLevelBy(1); });
    LevelText->EditEnded.Add(this, [this](const std::string&) {
        // Hiding the panel ends the typing, too.
        if (LevelText->Owner()->Active()) StartLevelBy(0);
    });
    BtnWin->SetOnClick([] { WinLevel(); });
    BtnLose->SetOnClick([] { OnLose(); });
    AddMoney->SetOnClick([] { SendAndApply(AddMoneyTestOperation()); });

    // Connects a pair of buttons, one for a whole game and one for a single move. `type` is
    // captured by value, since the handlers run long after this lambda has returned. A press does
    // nothing when `BotOf` gives null.
    const auto connect = [this](BotEnum type, BasicButton& play, BasicButton& move) {
        play.SetOnClick(this, [this, type] {
            if (GameBot* bot = BotOf(type)) Watch(bot->Play());
        });
        move.SetOnClick(this, [this, type] {
            if (GameBot* bot = BotOf(type)) Watch(bot->UserMove());
        });
    };
    connect(BotEnum::Regular, *BtnBot, *BtnBotMove);
    connect(BotEnum::Neural, *BtnBotNeural, *BtnBotMoveNeural);
    connect(BotEnum::NeuralMatrix, *BtnBotNeuralMatrix, *BtnBotMoveNeuralMatrix);
}

void DebugPanel::SwitchDebugPanel() {
    if (!BuildSettings::IsTest()) return;
    Panel->SetActive(!Panel->ActiveSelf());
    // Shows the level being played, or else the player's own level, and replaces a number that was
    // typed before.
    LevelText->SetSilently(
        std::to_string(Game::CurrentLevelReactive ? Game::CurrentLevelReactive->Id : Game::User->Level()));
}

void DebugPanel::StartLevelBy(int step) {
    constexpr std::int64_t most = 1'000'000;
    // The limits apply before the conversion to `int`, so neither it nor the step can overflow:
    // "5000000000" with step 1 gives 1000001. A text that isn't a number is ignored.
    if (std::int64_t id = 0; ParseInteger(LevelText->Get(), id))
        StartLevel(static_cast<int>(std::clamp(id, -most, most)) + step);
}

void DebugPanel::StartLevel(int id) {
    // Written even if there is no such level, so that the next press goes on from here. If 25 is
    // missing, the button to the right leads from 24 to 25 with a message, and then to 26.
    LevelText->SetSilently(std::to_string(id));
    if (const Keep<LevelData> level = Game::Static->Levels->Get(id))
        LevelRoad::PlayLevelTest(*level);
    else
        FloatingText::SpawnFloatingText(LevelText->Owner()->Position(), "Нет такого уровня");
}

void DebugPanel::WinLevel() {
    if (!IsPlaying()) return;
    GameStats& stats = *Game::PlayField->Stats();
    stats.ForceWin = true;
    // A bonus level ends with its moves and not with its goals, so the goals are left alone and
    // the moves are used up.
    if (stats.IsBonusLevel())
        // A move lowers `Moves` by 1, except in a level against the clock.
        stats.Moves = stats.LevelData->TimeLevel ? 0 : 1;
    else
        for (const auto& goal : stats.Goals()) goal->CurrentCount = goal->NeedCount();
    // Comes last, because the board must find the changed moves and goals when it handles the
    // move.
    Game::PlayField->OnMove(stats.IsBonusLevel());
}

void DebugPanel::OnLose() {
    if (!IsPlaying()) return;
    Game::PlayField->Stats()->Moves = 0;
    Game::PlayField->OnMove(false);
}

/// Hides the panel if the bot fails, because the panel would cover the window that may show the reason.
void DebugPanel::Watch(const Promise<>& botPlays) {
    // Kept so that `BotOf` can tell whether the bot is still playing.
    _botPlays = botPlays;
    botPlays.Catch(this, [this](const Failure& why) {
        LogWarning("The bot has stopped: " + why.Text());
        Panel->SetActive(false);
    });
}

GameBot* DebugPanel::BotOf(BotEnum type) {
    if (!IsPlaying()) return nullptr;
    // Compared before `_lastPlayField` is overwritten below. A promise still pending from a former
    // board doesn't block a bot on the new one.
    const bool isSameBoard = _lastPlayField == Game::PlayField;
    if (isSameBoard && _botPlays.IsPending()) return nullptr; // two bots would disturb each other's moves
    // On the same board `_lastGameBot` is already set, since the two fields are filled together.
    // So its type can be read, and the bot is replaced only if another kind is wanted.
    if (!isSameBoard || _lastGameBot->Type() != type)
        _lastGameBot = GameBot::CreateBot(Game::PlayField, type);
    _lastPlayField = Game::PlayField;
    return _lastGameBot;
}

static const Moment opened("Tools/DebugPanel", [] {
    LevelMoment::Packaged(24);
    BuildSettings::Instance().serverType = ServerTypeEnum::Test;
    // Starts the level again after the server type has changed, because `OnEnabled` reads that
    // setting when it decides whether to show the button tapped below.
    LevelRoad::PlayLevelTest(*Game::PlayField->Level());
    Hand::FollowLesson();
    Hand::Tap("BtnDebug");
});
