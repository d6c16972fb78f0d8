/*
 * Sets up the server for the local tests and runs their tables of cases. Check gives each case a
 * new server through Begin, passes the operations through Send and compares the last answer and
 * the profile with what the case expects. Everything is compared as JSON, so refusals and profiles
 * can be written as text in the tables.
 */
#include "service/local/LocalTest.h"

#include "net/operations/TestOperations.h"
#include "profile/UserData.h"
#include "profile/UserRegisterData.h"
#include "social/SocialNetwork.h"
#include "standin/UploadActions.h"

namespace {
// Maps are merged key by key, while a list, number or null replaces what was there:
// {"a":{"b":1,"c":2}} under {"a":{"c":3}} gives {"a":{"b":1,"c":3}}.
Json LaidOver(Json under, const Json& over) {
    if (!under.IsMap() || !over.IsMap()) return over;
    for (const auto& [key, value] : over.Members()) under.Set(key, LaidOver(under[key], value));
    return under;
}
} // namespace

LocalTest::LocalTest() {
    SocialNetwork::Network = "local";
    // Expected answers name this player as "7" under "serv".
    Game::User->RegisterData->DataFile.Uid = "7";
    LoadSmall();
}

void LocalTest::Begin(std::string_view before) {
    const Json plain = Json::Parse(R"({"user":{"level_data":{"level_id":5},"sett":{"win_rate_koef":1}}})");
    server = Make<LocalServiceProvider>();
    // Replaces whatever the new provider has loaded, so files from an earlier case have no
    // influence.
    server->Data = ReadJson<BaseApiResponse>(LaidOver(plain, Json::Parse(before)).Print(), {.strict = true});
}

Json LocalTest::Send(const Operation& operation) {
    // Must be read before sending, as a rise shows that the operation gave something. Its action
    // must then be listed in UploadActions; the test operation for items is exempt.
    const int gains = server->Gains();
    const auto answer = server->Send(operation);
    if (server->Gains() > gains && !operation.Is<AddItemsTestOperation>())
        EXPECT_THAT(UploadActions, testing::Contains(operation.Envelope()->Action)) << "it brings something";
    if (answer.IsResolved()) return Json::Parse(WriteJson(*answer.Get()));
    return Json::Map{{"rejected", answer.Error().Text()}};
}

// Goes through the written text, so tests see the fields as they are saved.
Json LocalTest::Profile() const {
    return Json::Parse(WriteJson(server->Data));
}

void LocalTest::Check(const std::vector<LocalCase>& cases) {
    for (const LocalCase& each : cases) {
        SCOPED_TRACE(each.name);
        Begin(each.before);
        Json answer, beforeLast;
        for (const Operation& operation : each.operations) {
            // Taken before each operation, so after the loop it is the state before the last one.
            beforeLast = Profile();
            answer = Send(operation);
        }
        const Json expected = Json::Parse(each.answer);
        // Compared exactly, since Holds would let an unexpected refusal pass when the case expects
        // "{}".
        for (const char* failure : {"rejected", "error"})
            EXPECT_EQ(answer[failure].Print(), expected[failure].Print());
        EXPECT_TRUE(Holds(answer, each.answer)) << " in the answer";
        Json after = Profile();
        if (each.after == "same") {
            for (Json* profile : {&beforeLast, &after})
                for (const char* counter : {"seq", "save"}) profile->Set(counter, 0); // of every operation
            EXPECT_EQ(after.Print(), beforeLast.Print());
        } else {
            EXPECT_TRUE(Holds(after, each.after)) << " in the profile";
        }
    }
}
