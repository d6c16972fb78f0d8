#pragma once

#include "core/UpCall.h"

/// True if the settings require a check of the free disk space before each write of a file.
inline ModelCall<bool()> ChecksFreeSpace;
