#pragma once

#include "engine/core/Promise.h"
#include "engine/net/HttpRequest.h"

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

/// Downloads assets. A catalogue on a server lists the assets by path, with the files that each of them
/// needs:
///
///     {"Offers/Box": [{"file": "templates/Offers/Box.xml", "size": 812, "md5": "…"}, …], …}
///
/// `file` is a path relative to the catalogue's folder. Downloaded files stay on the device. After `Fetch`,
/// they are found like packaged ones.
class Catalogues {
public:
    /// If set, answers the requests for catalogues and files in place of the network.
    static inline std::function<Promise<HttpAnswer>(const HttpRequest&)> Ask;

    /// Downloads the catalogue at this address, which replaces an earlier one from there. Rejected if that
    /// fails.
    static Promise<> Register(std::string address);

    /// Adds a catalogue of packaged assets, which is read from a local file.
    static Promise<> RegisterPackaged(std::string file);

    static bool Has(std::string_view path);
    /// The paths of all assets, one catalogue after another.
    static std::vector<std::string> Paths();
    /// The number of bytes that `Fetch` would still have to download; 0 for an unknown path.
    static std::int64_t BytesMissing(const std::string& path);
    static Promise<> Fetch(std::string path);

    static void Reset();
};
