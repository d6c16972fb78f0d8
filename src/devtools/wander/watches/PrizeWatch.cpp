#include "devtools/wander/watches/PrizeWatch.h"

#include "core/Game.h"
#include "events/GlobalData.h"
#include "events/cups/GlobalCups.h"
#include "events/leagues/GlobalLeague.h"
#include "events/leagues/GlobalLeagues.h"
#include "events/races/GlobalRaces.h"
#include "events/ratings/GlobalContests.h"
#include "foundation/Format.h"
#include "net/IServiceProvider.h"
#include "net/operations/ItemOperations.h"
#include "net/operations/LocalSaveOperations.h"
#include "net/operations/OperationWatch.h"
#include "net/records/BaseApiResponse.h"
#include "profile/UserData.h"
#include "standin/StandInServer.h"
#include "standin/UnconfirmedGifts.h"
#include "standin/events/EventRooms.h"

namespace {
/// The room of the competition with this type; may be null.
const EventRoom* RoomOf(const std::string& type) {
    if (type == "royal") return GlobalLeagues::Joined() ? &GlobalLeagues::Joined()->Room : nullptr;
    const UserRoomEvent* event = type == "king"     ? Game::Global->Cups->All.Get(type).Get()
                                 : type == "weekly" ? static_cast<UserRoomEvent*>(GlobalContests::Weekly())
                                                    : GlobalRaces::OfType(type);
    return event ? &event->Room : nullptr;
}

/// True if the player is still in the room in which this prize was won. A prize's id names the event and the
/// second in which the room began.
bool CanBeFetched(const std::string& id) {
    const EventRoom* room = RoomOf(id.substr(0, id.find("_prize:")));
    return room && room->IsJoined() && id.ends_with(Format(":{}", room->RoomTimeStart));
}
} // namespace

PrizeWatch::PrizeWatch(Walk& walk)
    : Watch(walk) {
    OperationWatch::Answered.Add(this, [this](const Operation& operation, const BaseResponse& answer) {
        if (operation.Is<AddServerDropOperation>() && answer.Error.empty())
            _justCome.insert(operation.RequestAs<AddServerDropOperation>().Drop.Id);
        // Notes which prizes have come, because the saved game that replaces the present one may lack them.
        if (operation.Is<LocalSaveServerProfileOperation>()) _come.merge(_justCome);
    });
    walk.Wiped.Add(this, [this] { _come.merge(_justCome); });
}

void PrizeWatch::AtRest() {
    StandInServer& server = _walk.device.Server();
    if (StandInAccount* account = server.Accounts.Find(Game::User->Uid()))
        for (const std::string& id : EventRooms::OwedPrizes(server, *account)) _owed[id] = account->Uid;
    // Notes now which prizes have come, because another saved game may later replace the present one.
    for (const Json& id : Game::ServiceProvider->Data()->Setting("credited_drops").Elements())
        _come.insert(id.Text());
}

void PrizeWatch::AtEnd() {
    StandInAccount* account = _walk.device.Server().Accounts.Find(Game::User->Uid());
    if (!account || !Game::Global) return;
    AtRest();
    const std::vector<ServerDrop>& onTheirWay = account->Saved.Get<SavedDebts>().Gifts;
    for (const auto& [id, uid] : _owed)
        if (uid == account->Uid && !_come.contains(id) && !CanBeFetched(id) &&
            !std::ranges::count(onTheirWay, id, &ServerDrop::Id))
            _walk.Fail(Format("{} was won and never came, and can't be fetched any more", id));
}
