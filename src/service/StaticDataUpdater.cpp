/*
 * Brings the configuration files of the player's group up to date from one raw text answer.
 * Update() waits for the connection, picks the group, and starts Download() once for it until the
 * list of checked groups is cleared. Parse() cuts the whole answer into files with a RawReader
 * before the first one is stored, so an answer that breaks off changes no file.
 */
#include "service/StaticDataUpdater.h"

#include "config/store/FileResourcesLoader.h"
#include "config/store/StaticDataFileName.h"
#include "core/Game.h"
#include "core/Util.h"
#include "engine/data/Unicode.h"
#include "engine/time/Engine.h"
#include "net/IServiceProvider.h"
#include "profile/UserData.h"

#include <stdexcept>

OPERATION_KIND(UpdateStaticDataOperation, "getrawfiles");
REQUEST_FIELDS(UpdateStaticDataOperation::Request, KEY("files", Files));

static const bool KNOWN = RegisterReset(&StaticDataUpdater::ForgetCheckedGroups);

UpdateStaticDataOperation::UpdateStaticDataOperation(std::int64_t group)
    : UpdateStaticDataOperation(
          Request{.Files = StaticDataParser(StaticDataFileName::ALL(), static_cast<int>(group)).Files()}) {}

// --- The answer ---

namespace {
// Keeps a view of the text that is still unread; each read cuts its piece off the front. The
// pieces point into the caller's text, which must outlive them.
class RawReader {
public:
    explicit RawReader(std::string_view text)
        : _text(text) {}

    bool AtEnd() const { return _text.empty(); }

    /// Reads the next line, and returns its fields, which semicolons separate. Throws if there are fewer than
    /// `count`.
    std::vector<std::string_view> Header(std::size_t count) {
        const std::size_t end = _text.find('\n');
        if (end == std::string_view::npos) Fail("a line has no end");
        std::vector<std::string_view> fields;
        // For "12;345", the first turn adds "12" and drops three characters. The next finds no
        // semicolon, so the minimum turns npos into the length 3, and "345" ends the loop.
        for (std::string_view line = _text.substr(0, end);;) {
            const std::size_t length = std::min(line.find(';'), line.size());
            fields.push_back(line.substr(0, length));
            if (length == line.size()) break;
            line.remove_prefix(length + 1);
        }
        if (fields.size() < count) Fail("a line has too few fields");
        _text.remove_prefix(end + 1);
        return fields;
    }
    // Returns the next `length` UTF-16 units, which can be more bytes: "é" is one unit but two
    // bytes in UTF-8. Measuring the piece again catches a text that ends early.
    std::string_view Body(std::int64_t length) {
        const auto units = static_cast<std::size_t>(length);
        const std::string_view body = _text.substr(0, length < 0 ? 0 : BytesOfUtf16(_text, units));
        if (length < 0 || Utf16Length(body) != units) Fail("a file is not as long as it says");
        _text.remove_prefix(body.size());
        return body;
    }

    static std::int64_t Number(std::string_view field) {
        const std::size_t start = std::min(field.find_first_not_of(" \t\r"), field.size());
        // For " 12\r", `start` is 1 and the last kept index is 2, so two characters remain. In a
        // blank field, npos + 1 wraps to 0, and the result is empty.
        field = field.substr(start, field.find_last_not_of(" \t\r") + 1 - start);
        std::int64_t number = 0;
        if (!ParseInteger(field, number)) Fail("\"" + std::string(field) + "\" is no number");
        return number;
    }

private:
    [[noreturn]] static void Fail(const std::string& reason) {
        throw std::invalid_argument("The downloaded files can't be read: " + reason);
    }

    std::string_view _text;
};
} // namespace

UpdateStaticDataOperation::StaticDataResponse
UpdateStaticDataOperation::StaticDataResponse::Parse(std::string_view text) {
    StaticDataResponse response;
    RawReader reader(text);
    const auto model = reader.Header(2);
    response.ModelData = {RawReader::Number(model[0]), RawReader::Number(model[1])};
    while (!reader.AtEnd()) {
        const auto header = reader.Header(3);
        const std::string name(header[0]);
        const std::int64_t version = RawReader::Number(header[1]);
        std::string body(reader.Body(RawReader::Number(header[2])));
        // The content is read before this test, since the reader must stand at the next header
        // even if the file is a duplicate.
        if (response.Files.Has(name))
            LogError("[StaticDataUpdater] " + name + " came twice; the first one counts");
        else
            response.Files[name] = {std::move(body), version};
    }
    return response;
}

// --- The download ---

Promise<> StaticDataUpdater::Update() {
    try {
        co_await Game::ServiceProvider->OnConnect();
        const std::int64_t group = UserData::Group();
        if (group < 1 || Util::Has(CheckedGroupsInCurrentSession, group)) co_return;
        // Noted before the download, so a call during it sends no second request. A group whose
        // download fails stays noted until ForgetCheckedGroups().
        CheckedGroupsInCurrentSession.push_back(group);
        co_await Download(group);
        co_return;
    } catch (...) {
        LogWarning("[StaticDataUpdater] " + Failure::Current().Text());
    }
    // After a failure this promise stays pending. Whoever waits for the files goes on without them after a
    // certain time.
    co_await Promise<>::Pending();
}

Promise<> StaticDataUpdater::Download(std::int64_t group) {
    const auto answer =
        co_await Game::ServiceProvider->RequestPromise(UpdateStaticDataOperation(group), false);
    const auto response = UpdateStaticDataOperation::StaticDataResponse::Parse(answer->ResponseText);
    co_await WaitUnlockStaticFiles();

    FileVersionsByGroup& store = FileResourcesLoader::GetGroup(group);
    for (const auto& [name, file] : response.Files) store.SaveFileWithVersion(name, file.Data, file.Ver);
    // Written last: if saving one of the files throws, the former model data stays.
    store.SaveFileWithVersion(FileResourcesLoader::MODEL_DATA_FILE, response.ModelData,
                              response.ModelData.Version);
    LogMessage("[StaticDataUpdater] All files updated");
}
