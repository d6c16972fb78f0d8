/*
 * Runs operations on timed events against the local server and compares the saved profile and the
 * answer with what is expected. A test hands Check a table whose rows hold a title, the starting
 * profile, the operations in order, the profile wanted afterwards and, where it matters, the
 * answer to the last operation. The helpers write both sides as JSON text, so a row names just the
 * keys it is about. The numbers rest on a clock that stands at 100000, on player 7 and on team 3.
 * "same" asks that the last operation has left the profile as the ones before it made it.
 */
#include "net/operations/LocalSaveOperations.h"
#include "net/operations/PassOperations.h"
#include "net/operations/TempleOperations.h"
#include "net/operations/TestOperations.h"
#include "service/local/LocalTest.h"

namespace {
class LocalEvents : public LocalTest {
protected:
    /// Shared data, and the player's record, for a profile or an answer.
    static std::string Global(const std::string& global, const std::string& user = "") {
        // Both arguments are the insides of JSON objects, without the outer braces, so that
        // callers can join several keys by commas. An empty user leaves the whole "user" key out
        // instead of writing an empty object: a global of "a":1 alone gives {"global":{"a":1}}.
        return R"({"global":{)" + global + "}" + (user.empty() ? "" : R"(,"user":{)" + user + "}") + "}";
    }
    // The events go into the team's shared record and member into the player's own. The default
    // makes the player a member of team 3; rows about having no team or losing it pass another
    // member or build the answer with Global.
    static std::string TeamEvents(const std::string& events, const std::string& member = R"("id":3)") {
        return Global(R"("cmmnt":{"events":{)" + events + "}}", R"("cmmnt":{)" + member + "}");
    }
    // Only the shared part of the parsed answer reaches the operation, so the user part that
    // TeamEvents writes into an answer has no effect here. lastWordAt is the time up to which the
    // server's scores count as complete. With the default 0 the player's own points outlive the
    // end of an event.
    static Operation Merge(const std::string& answer, std::int64_t lastWordAt = 0) {
        return LocalSaveServerGlobalDataOperation(ReadJson<BaseApiResponse>(answer).Global, lastWordAt);
    }
};
} // namespace

