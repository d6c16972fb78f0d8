/*
 * Decides whether a name is gold now by comparing an end time with the clock; the end second still
 * counts.
 */
#include "profile/UserGoldenName.h"

#include "config/items/Item.h"
#include "foundation/GameTime.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"

UserGoldenName::UserGoldenName(UserData* user)
    : _user(user) {}

bool UserGoldenName::IsGoldenName() const {
    return (_user->IsCurrent() ? (*_user->Items)[Item::GOLDEN_NAME] : _timeStampByServer) >= GameTime::Now();
}
