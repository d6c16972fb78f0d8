#pragma once

// Compiled once for all tests.

#include "engine/Common.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
