#pragma once

#include "devtools/editor/EditorBrush.h"
#include "devtools/levels/LevelByFile.h"
#include "engine/core/Observable.h"
#include "engine/core/Promise.h"
#include "engine/scene/Component.h"

#include <filesystem>

class EditorHudView;
class EditorPlayfieldView;

/// The level editor, which is shown in place of the menu. It edits the level of one file.
class LevelEditor : public Component {
    COMPONENT(LevelEditor, Component)
public:
    /// Starts the game on a temporary device, and opens the editor in it. `path` is the file or the number of
    /// a level. If `path` is empty, `levelId` is that number, or 0 for a new level. Throws a FileError if
    /// `path` can't be a level's file, or if the file can't be read.
    static void Launch(const std::string& path, int levelId);
    /// Opens the editor for a file. A new file begins as a copy of the level whose number it has, or else as
    /// a plain board. Throws a FileError if the file can't be read.
    static LevelEditor* Open(const std::string& path);
    static LevelEditor* Open(LevelByFile file);
    void Close();

    /// Shows this section of the level in place of the present board. A negative number shows all sections.
    void EditorLoadLevel(int fromSection);
    LevelData& Level() const { return *_file.LevelData; }
    const std::string& FileName() const { return _file.FullName; }
    int Section() const;

    void Select(EditorBrush brush);
    const EditorBrush& Brush() const { return _brush; }

    /// The goals of the shown section as text, such as "RED 18, COOKIE 12".
    std::string Goals() const;
    /// Sets the goals of the shown section, or the level's moves, from a typed text. False if the text is
    /// invalid; nothing is changed then.
    bool SetGoals(std::string_view text);
    bool SetMoves(std::string_view text);

    void Check();
    /// Lets the person play the level. Resolved when the editor shows its board again.
    Promise<> Try();
    Promise<> LetBotPlay();
    void Save();
    /// Stores unsaved changes every two seconds in a second file, so that little is lost in a crash.
    void OnUpdate() override;
    void OnApplicationQuit() override;
    /// Loads the unsaved changes that another run of the editor has stored. Unsaved changes of this run are
    /// stored first.
    void RestoreUnsaved();

    /// A message about the last action, such as the faults that a check has found.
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
    /// The newest file beside the level in which another run of the editor has stored unsaved changes; "" if
    /// there is none.
    std::string Unsaved() const;
    void KeepUnsaved();
    void ForgetUnsaved();

    LevelByFile _file;
    std::string _saved; ///< the level's text when it was opened or last saved
    /// The file's time stamp when the level was opened, or when `Save` was last called. If the file is newer
    /// now, `Save` only warns.
    std::filesystem::file_time_type _savedSince;
    /// `_keptAs` is the path of the file with this run's unsaved changes; "" if there is none. `_kept` is the
    /// text with which `KeepUnsaved` compares the level.
    std::string _keptAs, _kept;
    double _nextKeep = 0;
    bool _isReportGood = true;
    EditorBrush _brush = EditorBrush::All().front();
};
