/*
 * Answers a download path with a packaged scene or with a JSON catalogue, which is built from the
 * same packaged files at each request, so its sizes and digests fit what a download returns.
 */
#include "standin/StandInContent.h"

#include "engine/data/Digest.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Json.h"

namespace {
constexpr std::pair<const char*, const char*> Scenes[] = {
    {"Events/offer_enter_back_RED", "templates/Events/offer_enter_back_RED.xml"},
    {"Events/offer_reward_back_RED", "templates/Events/offer_reward_back_RED.xml"}};

std::string Packaged(const std::string& file) {
    return Files::ReadText(Folders::Assets() + "/" + file);
}
} // namespace

std::optional<std::string> StandInContent::Read(std::string_view path) {
    const std::size_t folder = path.find(Folder);
    if (folder == path.npos) return {};
    Json::Map catalogue;
    for (const auto& [asset, file] : Scenes) {
        if (path.ends_with(std::string("/") + file)) return Packaged(file);
        const std::string text = Packaged(file);
        catalogue[asset] = Json::List{Json::Map{
            {"file", file}, {"size", static_cast<std::int64_t>(text.size())}, {"md5", Md5Text(text)}}};
    }
    // Tested after the loop, which has to fill the catalogue first; an unknown path in the folder
    // thus costs two file reads before it gets nothing.
    if (!path.ends_with(std::string("/") + Catalogue)) return {};
    return Json(catalogue).Print();
}