TEST_F(LocalEvents, RoomsKeepScoresThatTheServerHasNotHeardOf) {
    // Puts one and the same event under a cup, a race and a league, so that a row asks for its
    // rule in all three at once. end is the room's etm as JSON text, and another id makes it
    // another event.
    const auto rooms = [](const std::string& end, const std::string& scores, int id = 1) {
        const std::string event =
            R"({"id":)" + std::to_string(id) + R"(,"room":{"etm":)" + end + R"(,"sc":{)" + scores + "}}}";
        return Global(R"("cups":{"king":)" + event + R"(},"race":{"tip":)" + event +
                      R"(},"leagues":{"royal":)" + event + "}");
    };
    // There is a player for each way in which the two sides can differ: 7 is the player, with 50
    // here and 40 there, 8 is a rival with the same two numbers, 9 is known to the device alone
    // and 5 to the server alone.
    const std::string own = R"("7":50,"8":50,"9":1)", theirs = R"("7":40,"8":40,"5":2)";
    // While the room runs, the three kinds differ. The cup keeps the higher number of a player and
    // whoever is known to either side. The race takes the server's 40 for rival 8 and protects
    // just the player's 50. The league does so too, but also keeps 9, whom the server didn't name.
    const std::string running = Global(R"("cups":{"king":{"room":{"sc":{"7":50,"8":50,"9":1,"5":2}}}},
        "race":{"tip":{"room":{"sc":{"7":50,"8":40}}}},"leagues":{"royal":{"lvl":6,"room":{"sc":{"7":50,"8":40,"9":1}}}})");
    // An etm of 100000 is already over at this clock. The player's 50 then survives if the
    // server's last word, 0 or 99999, is older than the end; at 100000 the server's 40 counts.
    // Scores aren't carried into a room with another id, and a race with the same id but another
    // sid is a new run too. A ratings page with from 51 is added to what is there, while one with
    // from 1 starts the list anew. Of the pass the schedule is the server's, but the points stay
    // at the device's 5.
    Check({
        {"while they run", rooms("200000", own), {Merge(rooms("200000", theirs))}, running, running},
        {"afterwards only the player's own",
         rooms("200000", own),
         {Merge(rooms("100000", theirs))},
         rooms("100000", R"("7":50,"8":40,"5":2)")},
        {"not even these by the server's last word",
         rooms("200000", own),
         {Merge(rooms("100000", theirs), 100000)},
         rooms("100000", theirs)},
        {"which it can't have said before the end",
         rooms("200000", own),
         {Merge(rooms("100000", theirs), 99999)},
         rooms("100000", R"("7":50)")},
        {"the next room, joined on another device, begins anew",
         rooms("100000", own),
         {Merge(rooms("200000", R"("7":2)", 2))},
         rooms("200000", R"("7":2,"8":null)", 2)},
        {"an ended event goes",
         rooms("200000", own),
         {Merge(Global(R"("cups":{"king":{"id":0}})"))},
         Global(R"("cups":{"king":null},"race":{"tip":{"id":1}})"),
         Global(R"("cups":{"king":null})")},
        {"the next run of a race takes the place of the last",
         Global(R"("race":{"tip":{"id":1,"room":{"sid":1}}})"),
         {Merge(Global(R"("race":{"tip":{"id":1,"room":{"sid":2}}})"))},
         Global(R"("race":{"tip":{"room":{"sid":2}}})")},
        {"so does a race whose time is over",
         Global(
             R"("race":{"schedule":[{"id":2,"etime":200000}],"midnight":{"room":{"sid":1}},"picnic":{"room":{"sid":2}}})"),
         {Merge(Global(R"("race":{"schedule":[]})"))},
         Global(R"("race":{"schedule":[],"midnight":null,"picnic":{}})")},
        {"a new dig",
         Global(R"("temple":{"caribbean":{"id":1,"local":{"picks":3}}})"),
         {Merge(Global(R"("temple":{"schedule":[{"id":2,"etime":200000}]})"))},
         "{}",
         Global(R"("temple":{"caribbean":{"id":-1,"local":null}})")},
        {"a pass is the device's",
         Global(R"("pass":{"cafe":{"c":5}})"),
         {Merge(Global(R"("pass":{"schedule":[{"id":2}],"cafe":{"c":0}})"))},
         Global(R"("pass":{"schedule":[{"id":2}],"cafe":{"c":5}})")},
        {"pages of ratings",
         Global(R"("rating":{"users_world":{"data":{"1":{}}},"cmmnt_world":{"data":{"1":{}}}})"),
         {Merge(Global(
             R"("rating":{"users_world":{"from":51,"data":{"2":{}}},"cmmnt_world":{"from":1,"data":{"2":{}}}})"))},
         Global(
             R"("rating":{"users_world":{"data":{"1":{},"2":{}}},"cmmnt_world":{"data":{"1":null,"2":{}}}})")},
    });
}

