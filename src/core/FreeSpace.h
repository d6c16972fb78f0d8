#pragma once

#include "core/UpCall.h"

/// Whether the settings want files to be written only where the disk has room.
inline ModelCall<bool()> ChecksFreeSpace;
