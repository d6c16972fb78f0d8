#pragma once

#include "engine/core/Promise.h"
#include "engine/net/HttpRequest.h"

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

/// Assets that don't come with the game. A catalogue on a server lists them by path, with the files that each
/// needs and that lie beside it:
///
///     {"Offers/Box": [{"file": "templates/Offers/Box.xml", "size": 812, "md5": "…"}, …], …}
///
/// What is fetched stays on the device and is found like any packaged asset.
class Catalogues {
public:
    /// How files are asked for: over the network, unless a server lives in the process itself.
    static inline std::function<Promise<HttpAnswer>(const HttpRequest&)> Ask;

    /// Rejected when there is none at this address, or a broken one. It takes the place of what this address
    /// gave before.
    static Promise<> Register(std::string address);

    /// One that lies in a file and lists what is packaged.
    static Promise<> RegisterPackaged(std::string file);

    static bool Has(std::string_view path);
    /// Catalogue by catalogue.
    static std::vector<std::string> Paths();
    /// What Fetch would still load; 0 for an unknown path.
    static std::int64_t BytesMissing(const std::string& path);
    static Promise<> Fetch(std::string path);

    static void Reset();
};
