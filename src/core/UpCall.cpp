/*
 * Decides whether an `UpCall` can be answered now, from two pointers in `Game`.
 */
#include "core/UpCall.h"

#include "core/Game.h"

bool IsSomebodyThere(Upstairs who) {
    switch (who) {
    case Upstairs::Model:
        return true;
    case Upstairs::Screen:
        return Game::Windows != nullptr;
    case Upstairs::Flow:
        return Game::Instance != nullptr;
    }
    return false;
}
