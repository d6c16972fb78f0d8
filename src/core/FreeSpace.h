#pragma once

#include "core/UpCall.h"

/// True if the settings require a check of the free disk space before a file is written.
inline ModelCall<bool()> ChecksFreeSpace;
