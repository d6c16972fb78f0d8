/*
 * Keeps a list of catalogues and downloads the files of their assets on demand. `Register` and
 * `RegisterPackaged` fill the list, and the other methods search it by the asset's path. A file
 * counts as present only if its MD5 digest matches, both on the device and after a download.
 * `Fetch` therefore skips what is already there, and can be repeated after a failure.
 */
#include "engine/net/Catalogues.h"

#include "engine/core/FieldTable.h"
#include "engine/data/Digest.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Records.h"
#include "engine/net/HttpRequest.h"
#include "engine/time/Engine.h"

#include <stdexcept>

namespace {
struct RemoteFile {
    std::string file;
    std::int64_t size = 0;
    std::string md5;

    RECORD(RemoteFile);

    std::string Local() const { return Folders::Fetched() + "/" + file; }
    bool Fits(std::string_view bytes) const { return Md5Text(bytes) == md5; }
    // Reads and digests the whole file, so a damaged or outdated copy counts as missing. This
    // takes time for large files.
    bool Present() const {
        const auto bytes = Files::Exists(Local()) ? Files::TryReadBytes(Local()) : std::nullopt;
        return bytes && Fits(*bytes);
    }
};
RECORD_FIELDS(RemoteFile, FIELD(file), FIELD(size), FIELD(md5));

struct Catalogue {
    std::string address;
    std::string folder; ///< address of the folder that has the files to download
    OrderedMap<std::string, std::vector<RemoteFile>> assets;
};
std::vector<Catalogue> catalogues;
const bool KNOWN = RegisterReset(&Catalogues::Reset);

/// The largest size that a catalogue may give for a file, in bytes, so that no download fills the memory.
constexpr std::int64_t LargestFile = 64 << 20;

/// True if the file's path stays within the folder for downloads. The path comes from a server, and could
/// contain "..".
bool IsSafe(std::string_view file) {
    // Checks the path part by part: for "templates/Offers/Box.xml", the loop checks "templates"
    // and "Offers", and the last line "Box.xml".
    for (std::size_t end; (end = file.find('/')) != file.npos; file.remove_prefix(end + 1))
        if (!Files::IsPlainName(file.substr(0, end))) return false;
    return Files::IsPlainName(file);
}

// If several catalogues have the path, the one registered first wins. The pointer is valid only
// until the list changes, so it must not be used after a `co_await`.
const Catalogue* CatalogueOf(std::string_view path) {
    for (const Catalogue& catalogue : catalogues)
        if (catalogue.assets.Has(path)) return &catalogue;
    return nullptr;
}

// Takes the address by value, because a coroutine may outlive its caller's strings.
Promise<std::string> Download(std::string address, std::size_t limit) {
    const HttpRequest request{.address = address, .timeout = 120, .largestAnswer = limit};
    const HttpAnswer answer = co_await (Catalogues::Ask ? Catalogues::Ask(request) : request.Send());
    if (!answer.IsOk()) throw std::runtime_error(address + ": " + answer.error);
    co_return answer.bytes;
}
} // namespace

Promise<> Catalogues::Register(std::string address) {
    constexpr std::size_t limit = 16 << 20;
    const std::string text = co_await Download(address, limit);
    // The folder keeps its last slash: "a/b/list.json" gives "a/b/", to which `Fetch` appends the
    // file's path.
    Catalogue catalogue{address, address.substr(0, address.rfind('/') + 1), {}};
    catalogue.assets = ReadJson<decltype(catalogue.assets)>(text, {.file = address});
    // Everything is checked before the list is touched, so a faulty catalogue leaves the earlier
    // one from this address in place.
    for (const auto& [path, files] : catalogue.assets)
        for (const RemoteFile& file : files) {
            if (!IsSafe(file.file)) throw std::runtime_error(address + ": a bad name, " + file.file);
            if (file.size < 0 || file.size > LargestFile)
                throw std::runtime_error(address + ": a bad size, of " + file.file);
        }
    // The new version goes to the end of the list, so for paths in several catalogues it now comes
    // after the others.
    std::erase_if(catalogues, [&](const Catalogue& former) { return former.address == address; });
    catalogues.push_back(std::move(catalogue));
}

Promise<> Catalogues::RegisterPackaged(std::string file) {
    auto assets = ReadJson<decltype(Catalogue::assets)>(Files::ReadText(file), {.file = file});
    // Without files, `BytesMissing` gives 0 and `Fetch` ends at once, though `Has` still finds the
    // asset.
    for (auto& [path, files] : assets) files.clear(); // packaged files needn't be downloaded
    catalogues.push_back({file, "", std::move(assets)});
    co_return;
}

bool Catalogues::Has(std::string_view path) {
    return CatalogueOf(path);
}

std::vector<std::string> Catalogues::Paths() {
    std::vector<std::string> paths;
    for (const Catalogue& catalogue : catalogues)
        for (const auto& entry : catalogue.assets) paths.push_back(entry.first);
    return paths;
}

std::int64_t Catalogues::BytesMissing(const std::string& path) {
    std::int64_t bytes = 0;
    if (const Catalogue* catalogue = CatalogueOf(path))
        for (const RemoteFile& file : *catalogue->assets.Find(path))
            if (!file.Present()) bytes += file.size;
    return bytes;
}

Promise<> Catalogues::Fetch(std::string path) {
    const Catalogue* catalogue = CatalogueOf(path);
    if (!catalogue) throw std::runtime_error("No catalogue has " + path);
    const std::string folder = catalogue->folder;
    const std::vector<RemoteFile> files =
        *catalogue->assets.Find(path); // copied, because catalogues may change during a download
    for (const RemoteFile& file : files) {
        if (!file.Present()) {
            // The announced size is also the limit for the answer, so a longer one is refused
            // while it arrives.
            const std::string bytes =
                co_await Download(folder + file.file, static_cast<std::size_t>(file.size));
            // Checked before writing, so that bytes with a wrong digest never replace a local
            // file.
            if (!file.Fits(bytes))
                throw std::runtime_error(folder + file.file + " is not what was announced");
            Files::MakeFolder(file.Local().substr(0, file.Local().rfind('/')));
            Files::WriteBytes(file.Local(), bytes);
        }
        // Needed for files that were already present, too, as they may come from an earlier run.
        Folders::PreferFetched(file.file);
    }
}

void Catalogues::Reset() {
    catalogues.clear();
    Ask = {};
}
