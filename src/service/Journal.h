#pragma once

#include "engine/data/Json.h"

#include <deque>
#include <limits>
#include <string>

class Operation;
struct BaseResponse;

/// The operations that the device has answered and the server hasn't acknowledged yet, oldest first. They lie
/// on the disk in three files, so that a long list isn't written anew for each change:
///
/// - "logs" is the whole list.
/// - A second file gets each new record at once, as a line. It is deleted when the list is written.
/// - A third file says how many records of a long list the server has acknowledged since.
///
/// An operation that changes the profile is noted here before the profile is saved. If the game ends between
/// the two, or the saves fail, or a backup has to be read, the profile is older than the journal. Then the
/// journal strikes out the changes that the profile lacks.
///
/// A list that the disk doesn't take stays in memory until the program ends, also when the game is loaded
/// anew.
class Journal {
public:
    static constexpr const char* LOG_FILE_NAME = "logs";

    /// Request and answer as the server wants them: without the player's keys, and without what it knows
    /// anyway.
    static std::string Record(const Operation& operation, const BaseResponse& response);

    /// With the number that the saved profile has reached. What can't be read is passed over.
    void Read(int savedSequence = std::numeric_limits<int>::max());
    void Add(std::string record);
    std::size_t Count() const { return _records.size(); }
    /// The number of the newest record; 0 without one.
    int LastSequence() const;
    std::vector<RawJson> Oldest(std::size_t most) const;
    void RemoveOldest(std::size_t count);
    /// Those that the profile lacks; the list is written with the next save.
    void StrikeOutChangesAfter(int savedSequence);
    /// Writes the list, if the disk doesn't have all of it, or if that is cheap.
    void Save();
    /// Deletes the files too.
    void Clear();

private:
    void ReadFiles();
    void ReadRecent();
    void LeaveOutUploaded();

    std::deque<std::string> _records;
    std::size_t _bytes = 0;
    std::size_t _uploaded = 0;    ///< records that the files still begin with
    int _lastUploaded = 0;        ///< the number of the last of them
    bool _hasNewUploaded = false; ///< the third file doesn't know of all
    bool _hasRecent = false;      ///< records stand in the second file
    bool _isBehind = false;       ///< the files together don't say what the list does
    bool _hasStruck = false;      ///< the files still hold what was struck out
};
