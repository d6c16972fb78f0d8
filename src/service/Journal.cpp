#include "service/Journal.h"

#include "config/store/FileResourcesLoader.h"
#include "core/Game.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/time/Engine.h"
#include "foundation/Format.h"
#include "net/GameNetwork.h"
#include "net/operations/ActionOf.h"
#include "net/operations/LevelOperations.h"
#include "service/local/LocalHandler.h"

#include <cstdio>
#include <unordered_set>

namespace {
/// Bytes up to which Save() writes a changed list as a whole. A longer list is written only if `_isBehind` is
/// true.
constexpr std::size_t CheapToWrite = 256 << 10;

/// A journal that the disk has refused to save. `Read` takes it from here.
std::optional<Journal> untaken;
const bool KNOWN = RegisterReset([] { untaken.reset(); });

std::string ListPath() {
    return FileResourcesLoader::NoGroup().GetJsonPath(Journal::LOG_FILE_NAME);
}
std::string RecentPath() {
    return ListPath() + ".recent";
}
std::string UploadedPath() {
    return ListPath() + ".gone";
}

void TryDelete(const std::string& path) {
    try {
        if (Files::Exists(path)) Files::Delete(path);
    } catch (const FileError& error) {
        LogWarning(error.what());
    }
}

int SequenceOf(std::string_view record) {
    return static_cast<int>(Json::Parse(record)["req"]["seq"].Integer());
}

/// How many records at the beginning of the journal's files the server has acknowledged, and the operation
/// number of the last one. Only used if the record at that position in the files still has this number.
struct UploadedRecords {
    std::size_t Count = 0;
    int Last = 0;
};

std::optional<UploadedRecords> ReadUploaded() {
    const std::optional<std::string> text = Files::TryReadText(UploadedPath());
    UploadedRecords uploaded;
    if (!text || std::sscanf(text->c_str(), "%zu %d", &uploaded.Count, &uploaded.Last) != 2)
        return std::nullopt;
    return uploaded;
}

/// True if the recorded operation is of a kind after which the profile is saved, and wasn't refused.
bool HasChangedProfile(std::string_view text) {
    const Json record = Json::Parse(text);
    const std::string action = record["req"]["action"].Text();
    const auto commits = [&](const OperationKind* kind) {
        const LocalHandler* handler = IsActionOf(*kind, action) ? LocalHandler::Of(*kind) : nullptr;
        return handler && handler->commits;
    };
    return record["res"]["error"].Text().empty() && std::ranges::any_of(OperationKind::All(), commits);
}

/// Removes the player's offers from the answer to the end of a level.
Json WithoutOffers(Json answer) {
    if (answer["user"]["server"].IsMap())
        answer.MakeMap()["user"].MakeMap()["server"].Set("actions", nullptr);
    return answer;
}
} // namespace

std::string Journal::Record(const Operation& operation, const BaseResponse& response) {
    if (BaseApiRequest* envelope = operation.Envelope()) envelope->Uid = envelope->AuthKey = "";
    JsonWriter record;
    record.forLogs = true;
    record.BeginMap();
    record.Key("req");
    operation.WriteRequest(record);
    record.Key("res");
    if (operation.Is<LevelEndOperation>())
        WithoutOffers(Json::Parse(WriteJsonForLogs(response))).Write(record);
    else
        WriteValue(record, response);
    if (Game::Network) {
        record.Key("o");
        record.Flag(Game::Network->IsOnline());
    }
    record.EndMap();
    return record.TakeResult();
}

void Journal::Read(int savedSequence) {
    if (untaken)
        *this = *untaken;
    else
        ReadFiles();
    StrikeOutChangesAfter(savedSequence);
    if (_isBehind) Save();
}

void Journal::ReadFiles() {
    _records.clear();
    std::vector<RawJson> list;
    std::string error;
    if (const auto text = Files::TryReadText(ListPath()); text && !ReadJson(*text, list, error)) {
        LogWarning("[Journal] The file can't be read whole: " + error);
        _isBehind = Files::PutAside(ListPath()); // the records before the damaged part are kept
    }
    for (RawJson& record : list)
        if (record.text.starts_with('{')) _records.push_back(std::move(record.text));
    ReadRecent();
    LeaveOutUploaded();
}

