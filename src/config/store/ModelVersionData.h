#pragma once

#include "engine/core/FieldTable.h"

/// The version and the time stamp of the configuration that was last downloaded from the server.
struct ModelVersionData {
    std::int64_t Version = 0;
    std::int64_t Time = 0;

    RECORD(ModelVersionData);
};
