#include "core/UpCall.h"

#include "core/Game.h"

bool IsSomebodyThere(Upstairs who) {
    return who == Upstairs::Screen ? Game::Windows != nullptr : Game::Instance != nullptr;
}
