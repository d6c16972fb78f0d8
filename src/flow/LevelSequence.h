#pragma once

#include "engine/scene/Object.h"
#include "gameplay/level/GameStats.h"

class ButtonText;
class PlayfieldView;
class Text;

/// Says how a level ended, with a button that leads on.
class LevelEnd : public Component {
    COMPONENT(LevelEnd, Component)
public:
    void Show(const std::string& title, const std::string& next);
    ButtonText* Next() const { return _next; }

private:
    Ref<Text> _title;
    Ref<ButtonText> _next;
};

/// Plays the packaged levels one after the other: it opens one, shows how it ended, and goes on to the next
/// or tries again. The way into a level until the game has its menu.
class LevelSequence : public Component {
    COMPONENT(LevelSequence, Component)
public:
    /// In the preferences.
    static constexpr const char* LastWonKey = "last_won_level";

    /// Puts up the game's scene with this level, or the one after the last that was won. It begins when
    /// the configuration is read.
    static LevelSequence* Open(int level = 0);
    /// The same with a level that is not among the packaged ones.
    static LevelSequence* Open(Keep<LevelData> level);

    void Play(int level);
    /// There once the level has begun.
    PlayfieldView* Playfield() const { return _playfield; }
    int Level() const { return _level; }

    void OnStart() override;

private:
    void Begin(const Keep<LevelData>& level);
    void ShowEnd();

    int _level = 0;
    Keep<LevelData> _first;
    Ref<PlayfieldView> _playfield;
    std::vector<Ref<Object>> _scene;
};
