// Commands of the developers' console.

#include "config/StaticData.h"
#include "config/levels/LevelsData.h"
#include "core/GameLocalization.h"
#include "devtools/editor/LevelEditor.h"
#include "engine/device/Console.h"
#include "engine/scene/Scene.h"
#include "foundation/Format.h"
#include "gameplay/bot/BotPlayfieldView.h"
#include "gameplay/bot/GameBot.h"
#include "gameplay/level/UserLevelData.h"
#include "net/operations/TestOperations.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "profile/locations/UserLocation.h"
#include "service/MobileServiceProvider.h"
#include "service/local/LocalServiceProvider.h"

namespace {
// Shared by the three commands for the pass. `data` holds whatever the action needs: a score, a
// Unix time, or 1 and 0 for true and false. The call returns before the answer is there, so a
// failure can't be thrown to the caller and goes to the log.
void PassCheatSend(PassCheatAction action, std::int64_t data) {
    PassCheatOperation::Request request;
    request.Type = "cafe";
    request.CheatAction = action;
    request.Data = data;
    SendAndApply(PassCheatOperation(std::move(request))).Catch([](const Failure& why) {
        LogWarning(why.Text());
    });
}

void SetLocale(const std::string& locale) {
    // Both checks come before the first change, so a refused command leaves the language as it
    // was. The code must match an entry of the list exactly, including its case.
    if (std::ranges::count(GameLocalization::AvailableLangs, locale) == 0)
        throw std::invalid_argument("There is no language \"" + locale + "\"");
    if (Scene::First<LevelEditor>())
        throw std::invalid_argument("The language can't change while a level is edited");
    // Stored before the reload, so that the reload already finds the new language.
    GameLocalization::DEBUG_LOCALE_KEY = locale;
    Game::Reload(false, false);
}

/// Moves the player to this level.
void SetLevel(int level) {
    if (!Game::Static->Levels->Get(level)) throw std::invalid_argument(Format("There is no level {}", level));
    // The change is made in the data of the local provider and in the loaded profile, so both must
    // exist.
    if (!Game::IsLoaded || !MobileServiceProvider::Current())
        throw std::invalid_argument("There is no player yet");
    LocalServiceProvider& device = *MobileServiceProvider::Current()->Local;
    // A copy, not a reference: `record` below changes `device.Data` in place, and `CountGains`
    // needs the state from before to compare with.
    const BaseApiResponse before = device.Data;
    ServerLevelData& record = device.Data.GetLevelData();
    record.LevelId = level;
    device.CountGains(before);
    device.Commit();
    // The loaded profile is updated from the same record, or it would keep the former level until
    // it is loaded again. The main buttons come last, because they depend on the profile.
    Game::User->LevelData->Update(&record);
    UserLocation::UpdateMainButtons();
}

/// Lets the bot play each of these levels `games` times, except bonus levels, and logs the win rates.
void PlayLevels(int first, int last, int games) {
    std::vector<Keep<LevelData>> levels;
    // Numbers without a level are skipped, so a range may have gaps. If `first` is greater than
    // `last`, the list stays empty and the check below refuses the command.
    for (int id = first; id <= last; ++id)
        if (const Keep<LevelData> level = Game::Static->Levels->Get(id))
            levels.push_back(GameBot::WithoutClock(*level));
    if (levels.empty() || games < 1) throw std::invalid_argument("There is nothing to play");
    GameBot::Play(std::move(levels), games, false);
}

// The array exists for its initializers, which register the commands while the program starts; its
// values aren't read here. The parameters of each lambda are the command's arguments, so
// `bot_levels` takes three whole numbers and `lang` takes a text.
const bool added[] = {
    Console::Add({"pass_score", "Задать кол-во набранных очков"},
                 [](int score) { PassCheatSend(PassCheatAction::Scores, score); }),
    Console::Add({"pass_endtime", "Задать время завершения", "/ Время в формате unix timestamp"},
                 [](std::int64_t time) { PassCheatSend(PassCheatAction::EndTime, time); }),
    Console::Add({"pass_active", "Задать активность премиум пропуска", "/ true, false"},
                 [](bool isActive) { PassCheatSend(PassCheatAction::Active, isActive); }),
    Console::Add({"lang", "Изменить язык приложения", "/ Код страны в формате ISO: ru, en, es, de, ja, ..."},
                 [](const std::string& locale) { SetLocale(locale); }),
    Console::Add({"set_level", "Change user level"}, [](int level) { SetLevel(level); }),
    Console::Add({"bot_levels", "The bot plays levels in a row", "/ the first, the last, how often each"},
                 [](int first, int last, int games) { PlayLevels(first, last, games); }),
    Console::Add({"waits", "Where flows wait, when nothing goes on"},
                 [] { LogMessage(PromiseState::WhereFlowsWait()); }),
    Console::Add({"bot_reports", "Keep the moves that it makes then in doc/BotNeural", "/ true, false"},
                 [](bool isOn) { BotPlayfieldView::NeedSaveBotData = isOn; }),
};
} // namespace