TEST_F(LocalEvents, TheTeamIsMerged) {
    // Player 7 has 120 points here and 100 in the answers, so a row shows whose number has won. In
    // pchst true marks a chest that waits to be collected; a false must not turn into true again.
    const std::string chest =
        R"("chest":{"type":"chest","sid":1,"etm":200000,"th":[10,300],"sc":{"7":120,"9":1},"pchst":{"7":{"1":false}}})";
    // With thresholds of 10 and 300, a csc of 300 opens the second chest, while the first stays
    // false although it is reached as well. In the battle the player's team 3 is treated like the
    // player in the chest: it keeps its higher 50, and team 4 gets the server's 40. Membership is
    // read from prtusers and not from the id alone: a list without 7 takes away the team and its
    // events, even though the answer still names team 3.
    Check({
        {"the chest",
         TeamEvents(chest),
         {Merge(TeamEvents(R"("chest":{"type":"chest","csc":300,"sc":{"7":100,"8":5}})"))},
         TeamEvents(R"("chest":{"sc":{"7":120,"8":5,"9":null},"pchst":{"7":{"1":false,"2":true}}})")},
        {"its end, of which the news came before the last points",
         TeamEvents(chest),
         {Merge(TeamEvents(R"("chest":{"type":"chest","etm":100000,"sc":{"7":100}})"))},
         TeamEvents(R"("chest":{"sc":{"7":120}})")},
        {"its end, after which the server knew all points",
         TeamEvents(chest),
         {Merge(TeamEvents(R"("chest":{"type":"chest","etm":100000,"sc":{"7":100}})"), 100000)},
         TeamEvents(R"("chest":{"sc":{"7":100}})")},
        {"a new one",
         TeamEvents(chest),
         {Merge(TeamEvents(R"("chest":{"type":"chest","sid":2})"))},
         TeamEvents(R"("chest":{"sid":2,"sc":null,"pchst":null})")},
        {"chests from before joining",
         TeamEvents(chest),
         {Merge(TeamEvents(R"("chest":{"type":"chest","sid":2,"csc":20,"join_sc":15})"))},
         TeamEvents(R"("chest":{"pchst":null})")},
        {"the battle",
         TeamEvents(R"("battle":{"sid":1,"etm":200000,"room":{"sc":{"3":50,"4":50,"5":1}}})"),
         {Merge(TeamEvents(R"("battle":{"type":"battle","room":{"sc":{"3":40,"4":40}}})"))},
         TeamEvents(R"("battle":{"room":{"sc":{"3":50,"4":40,"5":null}}})")},
        {"no team, no events",
         TeamEvents(chest, R"("id":0,"event_chest":1,"event_lock_chest":"1:3")"),
         {Merge(Global(R"("cmmnt":{})"))},
         TeamEvents(R"("chest":null)", R"("event_chest":0,"event_battle":0,"event_lock_chest":"0:0")")},
        {"a member",
         TeamEvents(chest),
         {Merge(Global(R"("cmmnt":{"id":3,"data":{"nm":"Jam","prtusers":{"7":{}}}})"))},
         Global(R"("cmmnt":{"id":3,"data":{"nm":"Jam"},"events":{"chest":{}}})")},
        {"no longer",
         TeamEvents(chest),
         {Merge(Global(R"("cmmnt":{"id":3,"data":{"prtusers":{"8":{}}}})"))},
         Global(R"("cmmnt":{"id":null,"events":{"chest":null}})")},
    });
}

TEST_F(LocalEvents, TeamChestsAreTakenOnce) {
    // Chests are numbered from 1 in the operation and in pchst, whereas crwrd is a plain list.
    // Chest 2 therefore pays the second entry, 20 of item 1, and pchst has it ready for player 7.
    const std::string chest = TeamEvents(
        R"("chest":{"type":"chest","sid":8,"crwrd":[[{"id":1,"cnt":1}],[{"id":1,"cnt":20}]],"pchst":{"7":{"2":true}}})");
    const LocalEventTeamChestThresholdRewardOperation take("chest", 2);
    // Two takes give 20 and not 40, because the first uses up the mark. Chest 3 has neither a mark
    // nor a reward, so no items are reported. The end drops the marks that are left but keeps the
    // join_sc of 4 set before it.
    Check({
        {"taken", chest, {take, take}, R"({"user":{"items":{"1":20},"cmmnt":{"event_lock_chest":"8:3"}}})"},
        {"no such chest",
         chest,
         {LocalEventTeamChestThresholdRewardOperation("chest", 3)},
         "{}",
         R"({"c_items":null})"},
        {"the end",
         chest,
         {LocalEventTeamChestJoinLevelOperation(4), take, LocalEventEndOperation("chest")},
         "{}",
         TeamEvents(R"("chest":{"end":true,"pchst":null,"join_sc":4})",
                    R"("event_chest":-1,"event_lock_chest":null)")},
    });
}

