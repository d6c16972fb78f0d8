/*
 * Times the frames of a player list while it scrolls through 10,000 rows. The rating is built in
 * memory and given to the game, the page is shown with it, and only then does the timed loop move
 * the list.
 */
#include "Budget.h"
#include "core/Game.h"
#include "devtools/hand/Hand.h"
#include "devtools/moments/PlayerMoment.h"
#include "engine/draw/Renderer.h"
#include "engine/time/Engine.h"
#include "engine/ui/Moment.h"
#include "engine/ui/ScrollRect.h"
#include "events/GlobalData.h"
#include "ui/windows/ratings/LeaderboardListView.h"

namespace {
/// At the speed of a hard fling: a new row in every other frame.
void FrameOfScrollingTenThousandPlayers(benchmark::State& state) {
    Budget::Milliseconds(state, 8);
    constexpr int Players = 10'000;
    Engine::Reset();
    Moment::Start("Ratings/Players");
    Hand::Wait(1);
    Renderer::SetOn(true);
    ServerRating rating;
    for (int place = 1; place <= Players; ++place) {
        const std::string uid = std::to_string(50'000 + place);
        ServerUserByRating& player = rating.ServerUsersWorld.Make().Data[uid];
        player.Info = ServerUserInfo{.Uid = uid, .FirstName = "Cook " + uid};
        player.Place = place;
    }
    Game::Global->Rating->Update(&rating);
    Object* page = Hand::FindAll("PlayersPage").at(0);
    // The moment opened the page before this rating was filled in, so it is shown once more.
    page->Get<LeaderboardPlayers>()->Show();

    int frame = 0;
    for (auto _ : state) {
        // Starts at 1, the top, and moves by 1/20,000 of the range a frame, about half a row; 600
        // frames pass some 300 rows.
        page->FirstBelow<ScrollRect>()->SetPosition({0, 1 - static_cast<float>(frame++) / (2 * Players)});
        Engine::Frame();
    }
    PlayerMoment::End();
}
BENCHMARK(FrameOfScrollingTenThousandPlayers)->Unit(benchmark::kMillisecond)->Iterations(600);
} // namespace
