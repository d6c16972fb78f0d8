#pragma once

// Compiled once for all tests.

#include "Precompiled.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
