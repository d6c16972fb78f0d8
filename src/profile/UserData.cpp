#include "profile/UserData.h"

#include "config/StaticData.h"
#include "core/Game.h"

int UserData::Group() {
    return Game::Static ? Game::Static->Group : 1;
}
