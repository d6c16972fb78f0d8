#pragma once

#include "config/ConfigTest.h"

/// A test with a player who has just been made.
class UserTest : public ConfigTest {
protected:
    UserTest();
};