TEST_F(LocalEvents, RacesPauseBetweenStages) {
    // Gives the picnic alone, without a schedule. This matters where it is the starting profile: a
    // race that isn't scheduled must not ask to be joined again after its pause.
    const auto race = [](const std::string& record) {
        return Global(R"("race":{"picnic":{)" + record + "}}");
    };
    // The room lasts until 150000, longer than a pause of 3600 from the clock on, so the plain
    // pause isn't cut short here.
    const std::string running = Global(R"("race":{"schedule":[{"type":"picnic","etime":200000}],
        "picnic":{"id":1,"cooldown":3600,"sh_end":true,"room":{"etm":150000,"sc":{"7":3,"8":9}}}})");
    const RaceCooldownOperation pause(1, "picnic");
    const RaceCooldownEndOperation resume(1, "picnic");
    // A pause ends at 100000 + 3600 = 103600, but no later than one second after the room: an etm
    // of 100060 gives 100061. It sets the player's points to 0 and removes the rivals. Resuming
    // clears the room and sets reinit, given a schedule. A weekly contest that has an id keeps the
    // player's 2 points when it is cleared; one without loses its scores.
    Check({
        {"a pause", running, {pause}, "{}", race(R"("cdt":103600,"room":{"sc":{"7":0,"8":null}})")},
        {"no longer than the race",
         race(R"("cooldown":3600,"room":{"etm":100060})"),
         {pause},
         race(R"("cdt":100061)")},
        {"in again", running, {pause, resume}, race(R"("id":-1,"cdt":0,"reinit":true,"room":null)")},
        {"not without a schedule", race(R"("cdt":5)"), {resume}, race(R"("reinit":false)")},
        {"cleared",
         running,
         {RaceSetNoNeedReinitOperation(1, "picnic", true)},
         race(R"("id":-1,"room":{"sid":-1,"sc":null})")},
        {"its end was shown",
         running,
         {RaceShowEndOperation(1, "picnic")},
         race(R"("sh_end":false,"room":{"sc":{"7":0}})")},
        {"a contest is emptied",
         Global(R"("contests":{"weekly":{"users":{"data":{"8":{}}},"room":{"sc":{"8":1}}}})"),
         {ContestWeeklyClearDataOperation()},
         Global(R"("contests":{"weekly":{"users":{"data":{"8":null}},"room":{"sc":{"8":null}}}})")},
        {"but not of the player's points while it is on",
         Global(R"("contests":{"weekly":{"id":1,"room":{"sc":{"7":2,"8":1}}}})"),
         {ContestWeeklyClearDataOperation()},
         Global(R"("contests":{"weekly":{"room":{"sc":{"7":2,"8":null}}}})")},
    });
}

TEST_F(LocalEvents, TheHungerSharesItsPot) {
    // The id is fixed at 4, the one that start and end name below. user holds what the player has
    // been paid.
    const auto fire = [](const std::string& record, const std::string& user = "") {
        return Global(R"("hunger":{"fire":{"id":4,)" + record + "}}", user);
    };
    const HungerStartOperation start(4, "fire");
    const HungerEndOperation end(4, "fire");
    // Three players are the player and two others, who get the ids -1 and -2; the first round ends
    // at 100000 + 600. A pot of 10 shared by 3 pays 4 to each, as it is rounded up, and a second
    // end adds nothing. After a loss the next round would start at 100600. With a room until
    // 103600 there is time for it, with one until 100300 there isn't, and the hunger is closed.
    Check({
        {"a start",
         Global(R"("hunger":{"schedule":[{"id":4,"type":"fire","etime":200000,"players":3,"steps":7,
             "init_reward":{"id":10,"cnt":1},"settings":{"round_time":600}}]})"),
         {start},
         fire(R"("ns":7,"cs":0,"players":3,"end_round_time":100600,"room":{"sid":4,"etm":200000},
             "users":{"data":{"-1":{"info":{"uid":"-1"}},"-2":{},"-3":null,"7":{"info":{"uid":"7"}}}})",
              R"("items":{"10":1})")},
        {"none is running",
         "{}",
         {start},
         Global(R"("hunger":{"fire":null})"),
         Global(R"("hunger":{"fire":{"id":-1}})")},
        {"won, once",
         fire(R"("ns":2,"cs":2,"players":3,"rwrd":[{"id":1,"cnt":10}],"room":{"sid":4})"),
         {end, end},
         fire(R"("end":true,"room":{"sid":-4})", R"("items":{"1":4})")},
        {"lost",
         fire(R"("ns":2,"cs":2,"lose":true,"pause":600,"room":{"sid":4,"etm":103600})"),
         {end},
         fire(R"("next_round":100600,"close":null,"room":{"sid":0})"),
         R"({"lose_close":true,"drop":null})"},
        {"too late for another round",
         fire(R"("ns":2,"pause":600,"room":{"sid":4,"etm":100300})"),
         {end},
         fire(R"("close":true,"room":{"sid":-4})"),
         R"({"lose_close":true})"},
    });
}

