// Moments about teams.

#include "core/Game.h"
#include "core/GameLocalization.h"
#include "devtools/hand/Hand.h"
#include "devtools/moments/PlayerMoment.h"
#include "engine/time/Clock.h"
#include "engine/ui/Moment.h"
#include "events/GlobalData.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"
#include "social/chat/UserChat.h"
#include "social/teams/GlobalCommunities.h"
#include "social/teams/UserCommunity.h"
#include "standin/people/InventedWords.h"
#include "standin/teams/TeamChanges.h"
#include "ui/windows/level/lives/FreeLivesWindow.h"
#include "ui/windows/teams/team/CommunityChooseEmblemWindow.h"
#include "ui/windows/teams/team/CommunityConfirmWindow.h"
#include "ui/windows/teams/team/CommunityEditWindow.h"
#include "ui/windows/teams/team/CommunityInfoWindow.h"
#include "ui/windows/teams/team/CommunityJoinRewardWindows.h"
#include "ui/windows/teams/team/CommunityListView.h"
#include "ui/windows/teams/team/JoinFlow.h"

namespace {
// TeamOnRequest and Lives are both 3, but have nothing to do with each other: the first is the id
// of a team, the second says what a member asks for.
constexpr int TeamLevel = 45, TeamOnRequest = 3, Lives = 3, Recipe = 50, EndlessLives = 34;
const std::string Loner = "9039";

// Both flags about the join reward are set, so that its window doesn't get in the way when a scene
// opens the team tab. The scene that wants this window calls AtLevel directly instead.
Hand& WithoutTeam(int level = TeamLevel) {
    Hand& hand = PlayerMoment::AtLevel(level);
    Game::User->Settings->WasCommunityJoinReward = true;
    Game::User->Settings->WasCommunityJoinRewardWindowShown = true;
    // The server keeps its own record of the player's level, so it has to be told the same number
    // as the game.
    hand.Server().Accounts.Find(CurrentUid())->Level = level;
    return hand;
}

// The reference points into the member list of `life`, so it must not outlive that object. Places
// count from 0.
const std::string& Mate(const TeamChanges& life, std::size_t place) {
    return life.Team.Members.At(place).first;
}

/// Makes the player a member of an invented team.
TeamChanges InTeam(TeamChanges::Roles role = TeamChanges::Roles::PAWN) {
    Hand& hand = WithoutTeam();
    TeamChanges life(hand.Server(),
                     StandInTeams(hand.Server()).Require(GameLocalization::Locale == LOCALE::RU ? 2 : 1),
                     Clock::Utc());
    // Delays the next whim of the invented members, such as a chat message. Otherwise, the whim would come
    // right after the player joins.
    life.Team.Plans = {{life.Now + 50, PlannedDeed::What::Whim}};
    // These messages come before the player enters, so the chat already has a past when the player
    // joins.
    for (const std::size_t place : {0, 1, 2}) life.Say(Mate(life, place), InventedWords::Now().Talk[place]);
    life.Enter(CurrentUid());
    // The player trades roles with the first member, so the team keeps the same number of members
    // in each role. This has to follow Enter, which puts the player among the members.
    if (role != TeamChanges::Roles::PAWN)
        std::swap(life.Team.Members.At(0).second.Role, life.Team.Members[CurrentUid()].Role);
    // The game learns of the team some time after the server does. Callers may use OwnTeam without
    // a check, because it is set once this wait is over.
    Hand::WaitUntil("the team", [] { return UserCommunity::OwnTeam(); });
    // The roles above were swapped directly in the team's data, so the game has to be sent the new
    // roster.
    life.Teams.Push(life.Team, life.Teams.Roster(life.Team));
    Hand::Wait(0.2);
    return life;
}

void OpenTab() {
    Hand::Tap("TeamsButton");
    Hand::Wait(1);
}

// Leaves the chat with an application to join, a request that has already got a gift, one without
// an answer, and one of the player's own.
void FillWithRequests(TeamChanges& life) {
    // The type and the level limit are set before Loner applies, so that the application has to
    // wait for an answer and isn't turned down for a low level.
    life.Team.Type = GlobalCommunity::COMMUNITY_TYPE_REQUEST;
    life.Team.MinLevel = 0;
    life.Apply(Loner);
    // Ask returns the request that Give then answers: member 1 asks, and member 2 gives.
    life.Give(Mate(life, 2), Mate(life, 1), life.Ask(Mate(life, 1), Lives));
    life.Ask(Mate(life, 3), Recipe);
    Game::User->Community->Chat->SendItemRequest(Lives, 5);
}

// Takes a string and not a char, because one letter can be several bytes: U+0301 has two in UTF-8,
// so 99 of them make 198 bytes. Zero or fewer times give an empty text.
std::string Repeated(std::string_view letter, int times) {
    std::string text;
    while (times-- > 0) text += letter;
    return text;
}

// These lines are hard to draw: they have stacked marks, joined letters, text that runs from right
// to left, and emoji made of several code points.
constexpr const char* ManyLanguages[] = {
    "Tiếng Việt: Thế giới rộng lớn, ỘỄẶ",
    "हिन्दी: राष्ट्र की श्रृंखला, बच्चों का क्षेत्र",
    "ไทย: ที่นี่มีน้ำดื่มฟรี ปู่ญ่า",
    "עברית: בְּרֵאשִׁית בָּרָא אֱלֹהִים",
    "العربية: بِسْمِ ٱللَّهِ ٱلرَّحْمَٰنِ",
    "বাংলা: তৃষ্ণার্ত, தமிழ்: ஸ்ரீ, తెలుగు: రాష్ట్రం",
    "👨‍👩‍👧‍👦 👩🏽‍❤️‍💋‍👨🏿 🇩🇪🇮🇳 1️⃣ ❤️‍🔥",
};

/// A team whose members have troublesome names and messages, such as very long ones.
TeamChanges AmongRogues() {
    TeamChanges life = InTeam(TeamChanges::Roles::LEADER);
    life.Team.Name = std::string(60, 'W');
    life.Team.Description = "<size=400%>big</size>\n\n@1 " + std::string(10'000, 'M');
    life.Ask(Mate(life, 1), Lives);
    life.Say(Mate(life, 2), std::string(200, 'W'));
    // The bytes ff and fe never occur in valid UTF-8, and the last two characters are a backslash
    // and an n, not a line break.
    life.Say(Mate(life, 3), "<color=red>@1 @2</color><br>\n\n\n日本語 \xff\xfe \\n");
    // All these marks belong to a single letter, half of them above it and half below, so they
    // pile up far beyond the height of a line.
    life.Say(Mate(life, 4), "Hi" + Repeated("\u0301", 99) + Repeated("\u0323", 99));
    life.Say(Mate(life, 5), "1" + Repeated("\u20E3", 199));
    // The names are changed in this roster, and the game sees them only after the push below.
    ServerCommunity news = life.Teams.Roster(life.Team);
    for (auto& [uid, user] : news.ServerUsers)
        user.Info->FirstName = uid.back() % 2 ? "<b>@1</b>\nЖ" : std::string(500, 'W');
    // Member 3 also sent the message with colour tags, so a golden name and stray markup meet in
    // the same chat entry.
    news.ServerUsers[Mate(life, 3)].Info->GoldenNameTime = life.Now + 3600;
    life.Teams.Push(life.Team, news);
    Hand::Wait(0.2);
    return life;
}

const Moment KNOWN[] = {
    {"Windows/SettingsWindow/InTeam",
     [] {
         InTeam();
         Hand::Tap("BtnSettings");
         Hand::Tap("ToggleMusic");
     }},
    {"Windows/FreeLivesWindow/InTeam", [] { InTeam(), FreeLivesWindow::Of(); }},
    {"Windows/CollectionsScreen/NoRecipesInTeam",
     [] {
         InTeam();
         Hand::Tap("CollectionsButton");
         Hand::Tap("RequestTabButton");
     }},
    {"Teams/LowLevel",
     [] {
         WithoutTeam(8);
         OpenTab();
     }},
    {"Teams/Offline",
     [] {
         // The connection is cut before the tab opens, so the tab has to cope without an answer
         // from the server.
         WithoutTeam().SetOnline(false);
         OpenTab();
     }},
    {"Teams/List",
     [] {
         WithoutTeam();
         OpenTab();
     }},
    {"Teams/List/NotFound",
     [] {
         WithoutTeam();
         OpenTab();
         Hand::Type("SearchInput", "Marmalade");
         Hand::Tap("BtnSearch");
     }},
    {"Teams/Create",
     [] {
         WithoutTeam();
         OpenTab();
         Hand::Tap("CreateTab");
     }},
    {"Teams/Create/SecondTap",
     [] {
         WithoutTeam();
         OpenTab();
         Hand::Tap("CreateTab");
         Hand::Type("NameInput", "Crumbs");
         Hand::Type("DescriptionInput", "Small and sweet");
         Hand::Tap("BtnCreate");
     }},
    {"Teams/Chat",
     [] {
         InTeam();
         Game::User->Community->Chat->SendMessage(Game::Localize("join_community_title"));
         Hand::Wait(45);
         OpenTab();
     }},
    {"Teams/Chat/Requests",
     [] {
         TeamChanges life = InTeam(TeamChanges::Roles::LEADER);
         FillWithRequests(life);
         OpenTab();
     }},
    {"Teams/Chat/Gifts",
     [] {
         TeamChanges life = InTeam();
         life.Treat(Mate(life, 1), 3, EndlessLives);
         life.Treat(CurrentUid(), 1, EndlessLives);
         life.GivePass(Mate(life, 2), "cafe");
         OpenTab();
         Hand::Tap("BtnMessage");
         Hand::Type("MessageInput", Game::Localize("no_free_lives"));
     }},
    {"Teams/Chat/Rogues",
     [] {
         AmongRogues();
         OpenTab();
     }},
    {"Teams/Chat/Languages",
     [] {
         TeamChanges life = InTeam();
         std::size_t mate = 0;
         // Each line comes from another member, so the team needs at least seven: places 0 to 6.
         for (const char* line : ManyLanguages) life.Say(Mate(life, mate++), line);
         OpenTab();
     }},

    {"Windows/CommunityInfoWindow",
     [] {
         WithoutTeam();
         CommunityInfoWindow::Of(TeamOnRequest);
     }},
    {"Windows/CommunityInfoWindow/Leader",
     [] {
         CommunityInfoWindow::Of(InTeam(TeamChanges::Roles::LEADER).Team.Id);
         Hand::Wait(0.5);
         // The wait above gives the window time to fill its list, since front() needs at least one
         // match. The tap goes to the parent of the match, which is the first one found.
         Hand::Tap(Hand::FindAll("Members/Helped").front()->Parent());
     }},
    {"Windows/CommunityInfoWindow/Rogues", [] { CommunityInfoWindow::Of(AmongRogues().Team.Id); }},
    {"Windows/CommunityEditWindow",
     [] {
         InTeam(TeamChanges::Roles::LEADER);
         CommunityEditWindow::Of(*UserCommunity::OwnTeam());
     }},
    {"Windows/CommunityChooseEmblemWindow",
     [] {
         WithoutTeam();
         CommunityChooseEmblemWindow::Of({70}, {});
     }},
    {"Windows/CommunitySearchWindow",
     [] {
         InTeam();
         CommunitySearchWindow::Of();
     }},
    {"Windows/CommunityConfirmWindow",
     [] {
         InTeam();
         CommunityConfirmWindow::AskAndLeave();
     }},
    {"Windows/CommunityChangeScreen",
     [] {
         InTeam();
         // The team arrives later, and only then does the join flow start. The player is already
         // in another team, so joining means a change of teams.
         Game::Global->Communities->GetCommunity(TeamOnRequest).Then(&JoinFlow::TryJoinToCommunity);
     }},
    {"Windows/CommunityJoinRewardWindow",
     [] {
         // Doesn't use WithoutTeam, which would mark the join reward as already shown.
         PlayerMoment::AtLevel(TeamLevel);
         OpenTab();
     }},
    {"Windows/CommunityJoinRewardCompleteWindow",
     [] {
         WithoutTeam();
         CommunityJoinRewardCompleteWindow::Of({ItemCount(1, 50)}, {});
     }},
    {"Windows/CommunityJoinRewardCompleteWindow/Founder",
     [] {
         WithoutTeam();
         Game::Global->Communities->InitCommunity(*GlobalCommunity::GetRandom(false));
         // Founding a team takes time on the server, so the window for the founder opens only once
         // the player has the team.
         Hand::WaitUntil("the team", [] { return UserCommunity::OwnTeam(); });
         CommunityJoinRewardCompleteWindow::Of({ItemCount(1, 50)}, {});
     }},
};
} // namespace
