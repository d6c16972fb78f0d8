/*
 * Fetches pictures from web addresses and keeps copies on disk under a hash of the address. An
 * address first passes through AbsoluteForm, then CreateMD5 turns the result into a file name
 * inside Folder(), and the download runs only if that file gives no usable picture. GetSprite adds
 * a size check on top of this path. The other functions read, write and delete single picture
 * files, and nothing is held in memory between calls.
 */
#include "foundation/LocalFileLoader.h"

#include "engine/core/Log.h"
#include "engine/data/Digest.h"
#include "engine/data/Encoding.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Unicode.h"
#include "foundation/AssetsManager.h"

namespace {
/// Resolves the steps "." and ".." of a path, which must begin with a slash.
std::string WithoutDots(std::string_view path) {
    // Each round cuts off one step with its leading slash: "/a/b/../c" grows to "/a", "/a/b",
    // shrinks to "/a" and ends as "/a/c". A final dot step leaves a slash behind, so "/a/b/.."
    // becomes "/a/".
    std::string plain;
    while (!path.empty()) {
        const std::size_t end = std::min(path.find('/', 1), path.size());
        const std::string_view step = path.substr(0, end);
        path.remove_prefix(end);
        // With nothing left to drop, ".." changes nothing, so a path cannot climb above its root.
        if (step == "/..") plain.resize(plain.empty() ? 0 : plain.rfind('/'));
        if (step != "/." && step != "/..")
            plain += step;
        else if (path.empty())
            plain += '/';
    }
    return plain;
}
} // namespace

std::string LocalFileLoader::Folder() {
    return Folders::Persistent() + "/img_cache/";
}

Promise<Picture> LocalFileLoader::GetTexture(std::string address, bool useCache) {
    if (address.empty()) {
        LogMessage("Url has not been set. Use 'load' funtion to set image url.");
        co_return Picture();
    }
    const std::optional<std::string> absolute = AbsoluteForm(address);
    if (!absolute) {
        LogMessage("Url is not correct.");
        co_return Picture();
    }
    const std::string file = Folder() + CreateMD5(*absolute);
    if (useCache && Files::Exists(file)) {
        const auto bytes = Files::TryReadBytes(file);
        const Picture kept = bytes ? Picture::DecodeForeign(*bytes) : Picture();
        if (kept) co_return kept;
        // The code goes on to the download, and the save below then replaces the damaged file.
        LogWarning("A damaged picture is downloaded again: " + file);
    }
    const Picture picture = co_await AssetsManager::Create()->Loader->LoadURLImage(*absolute);
    if (useCache) SaveSpriteTo(picture, file);
    co_return picture;
}

Promise<Picture> LocalFileLoader::GetSprite(std::string address, bool useCache) {
    const Picture texture = co_await GetTexture(std::move(address), useCache);
    co_return texture&& texture.Size() != Vector2{8, 8} ? texture : Picture();
}

std::string LocalFileLoader::CreateMD5(std::string_view text) {
    std::string ascii;
    while (!text.empty()) {
        const char32_t letter = TakeLetter(text);
        // A character from 0x10000 upwards gives two question marks, as it takes two units in
        // UTF-16.
        ascii += letter < 0x80 ? std::string(1, static_cast<char>(letter)) : letter < 0x10000 ? "?" : "??";
    }
    return Md5TextInCapitals(ascii);
}

std::optional<std::string> LocalFileLoader::AbsoluteForm(std::string_view address) {
    const std::size_t colon = address.find("://");
    if (colon == address.npos) return {};
    const std::string scheme = ToLower(address.substr(0, colon));
    if (scheme != "http" && scheme != "https") return {};
    address.remove_prefix(colon + 3);
    const std::size_t end = std::min(address.find_first_of("/?#"), address.size());
    std::string host = ToLower(address.substr(0, end));
    const std::string_view ownPort = scheme == "http" ? ":80" : ":443";
    if (host.ends_with(ownPort)) host.resize(host.size() - ownPort.size());
    if (host.empty() || host.find_first_of(" \\\"<>") != host.npos) return {};

    address.remove_prefix(end);
    const std::size_t pathEnd = std::min(address.find_first_of("?#"), address.size());
    const std::string path = pathEnd == 0 ? "/" : WithoutDots(address.substr(0, pathEnd));
    std::string absolute = scheme + "://" + host;
    for (const char letter : path + std::string(address.substr(pathEnd))) {
        // Bytes of UTF-8 letters fail this test whether char is signed or not. A percent sign
        // passes, so existing escapes are not escaped twice.
        const bool plain = letter > ' ' && letter < 0x7f;
        absolute += plain ? std::string(1, letter) : EscapeAddress({&letter, 1});
    }
    return absolute;
}

Picture LocalFileLoader::LoadSpriteFrom(const std::string& path) {
    const auto bytes = Files::TryReadBytes(path);
    const Picture picture = bytes ? Picture::Decode(*bytes) : Picture();
    return picture ? picture.With({0, 0}, 300) : picture;
}

void LocalFileLoader::SaveSpriteTo(const Picture& sprite, const std::string& path) {
    if (!sprite) return LogWarning("Texture '" + sprite.Path() + "' convert error");
    // The folder has to exist before the file can be written.
    if (const std::size_t slash = path.rfind('/'); slash != path.npos)
        Files::MakeFolder(path.substr(0, slash));
    Files::WriteBytes(path, sprite.EncodePng());
}

void LocalFileLoader::DeleteFileFrom(const std::string& path) {
    if (path.find_first_not_of(" \t\r\n") != path.npos && Files::Exists(path)) Files::Delete(path);
}