TEST_F(LocalEvents, TheDig) {
    // The record becomes the single entry of fields, so index 0 exists and index 1 does not.
    const auto dig = [](const std::string& picks, const std::string& field, const std::string& user = "") {
        return Global(R"("temple":{"caribbean":{"local":{"picks":)" + picks + R"(,"fields":[{)" + field +
                          "}]}}}",
                      user);
    };
    const std::string fresh = dig("3", R"("w":5,"it":[{},{}],"rwrd":[{"id":12,"cnt":1}])");
    const TempleFinishFieldOperation finish("caribbean", 0);
    const TempleOpenBlockOperation open("caribbean", 0, 2, 3);
    // A cell is stored as row * width + column: column 2 of row 3 in a field 5 wide is 3 * 5 + 2 =
    // 17. A pick is spent only if the field exists. Of the finds 1, 7 and -1 just index 1 lies
    // within the two items, and the others are ignored. The reward is a box, item 12, which is
    // paid as its content, 2 of item 10; finishing removes it, so a second finish pays nothing.
    Check({
        {"a cell", fresh, {open}, "{}", dig("2", R"("oc":[17])")},
        {"of no field", fresh, {TempleOpenBlockOperation("caribbean", 1, 0, 0)}, dig("3", R"("oc":null)")},
        {"a find",
         fresh,
         {TempleCollectFieldItemsOperation("caribbean", 0, {1, 7, -1})},
         dig("3", R"("it":[{"t":false},{"t":true}])")},
        {"a field pays", fresh, {finish}, "{}", R"({"reward":[{"id":10,"cnt":2}]})"},
        {"once", fresh, {finish, finish}, dig("3", R"("rwrd":null)", R"("items":{"10":2})")},
        {"after its end",
         fresh,
         {TempleClearOperation("caribbean"), open},
         "same",
         R"({"error":"No caribbean is active"})"},
    });
}

TEST_F(LocalEvents, APassPaysWhatWasReached) {
    const auto pass = [](const std::string& record, const std::string& items = "") {
        return Global(R"("pass":{"cafe":{)" + record + "}}",
                      items.empty() ? "" : R"("items":{)" + items + "}");
    };
    const PassEndOperation end(4, "cafe");
    // Asks for the first premium reward with three items that run until a moment instead of being
    // counted.
    const PassRewardOperation premium("cafe", 0, true, {{7, 1}, {11, 1}, {6, 1}});
    // Such a bonus is stretched to the pass's etime but never shortened: 150000 becomes 200000,
    // while 300000 stays. The steps need 10, 20 and 30 points. At the end 30 points pay what has
    // not been taken yet, so the 10 of item 1 come without the first step's item 10. With 130
    // points and the premium the cashbox adds 5 of item 2.
    Check({
        {"a start",
         Global(R"("pass":{"schedule":[{"id":4,"etime":200000}]})"),
         {PassStartOperation(4, "cafe")},
         pass(R"("id":4,"c":0,"p":false,"cr":{},"trh":{"need":[10,20,30]})"),
         R"({"etime":200000})"},
        {"of no kind",
         "{}",
         {PassStartOperation(4, "bar")},
         "same",
         R"({"rejected":"pass with bar not defined"})"},
        {"bonuses last until its end",
         pass(R"("etime":200000)", R"("11":150000,"6":300000)"),
         {premium},
         pass(R"("p":true,"cpr":{"0":true})", R"("7":200000,"11":200000,"6":300000)"),
         R"({"user":{"lives":{}}})"},
        {"and come once",
         pass(R"("etime":200000)"),
         {premium, premium},
         "same",
         R"({"rejected":"pass threshold 0 (True) already taked"})"},
        {"the end pays the rest",
         pass(R"("c":30,"cr":{"0":true})"),
         {end},
         pass(R"("id":4,"e":true,"c":null)", R"("1":10,"10":null)"),
         R"({"rwrd":[{"id":1,"cnt":10}],"drop":null})"},
        {"and the cashbox",
         pass(R"("c":130,"p":true)"),
         {end},
         pass("", R"("1":111,"10":3,"2":5)"),
         R"({"cash":[{"id":2,"cnt":5}]})"},
        {"a developer sets its points",
         pass(R"("id":4,"c":1)"),
         {PassCheatOperation({.Type = "cafe", .CheatAction = PassCheatAction::Scores, .Data = 30})},
         pass(R"("id":4,"c":30)")},
        {"or clears it",
         pass(R"("id":4,"c":1,"p":true)"),
         {PassCheatOperation({.Type = "cafe", .CheatAction = PassCheatAction::Clear})},
         pass(R"("id":-1,"c":null,"p":null)")},
        {"a second end nothing", pass(R"("c":30)"), {end, end}, "same"},
        {"nor one without a start", "{}", {end}, "{}", R"({"c_items":null})"},
    });
}
