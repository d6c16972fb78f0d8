/*
 * Runs the loop of levels. Open adds the component to the game root and notes which level to play;
 * OnStart later loads texts and levels and begins. Play picks a level whose chips are known, Begin
 * replaces the previous scene with a new one, and ShowEnd opens a window whose button leads back
 * to Play.
 */
#include "gameplay/show/LevelSequence.h"

#include "core/Game.h"
#include "core/GameLocalization.h"
#include "core/GameRoot.h"
#include "core/Locker.h"
#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Preferences.h"
#include "engine/data/Records.h"
#include "engine/data/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "foundation/SoundManager.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/PlayfieldView.h"
#include "gameplay/show/LevelPanel.h"

COMPONENT_FIELDS(LevelSequence);

namespace {
std::string ReadStatic(const std::string& name) {
    return Files::ReadText(Folders::Asset("Static/grp_1/" + name + ".json"));
}

struct Texts {
    OrderedMap<std::string, std::string> lang;
    RECORD(Texts);
};
RECORD_FIELDS(Texts, FIELD(lang));

void LoadTexts() {
    // The locale must be settled first, because the name of the text file is built from it.
    GameLocalization::Locale = GameLocalization::GetValidLocale();
    Texts texts;
    std::string error;
    const std::string file = "lang_" + GameLocalization::Locale;
    if (!ReadJson(ReadStatic(file), texts, error, {.file = file})) LogError("No texts: " + error);
    Game::Localization = Make<GameLocalization>();
    Game::Localization->Load(texts.lang);
}

/// What a hit on each kind of chip is worth to things that fly to their target.
struct FlyingTarget {
    int id = 0;
    OrderedMap<std::string, int> weights;
    RECORD(FlyingTarget);
};
RECORD_FIELDS(FlyingTarget, FIELD(id), FIELD(weights));
using FlyingTargets = OrderedMap<std::string, FlyingTarget>;

// The file is read on the first call and kept. If reading fails, the error is logged and play goes
// on.
const FlyingTargets& ReadFlyingTargets() {
    static const FlyingTargets targets = [] {
        FlyingTargets read;
        std::string error;
        if (!ReadJson(ReadStatic("propeller_weights"), read, error, {.file = "propeller_weights"}))
            LogError("Propellers fly anywhere: " + error);
        return read;
    }();
    return targets;
}

/// Levels may ask for chips that this version doesn't have yet.
bool IsKnown(const LevelData& level) {
    const auto kinds = level.GetAllUniqChipTypes();
    return std::all_of(kinds.begin(), kinds.end(), [](ChipType kind) {
        return kind == ChipType::UNDEFINED || kind == ChipType::NO_CHIP || ChipsFactory::Knows(kind);
    });
}

// Looks for the key's own weight, then the kind's "default", and gives 0 if neither exists or the
// kind has no entry.
int WeightOf(ChipType type, const std::string& key) {
    const FlyingTarget* target = ReadFlyingTargets().Find(std::to_string(static_cast<int>(type)));
    if (!target) return 0;
    const int* weight = target->weights.Find(key);
    if (!weight) weight = target->weights.Find("default");
    return weight ? *weight : 0;
}
} // namespace

LevelSequence* LevelSequence::Open(int level) {
    GameRoot* root = GameRoot::Open();
    auto* sequence = root->Owner()->Add<LevelSequence>();
    // Zero or less means the level after the last one won: with 4 stored, level 5 opens.
    sequence->_level = level > 0 ? level : Preferences::GetNumber(LastWonKey) + 1;
    return sequence;
}

LevelSequence* LevelSequence::Open(Keep<LevelData> level) {
    LevelSequence* sequence = Open(level->Id);
    // OnStart has not run yet, so it finds this level and begins it directly, without the search
    // for known chips in Play.
    sequence->_first = std::move(level);
    return sequence;
}

/// After the root, which has made everything that a level looks for.
void LevelSequence::OnStart() {
    Game::Locker = Template("Level/Locker").Make<Locker>(Owner());
    // A function that was set earlier stays in place, here and for the sound switches.
    if (!ChipBaseView::ReadPropellerWeight) ChipBaseView::ReadPropellerWeight = &WeightOf;
    if (!SoundPlayer::ReadSwitches)
        SoundPlayer::ReadSwitches = [] { return SoundPlayer::Switches{true, true}; };
    LoadTexts();
    _levels = Make<LevelsData>(LevelsData::ReadLines(ReadStatic("levels_split")));
    if (_first)
        Begin(_first);
    else
        Play(_level);
}

void LevelSequence::Play(int level) {
    // Moves on past levels with unknown chips. If 7 has one and 8 has none, Play(7) begins 8, and
    // _level becomes 8 so that the win is stored under the right number.
    Keep<LevelData> data = _levels->Get(level);
    while (data && !IsKnown(*data)) data = _levels->Get(++level);
    if (!data) data = _levels->Get(level = 1); // after the last one, from the beginning
    _level = level;
    Begin(data);
}

void LevelSequence::Begin(const Keep<LevelData>& level) {
    // The list is emptied before its parts are destroyed, and parts that are already gone are
    // skipped.
    for (const auto& part : std::exchange(_scene, {}))
        if (part) part->DestroyNow();
    _scene.emplace_back(Template("Level/Background").Make());
    _playfield = Template("Level/Playfield").Make<PlayfieldView>();
    _scene.emplace_back(_playfield->Owner());
    Game::CurrentLevelReactive = level;
    // Subscribed before the start, so that an end of the level finds its listener.
    _playfield->OnLevelEnd.Add(this, &LevelSequence::ShowEnd);
    // The stats work on a clone, which leaves the packaged level as it was for another try.
    _playfield->StartGame(Make<GameStats>(level->Clone()));

    auto* panel = Template("Level/LevelPanel").Make<LevelPanel>(Owner());
    // Must follow StartGame, because the panel reads the playfield's stats at once.
    panel->Show(_playfield);
    _scene.emplace_back(panel->Owner());
}

void LevelSequence::ShowEnd() {
    const bool isWin = _playfield->Stats()->Result == GameResult::WIN;
    // Stores the latest win, not the highest: winning level 3 after level 8 leaves 3.
    if (isWin) Preferences::SetNumber(LastWonKey, _level);
    if (isWin && Game::Sound) Game::Sound->PlaySoundWinGame();
    Object* window = Template(isWin ? "Level/Won" : "Level/Lost").Make(Owner());
    // As part of the scene, the window goes away when the next level begins.
    _scene.emplace_back(window);
    // After winning level 5 the button plays 6; after losing it, 5 again.
    const int next = isWin ? _level + 1 : _level;
    window->FindBelow("Title")->Get<Text>()->Set(isWin ? Game::Localize("level_n", {std::to_string(_level)})
                                                       : Game::Localize("out_of_moves"));
    Object* button = window->FindBelow("Next");
    button->FindBelow("Label")->Get<Text>()->Set(Game::Localize(isWin ? "continue" : "try_again"));
    button->Get<Button>()->OnClick(this, [this, next] { Play(next); });
}
