/*
 * Binds the members common to all answers to their JSON keys, and passes the server's time and
 * session key on to the game's global state.
 */
#include "net/records/BaseResponse.h"

#include "core/Game.h"
#include "foundation/GameTime.h"
#include "net/records/Rows.h"

RECORD_FIELDS(ServerItemInfo, IF_SET("c", Change), IF_SET("r", Count));
RECORD_FIELDS(ServerRemoteUser, FIELD(uid), FIELD(auth_key), FIELD(level), FIELD(fn), FIELD(rt), FIELD(exp),
              FIELD(avatar), FIELD(money), FIELD(saves).OmitDefault(), FIELD(played_save).OmitDefault());
RECORD_FIELDS(BaseResponse, IF_SET("error", Error), IF_SET("warn", Warning), IF_SET("fv", Version),
              IF_SET("tm", TimeStamp), IF_SET("ssk", Ssk), IF_SET("fstssk", Fstssk),
              IF_SET("is_local", IsLocal), IF_SET("c_items", ChangeItems),
              IF_SET("profile_changed", ProfileChanged), IF_SET("remote_profile", RemoteProfile));

void BaseResponse::OnParsed(std::string_view) {
    GameTime::UpdateFromServer(TimeStamp);
    // Tests for presence, not value: a key of 0 is taken over too, and an answer without one
    // leaves the session as it is.
    if (Fstssk) Game::SessionKey = Fstssk;
}
