#pragma once

#include "config/store/StaticDataParser.h"
#include "config/store/StaticFilesGate.h"
#include "net/operations/Operation.h"

/// Asks the server for newer configuration files. The request lists the device's files and their versions.
struct UpdateStaticDataOperation : Operation {
    struct Request : BaseApiRequest {
        std::vector<FileWithVersion> Files;
        RECORD(Request);
    };

    struct FileWithVersionData {
        std::string Data;
        std::int64_t Ver = 0;
    };

    /// The server's answer, which isn't JSON. The first line has the version and the time stamp of the
    /// server's configuration, as "12;345". Each newer file follows as a line "name;version;length" and its
    /// content. The length counts UTF-16 units.
    struct StaticDataResponse {
        ModelVersionData ModelData;
        OrderedMap<std::string, FileWithVersionData> Files;

        /// Reads the server's answer. Throws std::invalid_argument if the text doesn't have the expected
        /// form.
        static StaticDataResponse Parse(std::string_view text);
    };

    using Response = NotJsonResponse;

    explicit UpdateStaticDataOperation(std::int64_t group);
    OPERATION(UpdateStaticDataOperation);
};

/// Fetches newer configuration files from the server, and stores them. A load of the game waits some seconds
/// for them. If they come later, the next load reads them.
class StaticDataUpdater : public StaticFilesGate {
public:
    /// Fetches the newer files for the player's group, at most once per load for each group. Resolved when
    /// they are stored, or if there is nothing to do. If the request fails, the promise stays pending.
    static Promise<> Update();
    /// Lets Update() ask the server again for every group. Called when the game reloads.
    static void ForgetCheckedGroups() { CheckedGroupsInCurrentSession.clear(); }

private:
    static Promise<> Download(std::int64_t group);

    static inline std::vector<std::int64_t> CheckedGroupsInCurrentSession;
};
