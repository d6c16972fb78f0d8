#pragma once

#include "engine/data/Json.h"

#include <deque>
#include <limits>
#include <string>

class Operation;
struct BaseResponse;

/// Operations that the device has answered and the server hasn't acknowledged yet, oldest first. Three files
/// on the disk hold them, so that a long list isn't written as a whole after each change:
///
/// - "logs" has the list as it was when it was last written as a whole.
/// - A second file gets each new record at once, as a line. It is deleted when the list is written.
/// - A third file says how many records at the beginning of a long list the server has acknowledged.
///
/// An operation that changes the profile is noted here before the profile is saved. So the saved profile may
/// be older than the journal. `Read` then removes the records of changes that the profile lacks.
///
/// Records that the disk has refused stay in memory, even when the game reloads.
class Journal {
public:
    static constexpr const char* LOG_FILE_NAME = "logs";

    /// Returns an operation's request and answer as the text that the server gets. The account's keys are
    /// left out, and so are some parts of the answer, such as `Global`.
    static std::string Record(const Operation& operation, const BaseResponse& response);

    /// Loads the journal, without damaged records. Removes the changes that the saved profile lacks:
    /// `savedSequence` is the number of the profile's last operation.
    void Read(int savedSequence = std::numeric_limits<int>::max());
    void Add(std::string record);
    std::size_t Count() const { return _records.size(); }
    /// The operation number of the newest record; 0 if there is no record.
    int LastSequence() const;
    std::vector<RawJson> Oldest(std::size_t most) const;
    void RemoveOldest(std::size_t count);
    /// Removes the recorded changes whose operation numbers are above `savedSequence`. The next Save() also
    /// removes them from the files.
    void StrikeOutChangesAfter(int savedSequence);
    /// Brings the files up to date. Writes the whole list if it is short or `_isBehind` is true, and
    /// otherwise only the number of acknowledged records.
    void Save();
    /// Removes all records, and deletes the files.
    void Clear();

private:
    void ReadFiles();
    void ReadRecent();
    void LeaveOutUploaded();

    std::deque<std::string> _records;
    std::size_t _bytes = 0;
    std::size_t _uploaded = 0;    ///< acknowledged records at the beginning of the files
    int _lastUploaded = 0;        ///< the operation number of the last record that RemoveOldest() removed
    bool _hasNewUploaded = false; ///< RemoveOldest() has removed records, and the files don't say so yet
    bool _hasRecent = false;      ///< the file of new records exists
    bool _isBehind = false;       ///< the files lack records, or have some that were struck out
    bool _hasStruck = false;      ///< the files still have records that StrikeOutChangesAfter() has removed
};
