/*
 * Gives each test a fresh, initialised UserData in Game::User.
 */
#include "UserTest.h"

#include "profile/UserData.h"

UserTest::UserTest() {
    Game::User = Make<UserData>();
    Game::User->Init();
}
