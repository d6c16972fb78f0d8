#pragma once

#include "devtools/editor/EditorBrush.h"
#include "devtools/levels/LevelByFile.h"
#include "engine/core/Observable.h"
#include "engine/core/Promise.h"
#include "engine/scene/Component.h"

#include <filesystem>

class EditorHudView;
class EditorPlayfieldView;

/// Work on one level file, in place of the menu: paints it, has it checked and played, and saves it.
class LevelEditor : public Component {
    COMPONENT(LevelEditor, Component)
public:
    /// Starts the game on a device that is thrown away, and the editor in it. Without a path the editor opens
    /// the source file of this level; 0 means a new one after the last. Throws a FileError for what is no
    /// level's file.
    static void Launch(const std::string& path, int levelId);
    /// A new file begins as a copy of the level with its number: of the drawing, if one lies beside the file,
    /// else of the game's level. Without either it is empty. A file that can't be read throws a FileError.
    static LevelEditor* Open(const std::string& path);
    static LevelEditor* Open(LevelByFile file);
    void Close();

    /// Takes away any board, and shows this section of the level; a negative one for all.
    void EditorLoadLevel(int fromSection);
    LevelData& Level() const { return *_file.LevelData; }
    const std::string& FileName() const { return _file.FullName; }
    int Section() const;

    void Select(EditorBrush brush);
    const EditorBrush& Brush() const { return _brush; }

    /// Of the section that is shown, as "RED 18, COOKIE 12".
    std::string Goals() const;
    /// Changes nothing, and is false, when the text can't be understood.
    bool SetGoals(std::string_view text);
    bool SetMoves(std::string_view text);

    void Check();
    /// Until the level is over or left.
    Promise<> Try();
    Promise<> LetBotPlay();
    void Save();
    /// What was painted but not saved is kept in a file beside it, every few seconds: even a crash takes
    /// little.
    void OnUpdate() override;
    void OnApplicationQuit() override;
    /// Shows what an earlier end of the program has kept. What is on the board now is kept in turn.
    void RestoreUnsaved();

    /// What came of the last thing that was done.
    Observable<std::string> Report;
    bool IsReportGood() const { return _isReportGood; }
    Observable<bool> HasUnsaved, IsBotPlaying;
    Ref<EditorPlayfieldView> PlayFieldEditor;
    Ref<EditorHudView> HudEditor;

private:
    void CloseBoard();
    Keep<LevelData> CopyToPlay() const;
    void Tell(std::string text, bool isGood = true);
    void OnPainted(bool isPainted);
    /// The latest file of unsaved work, but for this editor's own; "" without any.
    std::string Unsaved() const;
    void KeepUnsaved();
    void ForgetUnsaved();

    LevelByFile _file;
    std::string _saved;                          ///< as it was opened, or last saved
    std::filesystem::file_time_type _savedSince; ///< whoever changed the file later is asked about
    std::string _keptAs, _kept; ///< the file of this editor's unsaved work, and what is in it
    double _nextKeep = 0;
    bool _isReportGood = true;
    EditorBrush _brush = EditorBrush::All().front();
};
