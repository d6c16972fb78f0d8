#pragma once

#include "engine/core/Promise.h"
#include "engine/draw/Picture.h"

#include <optional>
#include <string>
#include <string_view>

/// Loads pictures from web addresses, such as photos of players, and can store them in a folder. Only http
/// and https are allowed, so that no address leads to a local file.
class LocalFileLoader {
public:
    static std::string Folder();

    /// Loads the picture from the web or, with `useCache`, from the cache if it is there. Empty if the
    /// address is missing or invalid; rejected if the download fails.
    static Promise<Picture> GetTexture(std::string address, bool useCache);
    /// Loads a picture as `GetTexture` does. Empty also if the picture has 8 by 8 pixels, which counts as
    /// missing.
    static Promise<Picture> GetSprite(std::string address, bool useCache);

    /// The text's MD5 hash, written in capital letters. Files in the cache are named after it. Characters
    /// outside ASCII count as question marks.
    static std::string CreateMD5(std::string_view text);
    /// Converts an address to its normal form, so that different spellings of it lead to the same file.
    /// Absent if it is no valid http or https address.
    static std::optional<std::string> AbsoluteForm(std::string_view address);

    static Picture LoadSpriteFrom(const std::string& path);
    static void SaveSpriteTo(const Picture& sprite, const std::string& path);
    static void DeleteFileFrom(const std::string& path);
};
