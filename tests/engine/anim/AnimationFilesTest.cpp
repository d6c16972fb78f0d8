#include "EngineTest.h"
#include "engine/anim/Animation.h"
#include "engine/core/LogRecorder.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"

namespace {
void ListFiles(const std::string& folder, const std::string& below, std::vector<std::string>& paths) {
    for (const std::string& name : Files::List(folder, "*.json"))
        paths.push_back(below + name.substr(0, name.size() - 5));
    for (const std::string& name : Files::ListFolders(folder))
        ListFiles(folder + "/" + name, below + name + "/", paths);
}

void CheckPicture(const std::string& path, const std::string& where) {
    const std::string file = Folders::Assets() + "/img/" + path;
    if (path.empty()) return;
    EXPECT_TRUE(Files::Exists(file + ".svg") || Files::Exists(file + ".png")) << path << where;
}
} // namespace

using AnimationFilesTest = EngineTest;

TEST_F(AnimationFilesTest, AllAreWholeAndTheirPicturesAreThere) {
    const std::string before = Folders::Assets();
    Folders::SetAssets(SOURCE_FOLDER "/assets");
    const auto log = Make<LogRecorder>();
    std::vector<std::string> paths;
    ListFiles(Folders::Assets() + "/anim", "", paths);
    EXPECT_GT(paths.size(), 5u);
    for (const std::string& path : paths) {
        const Animation animation = Animation::Load(path);
        for (const BoneData& bone : animation->bones) CheckPicture(bone.picture, " in " + path);
        for (const auto& [name, skin] : animation->skins)
            for (const auto& [part, picture] : skin) CheckPicture(picture, " in a skin of " + path);
        for (const auto& [name, clip] : animation->clips) {
            EXPECT_GT(clip.length, 0) << name << " in " << path;
            for (const auto& [part, tracks] : clip.parts)
                for (const auto& key : tracks.picture.Keys())
                    CheckPicture(key.value, " in " + path + ", " + name);
        }
    }
    EXPECT_TRUE(log->lines.empty()) << log->lines[0].text << " in " << log->lines[0].place;
    Folders::SetAssets(before);
}
