#pragma once

#include "engine/core/FieldTable.h"

/// The server's configuration model, as of the last download.
struct ModelVersionData {
    std::int64_t Version = 0;
    std::int64_t Time = 0;

    RECORD(ModelVersionData);
};
