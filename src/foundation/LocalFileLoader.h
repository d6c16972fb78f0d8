#pragma once

#include "engine/core/Promise.h"
#include "engine/draw/Picture.h"

#include <optional>
#include <string>
#include <string_view>

/// Pictures by their web addresses, such as the players' faces. Each is downloaded once and kept as a PNG in
/// the folder "img_cache". Addresses come from other players: only http and https ones are asked.
class LocalFileLoader {
public:
    static std::string Folder();

    /// Nothing for a missing or bad address; rejected when the download fails.
    static Promise<Picture> GetTexture(std::string address, bool useCache);
    /// The same, but nothing for a picture of 8 by 8 pixels: servers send that where there is none.
    static Promise<Picture> GetSprite(std::string address, bool useCache);

    /// In capital letters, with a "?" for every letter that ASCII doesn't have. Files in the cache are named
    /// so.
    static std::string CreateMD5(std::string_view text);
    /// One form for every way to write the same address; nothing when it is no http or https one.
    static std::optional<std::string> AbsoluteForm(std::string_view address);

    static Picture LoadSpriteFrom(const std::string& path);
    static void SaveSpriteTo(const Picture& sprite, const std::string& path);
    static void DeleteFileFrom(const std::string& path);
};
