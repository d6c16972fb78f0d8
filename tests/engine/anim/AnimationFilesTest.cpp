/*
 * Checks the animation files of the game itself. The first test loads each file under the anim
 * folder, looks for the pictures its bones, skins and clips name, and wants nothing in the log.
 * The second holds chosen clips to the least length that the game's own waits count on, so a clip
 * made shorter fails here.
 */
#include "EngineTest.h"
#include "engine/anim/Animation.h"
#include "engine/core/LogRecorder.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"

namespace {
// Goes down through the folders and collects paths as Animation::Load takes them, relative and
// without the five characters of ".json": oven.json in chips becomes "chips/oven".
void ListFiles(const std::string& folder, const std::string& below, std::vector<std::string>& paths) {
    for (const std::string& name : Files::List(folder, "*.json"))
        paths.push_back(below + name.substr(0, name.size() - 5));
    for (const std::string& name : Files::ListFolders(folder))
        ListFiles(folder + "/" + name, below + name + "/", paths);
}

void CheckPicture(const std::string& path, const std::string& where) {
    const std::string file = Folders::Assets() + "/img/" + path;
    // An empty path means that nothing is shown, which is allowed.
    if (path.empty()) return;
    EXPECT_TRUE(Files::Exists(file + ".svg") || Files::Exists(file + ".png")) << path << where;
}
} // namespace

using AnimationFilesTest = EngineTest;

TEST_F(AnimationFilesTest, AllAreWholeAndTheirPicturesAreThere) {
    // Has to listen before the first file is loaded, as faults found while reading are told only
    // in the log.
    const auto log = Make<LogRecorder>();
    std::vector<std::string> paths;
    ListFiles(Folders::Assets() + "/anim", "", paths);
    // With an empty list the loop would check nothing and still pass.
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
    // The message is put together only on failure, so lines[0] is not touched while the list is
    // empty.
    EXPECT_TRUE(log->lines.empty()) << log->lines[0].text << " in " << log->lines[0].place;
}

TEST_F(AnimationFilesTest, WhatWaitsForAClipIsGivenItsTime) {
    struct Rule {
        const char* thing;
        std::vector<const char*> clips; ///< played one after another
        float least;
    };
    // The lengths of the clips in a row are added up and compared with the least time in seconds:
    // "st_1-0" and "st_0" of the rice bear must last 0.8 together. The remarks name what waits for
    // them.
    const Rule rules[] = {
        {"jam_red", {"collect"}, 0.3f},   // one blast over four cells takes one jar
        {"soda_blue", {"collect"}, 0.3f}, // a hit locks until the clip ends
        {"oven", {"st_5-4"}, 0.3f},
        {"dishwasher", {"st_11-10"}, 0.3f},
        {"fridge", {"st_7-6"}, 0.3f},
        {"mixer", {"st_5-4"}, 0.3f},
        {"mixer", {"st_1-0"}, 1}, // bubbles leave 0.9 s after the last hit, from a mixer that is still there
        {"mixer", {"st_cl-5"}, 0.4f},
        {"rice_bear", {"st_1-0", "st_0"}, 0.8f}, // the turn stays open until the last sown chip
        {"pastry_generator", {"st_1-0", "st_0"}, 0.7f},
        {"ice_cream_bucket", {"st_1-0", "st_0"}, 0.3f},
        {"propeller", {"collect_1"}, 0.15f}, // the cross of its start is hit after 0.1 s
        {"lightball", {"collect_begin"}, 0.1f},
        {"breadslicer", {"cut"}, 0.1f},
        {"cat_box", {"st_5-4"}, 0.1f},
        {"cake_colored", {"st_1-0b"}, 0.1f},
        {"cloth", {"st_1-0"}, 0.1f},
        {"cat", {"idle"}, 0.1f}, // starts itself again at its end
        {"muffin_monster", {"idle_4"}, 0.1f},
    };
    for (const Rule& rule : rules) {
        const Animation animation = Animation::Load(std::string("chips/") + rule.thing);
        float length = 0;
        for (const char* name : rule.clips)
            if (const AnimationClip* clip = animation.FindClip(name)) length += clip->length;
        EXPECT_GE(length, rule.least) << rule.thing << " " << rule.clips[0];
    }
}
