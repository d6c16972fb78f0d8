/*
 * Times the chat window of a team with 1000 lines, both while it scrolls and while it loads pages.
 * LongChat brings the game to that state and leaves the moment open, so each benchmark ends it
 * after its loop.
 */
#include "Budget.h"
#include "core/Game.h"
#include "devtools/hand/Hand.h"
#include "devtools/moments/PlayerMoment.h"
#include "engine/draw/Renderer.h"
#include "engine/time/Engine.h"
#include "engine/ui/Moment.h"
#include "engine/ui/ScrollRect.h"
#include "foundation/Format.h"
#include "net/records/ServerCommunity.h"
#include "profile/UserData.h"
#include "social/chat/UserChat.h"
#include "social/teams/UserCommunity.h"
#include "ui/windows/teams/chat/ChatView.h"

namespace {
constexpr int Lines = 1000;

ChatView& LongChat() {
    Engine::Reset();
    Moment::Start("Teams/Chat");
    Renderer::SetOn(true);
    const auto& members = UserCommunity::OwnTeam()->Participants;
    ServerCommunity record;
    for (int i = 0; i < Lines; ++i)
        record.Chat.push_back(
            {.Time = 1000 + i,
             .SenderId = members[i % members.size()].User->Uid(),
             .Text = Format(i % 3 ? "Level {} is done"
                                  : "One move short on level {}, and that for the third time today",
                            i)});
    Game::User->Community->Chat->Update(record);
    Engine::Frame(); // in which the view takes up the new lines
    return *Hand::FindAll("ChatView").at(0)->Get<ChatView>();
}

/// With every page loaded, at the speed of a hard fling.
void FrameOfScrollingAThousandLines(benchmark::State& state) {
    Budget::Milliseconds(state, 8);
    ChatView& view = LongChat();
    while (view.ShownCount() < Lines) view.LoadNextPage();
    int frame = 0;
    for (auto _ : state) {
        // Each frame moves on by 1/2000 of the range; the 600 iterations end at 599/2000, or about
        // 0.3, before the remainder starts over.
        view.Get<ScrollRect>()->SetPosition({0, static_cast<float>(frame++ % 2000) / 2000});
        Engine::Frame();
    }
    PlayerMoment::End();
}
BENCHMARK(FrameOfScrollingAThousandLines)->Unit(benchmark::kMillisecond)->Iterations(600);

void LoadingAPageOfTheChat(benchmark::State& state) {
    Budget::Milliseconds(state, 4);
    ChatView& view = LongChat();
    for (auto _ : state) view.LoadNextPage();
    PlayerMoment::End();
}
// One load fewer than the chat has full pages: with 50 lines to a page it would be 1000 / 50 - 1 =
// 19.
BENCHMARK(LoadingAPageOfTheChat)->Unit(benchmark::kMillisecond)->Iterations(Lines / ChatView::PAGE_SIZE - 1);
} // namespace
