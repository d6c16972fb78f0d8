#pragma once

#include "config/store/StaticDataParser.h"
#include "config/store/StaticFilesGate.h"
#include "net/operations/Operation.h"

/// The question for newer configuration files: which the device has, and in which versions.
struct UpdateStaticDataOperation : Operation {
    struct Request : BaseApiRequest {
        std::vector<FileWithVersion> Files;
        RECORD(Request);
    };

    struct FileWithVersionData {
        std::string Data;
        std::int64_t Ver = 0;
    };

    /// The answer is no JSON. Its first line has the version and the time of the server's model, "12;345";
    /// then each newer file follows as a line "name;version;length" and its content, as long as that says.
    /// Lengths count what UTF-16 would need.
    struct StaticDataResponse {
        ModelVersionData ModelData;
        OrderedMap<std::string, FileWithVersionData> Files;

        /// Throws std::invalid_argument for anything that isn't exactly this.
        static StaticDataResponse Parse(std::string_view text);
    };

    using Response = NotJsonResponse;

    explicit UpdateStaticDataOperation(std::int64_t group);
    OPERATION(UpdateStaticDataOperation);
};

/// Fetches newer configuration files. They are stored, and read when the game loads the next time.
class StaticDataUpdater : public StaticFilesGate {
public:
    /// Asks at most once for each group until the game loads again. Resolved when all files are stored, or
    /// when there is nothing to do; stays open when the request fails.
    static Promise<> Update();
    /// For a soft reload: every group may ask again.
    static void ForgetCheckedGroups() { CheckedGroupsInCurrentSession.clear(); }

private:
    static Promise<> Download(std::int64_t group);

    static inline std::vector<std::int64_t> CheckedGroupsInCurrentSession;
};
