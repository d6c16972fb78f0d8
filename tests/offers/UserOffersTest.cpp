/*
 * Checks how a player's offers follow the server's records: which are listed and in what order,
 * how they run out, how often their window is asked for, and where a group puts the icon. Most
 * tests send JSON through Tell, which updates the offers of the fixture's player, and then read
 * back the list or a single offer.
 */
#include "PlayerTest.h"

#include "core/GameLocalization.h"
#include "offers/GroupOfferData.h"
#include "offers/UserOfferType.h"
#include "offers/UserOffers.h"
#include "profile/UserData.h"

namespace {
struct SampleOffer : UserOffer {
    using UserOffer::UserOffer;
    void ShowMainWindow(const LogParams&) override {}
};
const bool KNOWN[] = {
    UserOfferType::Know<SampleOffer>("a"),
    UserOfferType::Know<SampleOffer>("b"),
};

class UserOffersTest : public PlayerTest {
protected:
    /// "on" and "off" stand for a time to come and one that is past.
    void Tell(std::string json) {
        // Every occurrence is replaced, so the test JSON must not hold these letters elsewhere,
        // not even inside the name of a type.
        for (const auto& [word, seconds] : {std::pair<std::string, int>("on", 100), {"off", 0}})
            for (std::size_t at; (at = json.find(word)) != json.npos;)
                json.replace(at, word.size(), "\"tm\":" + In(seconds));
        offers.Update(ReadJson<OrderedMap<int, Json>>(json));
    }

    UserOffers& offers = *User().Offers;
};
} // namespace

TEST_F(UserOffersTest, TheListFollowsTheServersRecords) {
    int changes = 0;
    offers.Updated.Add(log, [&] { ++changes; });
    // The steps build on one another. Offer 2 shares type "a" with 1 and is left out until the
    // fourth step ends 1 and sends 2 again. It then stands behind 3, until "reset" moves 3 to the
    // end.
    const std::tuple<const char*, std::vector<int>, bool> steps[] = {
        {R"({"1":{"type":"a",on},"2":{"type":"a",on},"3":{"type":"b",on,"slevel":2}})", {1}, true},
        {R"({"4":{"type":"strange",on},"5":{on},"6":{"type":"b",off},"7":{"type":"b"}})", {1}, false},
        {R"({"3":{"type":"b",on}})", {1, 3}, true},
        {R"({"1":{off},"2":{"type":"a",on}})", {3, 2}, true},
        {R"({"3":{on}})", {3, 2}, true},
        {R"({"3":{"type":"b",on,"reset":true}})", {2, 3}, true},
    };
    for (const auto& [json, listed, isChange] : steps) {
        changes = 0;
        Tell(json);
        std::vector<int> ids;
        for (const UserOffer* offer : offers.All) ids.push_back(offer->Id);
        EXPECT_EQ(ids, listed) << json;
        // The flag compares as 1 or 0, so a step that changes the list must raise Updated exactly
        // once.
        EXPECT_EQ(changes, isChange) << json;
    }
}

TEST_F(UserOffersTest, AnOfferRunsOutButStaysListed) {
    Game::Localization->Load({{"m", "@1m"}, {"s", "@1s"}, {"completed", "Over"}});
    Tell(R"({"1":{"type":"a",on}})");
    // The passes add up: 100 - 10 leaves 90 seconds, "1m 30s"; 89 more leave one; the last leaves
    // none.
    for (const auto& [seconds, text] : {std::pair(10, "1m 30s"), {89, "1s"}, {1, "Over"}}) {
        Pass(seconds);
        EXPECT_EQ(offers.GetByType("a")->TimeLeftString(), text);
    }
    EXPECT_FALSE(offers.GetByType<SampleOffer>(true));
    EXPECT_TRUE(offers.HasOffer<SampleOffer>());
}

TEST_F(UserOffersTest, AWindowComesOnceForEachOffer) {
    Tell(R"({"1":{"type":"a",on}})");
    // The second call must send nothing, or "offer_win" would stand twice in what the server got.
    for (int i = 0; i < 2; ++i) offers.GetById(1)->OnWindowShow();
    EXPECT_EQ(server->Sent(), "offer_win");
    EXPECT_FALSE(offers.GetById(1)->NeedWindowShow());
    Tell(R"({"1":{off},"2":{"type":"a",on}})");
    EXPECT_TRUE(offers.GetById(2)->NeedWindowShow());
}

TEST_F(UserOffersTest, AGroupIsFoundByNumberThenByTypeAndPlacesTheIcon) {
    struct Grouped : SampleOffer {
        using SampleOffer::SampleOffer;
        const GroupOfferData* Group() const override { return groups.GetOfferGroup(Id, Type()); }
        UserGroupsOffers groups;
    };
    const auto record = ReadJson<ServerGroupsOffers>(R"({"offer":{"1":{"sort":7,"hide_icon":true}},
        "story_offer":{"2":{"sort":8}}, "type":{"a":{"sort":9,"grouping":true}}})");
    // Offer 1 takes its own record (7) before that of type "a" (9). The "story_offer" record for
    // number 2 isn't used, so 2 falls back to its type, or to 1 where the type has no record
    // either.
    for (const auto& [id, type, place] : {std::tuple{1, "a", std::tuple{7, true, false}},
                                          {2, "a", {9, false, true}},
                                          {2, "b", {1, false, false}}}) {
        const auto offer = Make<Grouped>(id);
        offer->Update(Json::Map{{"type", type}});
        offer->groups.Update(&record);
        // A null record must leave the former one in force.
        offer->groups.Update(nullptr);
        EXPECT_EQ(std::tuple(offer->SortIndex(), offer->HideFromPanel(), offer->IsGroup()), place)
            << id << type;
    }
}
