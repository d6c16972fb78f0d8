/*
 * Sets up scenes from the start of the game, most of which show the preloader at a fixed progress
 * and then trigger one of its messages.
 */
#include "config/Settings.h"
#include "core/Game.h"
#include "devtools/moments/PlayerMoment.h"
#include "engine/ui/Moment.h"
#include "flow/start/GameEntry.h"
#include "flow/start/SavedGameCheck.h"
#include "service/LostAccount.h"
#include "ui/preloader/PreloaderScreen.h"

namespace {
PreloaderScreen& Preloader() {
    PlayerMoment::AtLevel(2);
    GameEntry::ShowPreloader();
    Game::Preloader->SetProgress(64);
    Game::Preloader->SetUid("1000001");
    return *Game::Preloader;
}

const Moment loading("Start/Loading", [] { Preloader(); });
const Moment tooOld("Start/TooOld", [] { Preloader().OnVersionError(); });
void TellOf(LostAccount::Finding finding) {
    Preloader();
    // TellOfLostAccount takes no argument, so the finding must be noted before it is called.
    LostAccount::NoteFound(finding);
    SavedGameCheck::TellOfLostAccount();
}

const Moment lostAccount("Start/LostAccount", [] { TellOf(LostAccount::Finding::ReplacedByOther); });
const Moment refusedAccount("Start/RefusedAccount", [] { TellOf(LostAccount::Finding::Refused); });
const Moment formerAccount("Start/FormerAccount", [] {
    PlayerMoment::AtLevel(8);
    LostAccount::AskForFormer();
});
const Moment offerToSave("Start/OfferToSave", [] {
    PreloaderScreen& screen = Preloader();
    // Set only after Preloader has prepared the player, and before the check that may offer to
    // save.
    Game::Settings->NEED_SHOW_SAVE_PROGRESS_IN_PRELOADER = true;
    screen.CheckSocialSave();
});
} // namespace
