#include "ui/hud/counters/StarsPanel.h"

#include "core/Game.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "ui/windows/level/NeedStarsLevelScreen.h"

COMPONENT_FIELDS(StarsPanel, FIELD(_fromWindow));

Observable<std::int64_t>* StarsPanel::Property() const {
    return Game::User ? Game::User->Items->ReactiveStars() : nullptr;
}

void StarsPanel::OnAddClick() {
    NeedStarsLevelScreen::Of(!_fromWindow);
}
