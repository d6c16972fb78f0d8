/*
 * Plays levels without the menu: Play() chooses one, Begin() builds its board, and ShowEnd() adds
 * a screen whose button leads back to Play(). The sequence sits on the root's object and outlasts
 * the levels, while boards and end screens are listed in _scene and destroyed when the next level
 * begins.
 */
#include "flow/LevelSequence.h"

#include "config/StaticData.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "core/SoundManager.h"
#include "engine/data/Preferences.h"
#include "engine/data/Template.h"
#include "engine/time/DelayedCall.h"
#include "engine/ui/Text.h"
#include "flow/GameRoot.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/LevelsData.h"
#include "gameplay/level/PlayfieldView.h"
#include "gameplay/level/GameStats.h"
#include "ui/framework/controls/buttons/ButtonText.h"

COMPONENT_FIELDS(LevelSequence);
COMPONENT_FIELDS(LevelEnd, FIELD(_title), FIELD(_next));

void LevelEnd::Show(const std::string& title, const std::string& next) {
    _title->Set(title);
    _next->SetText(next);
}

namespace {
constexpr float SecondsBeforeEnd = 0.8f; ///< the last chips are on their way to the goals

/// Levels may ask for chips that this version doesn't have yet.
bool IsKnown(const LevelData& level) {
    const auto kinds = level.GetAllUniqChipTypes();
    // UNDEFINED and NO_CHIP pass without asking the factory. A level that lists no kinds passes
    // too.
    return std::all_of(kinds.begin(), kinds.end(), [](ChipType kind) {
        return kind == ChipType::UNDEFINED || kind == ChipType::NO_CHIP || ChipsFactory::Knows(kind);
    });
}
} // namespace

LevelSequence* LevelSequence::Open(int level) {
    GameRoot* root = GameRoot::Open();
    auto* sequence = root->Owner()->Add<LevelSequence>();
    // If level 7 was won last, Open() goes on with 8.
    sequence->_level = level > 0 ? level : Preferences::GetNumber(LastWonKey) + 1;
    return sequence;
}

LevelSequence* LevelSequence::Open(Keep<LevelData> level) {
    LevelSequence* sequence = Open(level->Id);
    // OnStart() prefers this level to the number once loading is over.
    sequence->_first = std::move(level);
    return sequence;
}

/// After the root, which has made everything that a level looks for.
void LevelSequence::OnStart() {
    Game::Locker = Template("Level/Locker").Make<Locker>(Owner());
    // Only fills a gap: a reader that was set before stays. This one reports both switches as on.
    if (!SoundPlayer::ReadSwitches)
        SoundPlayer::ReadSwitches = [] { return SoundPlayer::Switches{true, true}; };
    Game::GameLoadingPromise.Then(this, [this] {
        if (_first)
            Begin(_first);
        else
            Play(_level);
    });
}

void LevelSequence::Play(int level) {
    // If level 5 has unknown chips and 6 has none, Play(5) opens 6.
    Keep<LevelData> data = Game::Static->Levels->Get(level);
    while (data && !IsKnown(*data)) data = Game::Static->Levels->Get(++level);
    if (!data) data = Game::Static->Levels->Get(level = 1); // after the last one, from the beginning
    // Stores the level that really opens, because ShowEnd() saves this number and counts on from
    // it.
    _level = level;
    Begin(data);
}

void LevelSequence::Begin(const Keep<LevelData>& level) {
    // The list is emptied before its objects are destroyed. Entries can be null if their object is
    // gone already.
    for (const auto& part : std::exchange(_scene, {}))
        if (part) part->DestroyNow();
    _playfield = Template("Level/Playfield").Make<PlayfieldView>();
    _scene.emplace_back(_playfield->Owner());
    Game::CurrentLevelReactive = level;
    // Added before StartGame(), so that no end is missed. The delay is tied to the board, so a
    // board that is replaced meanwhile shows no end.
    _playfield->OnLevelEnd.Add(
        this, [this] { DelayedCall::Tied(_playfield, SecondsBeforeEnd, [this] { ShowEnd(); }); });
    // Play works on a clone, so its changes don't reach the configuration's level.
    _playfield->StartGame(Make<GameStats>(level->Clone()));
}

void LevelSequence::ShowEnd() {
    const bool isWin = _playfield->Stats()->Result == GameResult::WIN;
    // After the return to level 1 a lower number replaces the higher one, and the next start goes
    // on from there.
    if (isWin) Preferences::SetNumber(LastWonKey, _level);
    if (isWin && Game::Sound) Game::Sound->PlaySoundWinGame();
    auto* end = Template(isWin ? "Level/Won" : "Level/Lost").Make<LevelEnd>(Owner());
    _scene.emplace_back(end->Owner());
    if (isWin)
        end->Show(Game::Localize("level_n", {std::to_string(_level)}), Game::Localize("continue"));
    else
        end->Show(Game::Localize("out_of_moves"), Game::Localize("try_again"));
    // After a win of level 7 the button plays 8, after a loss 7 again.
    end->Next()->SetOnClick(this, [this, next = isWin ? _level + 1 : _level] { Play(next); });
}
