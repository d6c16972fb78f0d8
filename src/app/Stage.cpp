/*
 * Picks one way to start from the command line, where the first match wins: editor, plain game,
 * level, moment, then template. A scene beats a level when both are given, because a level by
 * itself is handled earlier. The plain game also claims the data folder and plugs in the chosen
 * server before it opens.
 */
#include "app/Stage.h"

#include "core/BuildSettings.h"
#include "devtools/editor/LevelEditor.h"
#include "devtools/moments/PlayerMoment.h"
#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Template.h"
#include "engine/ui/Moment.h"
#include "flow/GameRoot.h"

#include <cstdlib>
#include <filesystem>

void Stage::Open(const CommandLine& line) {
    if (line.editor || BuildSettings::IsEditor()) return LevelEditor::Launch(line.scene, line.level);
    if (line.scene.empty() && line.level == 0) return OpenGame(line);
    if (line.scene.empty()) return PlayerMoment::LaunchAt(line.level);
    // A moment hides a template of the same name, since templates are tried only when no moment
    // starts.
    if (Moment::Start(line.scene)) return;
    const Template shown(line.scene);
    if (!shown)
        throw std::runtime_error("There is no scene \"" + line.scene +
                                 "\"; ./play --help lists the moments, assets/templates has the rest");
    shown.Make(GameRoot::OpenLoaded()->Owner());
}

void Stage::OpenGame(const CommandLine& line) {
    // Static, so that the claim outlives this call.
    static const auto claim = Files::ClaimPersistentFolder();
    if (!claim) throw std::runtime_error("Another copy of the game is running on " + Folders::Persistent());
    if (line.server.dataFolder.empty() && !std::getenv("HOME") &&
        Folders::Persistent().starts_with(std::filesystem::temp_directory_path().string()))
        LogWarning("HOME isn't set, so progress is kept in " + Folders::Persistent() +
                   ", which may be cleared at any time; --data FOLDER keeps it elsewhere");
    line.server.PlugIn();
    GameRoot::Open();
}
