#pragma once

#include "engine/scene/Object.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/LevelsData.h"

class PlayfieldView;

/// Plays the packaged levels one after the other: it opens one, shows how it ended, and goes on to the next
/// or tries again. The way into a level until the game has its menu.
class LevelSequence : public Component {
    COMPONENT(LevelSequence, Component)
public:
    /// Puts up the game's scene with this level, or the one after the last that was won. It begins with the
    /// next frame.
    static LevelSequence* Open(int level = 0);
    /// The same with a level that is not among the packaged ones.
    static LevelSequence* Open(Keep<LevelData> level);

    void Play(int level);
    /// There once the level has begun.
    PlayfieldView* Playfield() const { return _playfield; }
    int Level() const { return _level; }

    void OnStart() override;

private:
    static constexpr const char* LastWonKey = "last_won_level";

    void Begin(const Keep<LevelData>& level);
    void ShowEnd();

    Keep<LevelsData> _levels;
    int _level = 0;
    Keep<LevelData> _first;
    Ref<PlayfieldView> _playfield;
    std::vector<Ref<Object>> _scene;
};