void Journal::ReadRecent() {
    const std::optional<std::string> text = Files::TryReadBytes(RecentPath());
    _hasRecent = text.has_value();
    if (!text) return;
    // If the program ended between writing the list and deleting this file, the same records are in both. If
    // it ended while it was writing a line, that line is incomplete.
    const std::unordered_set<std::string_view> listed(_records.begin(), _records.end());
    for (std::size_t start = 0; start < text->size();) {
        const std::size_t end = std::min(text->find('\n', start), text->size());
        const std::string_view line = std::string_view(*text).substr(start, end - start);
        start = end + 1;
        RawJson record;
        std::string error;
        if (line.starts_with('{') && !listed.contains(line) && ReadJson(line, record, error))
            _records.emplace_back(line);
    }
}

void Journal::LeaveOutUploaded() {
    _uploaded = 0;
    const std::optional<UploadedRecords> uploaded = ReadUploaded();
    if (!uploaded || uploaded->Count < 1 || uploaded->Count > Count()) return;
    if (SequenceOf(_records[uploaded->Count - 1]) != uploaded->Last) return;
    _records.erase(_records.begin(), _records.begin() + static_cast<std::ptrdiff_t>(uploaded->Count));
    _uploaded = uploaded->Count;
}

void Journal::StrikeOutChangesAfter(int savedSequence) {
    auto newer = _records.end();
    while (newer != _records.begin() && SequenceOf(*std::prev(newer)) > savedSequence) --newer;
    const auto lost = std::remove_if(newer, _records.end(), HasChangedProfile);
    _hasStruck |= lost != _records.end(); // may be true already, if the disk has refused the last Save()
    _isBehind |= _hasStruck;
    _records.erase(lost, _records.end());
    _bytes = 0;
    for (const std::string& record : _records) _bytes += record.size();
}

void Journal::Add(std::string record) {
    // Tries again if the last Save() has failed to delete removed records from the files. Otherwise those
    // records could come back with the next load.
    if (_hasStruck) Save();
    try {
        // The line break ends a record that a crash has left incomplete.
        Files::Append(RecentPath(), "\n" + record);
        _hasRecent = true;
    } catch (const FileError&) {
        _isBehind = true; // the next Save() tries again, and reports a full disk
    }
    _bytes += record.size();
    _records.push_back(std::move(record));
}

int Journal::LastSequence() const {
    return _records.empty() ? 0 : SequenceOf(_records.back());
}

std::vector<RawJson> Journal::Oldest(std::size_t most) const {
    std::vector<RawJson> oldest;
    for (std::size_t i = 0; i < std::min(most, Count()); ++i) oldest.push_back({_records[i]});
    return oldest;
}

void Journal::RemoveOldest(std::size_t count) {
    count = std::min(count, Count());
    if (count == 0) return;
    _lastUploaded = SequenceOf(_records[count - 1]);
    _uploaded += count;
    _hasNewUploaded = true;
    for (; count > 0; --count) {
        _bytes -= _records.front().size();
        _records.pop_front();
    }
}

void Journal::Save() {
    const bool isCheap = _bytes <= CheapToWrite;
    if (!_isBehind && !_hasNewUploaded && !(_hasRecent && isCheap)) return;
    // The last operation number must be in the preferences before the records are removed from the files.
    Preferences::Flush();
    if (!_isBehind && !isCheap) {
        if (FileResourcesLoader::WriteTextToFile(UploadedPath(), Format("{} {}", _uploaded, _lastUploaded)))
            _hasNewUploaded = false;
        return;
    }
    std::string list;
    list.reserve(_bytes + Count() + 2);
    for (const std::string& record : _records) list.append(list.empty() ? "[" : ",").append(record);
    list += list.empty() ? "[]" : "]";
    if (!FileResourcesLoader::WriteTextToFile(ListPath(), list)) {
        if (_isBehind) untaken = *this;
        return;
    }
    untaken.reset();
    TryDelete(RecentPath());
    TryDelete(UploadedPath());
    _uploaded = 0;
    _isBehind = _hasRecent = _hasStruck = _hasNewUploaded = false;
}

void Journal::Clear() {
    *this = {};
    untaken.reset();
    TryDelete(ListPath());
    TryDelete(RecentPath());
    TryDelete(UploadedPath());
}
