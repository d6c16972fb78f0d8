/*
 * Checks how records, whose fields are declared by macros next to the struct, are read from JSON
 * and written back. Most tests take the same path: a text goes through ReadJson into one of the
 * local records, and then the members, the text from WriteJson, the error or the recorded log
 * lines are compared. Expected texts are compared letter by letter, so the order of fields in the
 * declarations matters. The last two tests read through ReadablePart instead, which keeps what can
 * be read and lists what was lost.
 */
#include "engine/data/Records.h"

#include "engine/core/LogRecorder.h"
#include "engine/data/ArrayData.h"
#include "engine/data/ReadablePart.h"

#include <gtest/gtest.h>

namespace {
// The gap before 200 keeps names and positions apart: "sour" has to be written as 200, not 2. The
// single byte beneath sets the limit too, which is why 256 is refused as too big.
enum class Taste : std::uint8_t { None, Sweet, Sour = 200 };
} // namespace
ENUM_NAMES(Taste, ENUM_NAME(None), ENUM_NAME(Sweet), ENUM_NAME(Sour));

namespace {
// The defaults are part of the tests. A price that starts at 5 shows whether a missing or null
// member leaves the old value alone, which a default of 0 could not show.
struct Dish {
    int price = 5;
    int weight = 0;
    std::optional<int> discount;
    std::string name;
    std::optional<std::string> note;
    Taste taste = Taste::None;
    bool isNew = false;
    float size = 0;
    std::vector<Taste> tastes;
    OrderedMap<int, std::string> guests;
    std::optional<std::pair<int, bool>> seen;
    Json extra;
    RawJson raw;
    std::optional<bool> tester;
    std::string secret;

    int Doubled() const { return weight * 2; }
    // Halves what Doubled gives, so reading "doubled":8 stores a weight of 4, which is then
    // written both as "w":4 and as "doubled":8.
    void SetDoubled(int value) { weight = value / 2; }
    std::string Title() const { return name.empty() ? "" : name + "!"; }
    RECORD(Dish);
};
// Fields are written in the order listed here, and the expected texts rely on it. OmitDefault
// leaves out a weight of 0, but a price is written both as 5 and as 0, because leaving out the 0
// would lose it. The plain field note is written even as null.
RECORD_FIELDS(Dish, KEY("p", price).OmitDefault(), KEY("w", weight).OmitDefault(),
              KEY("d", discount).OmitDefault(), FIELD(name).OmitNull(), FIELD(note),
              FIELD(taste).OmitDefault(), KEY("new", isNew).OmitDefault(), FIELD(size).OmitDefault(),
              FIELD(tastes).OmitDefault(), FIELD(guests).OmitDefault(), FIELD(seen).OmitDefault(),
              FIELD(extra).OmitNull(), FIELD(raw).OmitNull(), FIELD(tester).OmitNull().As(NumberFlag),
              FIELD(secret).OmitNull().HiddenInLogs(), PROPERTY("doubled", Doubled, SetDoubled).OmitDefault(),
              COMPUTED("title", Title).OmitNull());

// The virtual destructor makes the class polymorphic. That lets the tests cast a shared pointer to
// Offer down to the class that was really made, and lets such objects be deleted through the base.
struct Offer {
    int id = 0;
    virtual ~Offer() = default;
    static const RecordChoice& Classes();
    RECORD(Offer);
};
// Stores its type as an ordinary field, while TeamOffer computes it, so both ways of supplying the
// member that decides the class are covered.
struct PlainOffer : Offer {
    std::string type = "plain";
    RECORD(PlainOffer);
};
struct TeamOffer : Offer {
    std::vector<std::string> members;
    std::string Type() const { return "team"; }
    RECORD(TeamOffer);
};
RECORD_FIELDS(Offer, FIELD(id));
RECORD_FIELDS_FROM(PlainOffer, Offer, FIELD(type));
// The fields of the base come first, then these in their order, giving
// {"id":0,"type":"team","members":[]}.
RECORD_FIELDS_FROM(TeamOffer, Offer, COMPUTED("type", Type), FIELD(members));
// Names the member that decides the class. "team" leads to TeamOffer, and PlainOffer stands apart
// without a name, for offers whose type is missing or unknown. The choice is built at the first
// call and kept, so the returned reference stays valid.
const RecordChoice& Offer::Classes() {
    static const RecordChoice choice{"type", OneOf<Offer, PlainOffer>(), {OneOf<Offer, TeamOffer>("team")}};
    return choice;
}

class Guest : public Counted {
public:
    std::string name = "nobody";
    int visits = 1;
    RECORD(Guest);
};
class Regular : public Guest {
public:
    std::string table;
    RECORD(Regular);
};
RECORD_FIELDS(Guest, FIELD(name), FIELD(visits).OmitDefault());
RECORD_FIELDS_FROM(Regular, Guest, FIELD(table));

struct Shop {
    // With this a missing rent does not appear in the written shop at all. It concerns members,
    // not list elements: a null among the offers is still written as null.
    static constexpr bool DropsNulls = true;
    std::vector<std::shared_ptr<Offer>> offers;
    OrderedMap<std::string, Dish> dishes;
    std::optional<int> rent;
    int total = 0;
    // Runs once the members have been read, so the size is final here. Null offers count as well:
    // four entries, one of them null, give a total of 4. Throwing turns the whole reading into a
    // failure with this text, reported at the start of the document, 1:1.
    void AfterRead() {
        if (offers.size() > 4) throw std::runtime_error("too many offers");
        total = static_cast<int>(offers.size());
    }
    RECORD(Shop);
};
RECORD_FIELDS(Shop, FIELD(offers), FIELD(dishes), FIELD(rent), FIELD(total).ReadOnly());
} // namespace

// Reads each text into a fresh Dish and writes it again. Null for p leaves the 5 in place. "w":3
// also brings out "doubled":6, and a title in the input has no effect, since it is computed from
// the name. The number 12 read as a name becomes "12", so the title is "12!". The raw member keeps
// its spacing and its 1.50.
TEST(Records, TellAbsentNullAndDefaultApart) {
    struct {
        const char* read;
        const char* written;
    } cases[] = {
        {R"({})", R"({"p":5,"note":null})"},
        {R"({"p":0,"w":0,"d":0,"note":""})",
         R"({"p":0,"d":0,"note":""})"}, // a price of 0 would read as 5 again
        {R"({"p":null,"d":null,"name":null,"note":null})", R"({"p":5,"note":null})"},
        {R"({"w":3,"new":true,"size":0.1})",
         R"({"p":5,"w":3,"note":null,"new":true,"size":0.1,"doubled":6})"},
        {R"({"doubled":8,"title":"x"})", R"({"p":5,"w":4,"note":null,"doubled":8})"},
        {R"({"w":"3","name":12,"size":"1.5"})",
         R"({"p":5,"w":3,"name":"12","note":null,"size":1.5,"doubled":6,"title":"12!"})"},
        {R"({"taste":"sour","tastes":[1,"Sour"]})", R"({"p":5,"note":null,"taste":200,"tastes":[1,200]})"},
        {R"({"guests":{"7":"Ann","-2":"Bob"},"seen":{"Item1":3,"Item2":true}})",
         R"({"p":5,"note":null,"guests":{"7":"Ann","-2":"Bob"},"seen":{"Item1":3,"Item2":true}})"},
        {R"({"extra":{"b":1,"a":[0.5]},"raw": { "n" : 1.50 } })",
         R"({"p":5,"note":null,"extra":{"b":1,"a":[0.5]},"raw":{ "n" : 1.50 }})"},
    };
    for (const auto& [read, written] : cases) {
        EXPECT_EQ(WriteJson(ReadJson<Dish>(read)), written) << read;
    }
}

// NumberFlag counts 1, the text "1" and true as yes. Other values give a definite false, even 2
// and the text "true", while null leaves the optional empty.
TEST(Records, ReadNumberFlags) {
    const char* yes[] = {"1", "\"1\"", "true"};
    const char* no[] = {"0", "2", "\"true\"", "false"};
    for (const char* text : yes)
        EXPECT_EQ(ReadJson<Dish>("{\"tester\":" + std::string(text) + "}").tester, true) << text;
    for (const char* text : no)
        EXPECT_EQ(ReadJson<Dish>("{\"tester\":" + std::string(text) + "}").tester, false) << text;
    EXPECT_EQ(ReadJson<Dish>("{\"tester\":null}").tester, std::nullopt);
}

TEST(Records, HideMembersInLogsOnly) {
    Dish dish;
    // The secret has to be filled, since an empty one is left out of the written text and neither
    // search below would find its key.
    dish.secret = "recipe";
    EXPECT_NE(WriteJsonForLogs(dish).find(R"("secret":null)"), std::string::npos);
    EXPECT_NE(WriteJson(dish).find(R"("secret":"recipe")"), std::string::npos);
}

TEST(Records, ChooseTheirClassByAMember) {
    // In the first offer the type comes last, after members, so the class must be found before the
    // other members can be stored. Four offers are also the most that AfterRead accepts.
    const auto shop = ReadJson<Shop>(
        R"({"offers":[{"id":1,"members":["Ann"],"type":"team"},{"type":"new kind","id":2},{"id":3},null]})");
    const auto team = std::dynamic_pointer_cast<TeamOffer>(shop.offers.at(0));
    ASSERT_TRUE(team);
    EXPECT_EQ(team->members.at(0), "Ann");
    EXPECT_EQ(shop.total, 4);
}

// The list holds pointers to Offer, yet the fields of the real class are written. The same must
// hold for a plain reference to the base, as the last check shows.
TEST(Records, AreWrittenAsWhatTheyAre) {
    Shop shop;
    shop.offers = {std::make_shared<TeamOffer>(), nullptr, std::make_shared<PlainOffer>()};
    EXPECT_EQ(WriteJson(shop),
              R"({"offers":[{"id":0,"type":"team","members":[]},null,{"id":0,"type":"plain"}]})");
    const Offer& offer = *shop.offers[0];
    EXPECT_EQ(WriteJson(offer), R"({"id":0,"type":"team","members":[]})");
}

// The null under "1" keeps its place in the map as an empty handle, which is then filled with a
// derived object, so the order 3, 1 stays. Visits start at 1, so a 0 must be written despite
// OmitDefault, or it would read as 1 again.
TEST(Records, MayBeObjectsThatHandlesPointTo) {
    auto guests = ReadJson<OrderedMap<int, Keep<Guest>>>(R"({"3":{"name":"Ann","visits":0},"1":null})");
    EXPECT_EQ(guests.Get(3)->name, "Ann");
    guests[1] = Make<Regular>();
    EXPECT_EQ(WriteJson(guests),
              R"({"3":{"name":"Ann","visits":0},"1":{"name":"nobody","visits":1,"table":""}})");
}

// Errors carry file, line, column and the path of members. In the first case column 24 is the
// opening quote of "cheap". 3000000000 is beyond an int's 2147483647, and 256 beyond the one byte
// of Taste.
TEST(Records, TellWhatIsWrongAndWhere) {
    struct {
        const char* text;
        const char* error;
    } cases[] = {
        {R"({"dishes":{"soup":{"p":"cheap"}}})",
         "menu.json:1:24 (dishes.soup.p): no whole number: \"cheap\""},
        {R"({"dishes":{"soup":{"p":1.5}}})", "(dishes.soup.p): a whole number was expected"},
        {R"({"dishes":{"soup":{"p":3000000000}}})", "(dishes.soup.p): the number is too big"},
        {R"({"dishes":{"soup":{"taste":256}}})", "the number is too big"},
        {R"({"dishes":{"soup":{"taste":"salty"}}})", "unknown name \"salty\""},
        {R"({"dishes":{"soup":{"guests":{"x":"y"}}}})", "unknown key \"x\""},
        {R"({"dishes":[]})", "(dishes): a map was expected"},
        {R"({"dishes":{"soup":{"colour":1}}})", "(dishes.soup): unknown key \"colour\""},
        {R"({"offers":[null,null,null,null,null]})", "menu.json:1:1: too many offers"},
        {R"({"rent":[1]})", "(rent): a number was expected"},
    };
    for (const auto& [text, expected] : cases) {
        Shop shop;
        std::string error;
        EXPECT_FALSE(ReadJson(text, shop, error, {.file = "menu.json", .strict = true}));
        // Searches for a part, so a case may give just the piece of the message it is about.
        EXPECT_NE(error.find(expected), error.npos) << error << "\n" << expected;
    }
}

// With skipBroken a faulty element of a map or list is dropped whole, and reading goes on behind
// it. Dish b disappears, so c moves up to index 1, and of two offers the one with id 7 remains.
// The nested {"x":2} makes sure that the skipped value is passed over to its real end.
TEST(Records, GoOnBehindABrokenOne) {
    const auto log = Make<LogRecorder>();
    const char* text =
        R"({"dishes":{"a":{"p":1},"b":{"p":[{"x":2}]},"c":{"p":3}},"offers":[{"id":{}},{"id":7}]})";
    const auto shop = ReadJson<Shop>(text, {.file = "menu.json", .skipBroken = true});
    EXPECT_EQ(shop.dishes.Count(), 2u);
    EXPECT_EQ(shop.dishes.At(1).first, "c");
    ASSERT_EQ(shop.offers.size(), 1u);
    EXPECT_EQ(shop.offers[0]->id, 7);
    ASSERT_EQ(log->lines.size(), 2u);
    EXPECT_EQ(log->lines[0].place, "menu.json:1:33");
    EXPECT_EQ(log->lines[0].text, "dishes.b.p: a number was expected; left out");

    std::string error;
    Shop cut;
    // A text that breaks off has no end to resume from, so it fails even with skipBroken.
    EXPECT_FALSE(ReadJson(R"({"dishes":{"a":{"p":1)", cut, error, {.skipBroken = true}));
}

TEST(Records, TellEachBrokenOneByItsOwnPlace) {
    const auto log = Make<LogRecorder>();
    // The first key contains an escaped quote and a brace, which must not be taken for structure
    // while skipping. In the second line the column counts letters, not bytes: é is one letter of
    // two bytes, so the faulty value stands at 10 rather than 11.
    ReadJson<Shop>("{\"dishes\":{\"a\\\"{\":{\"p\":[]},\n\"é\":{\"p\":{}}}}", {.skipBroken = true});
    ASSERT_EQ(log->lines.size(), 2u);
    EXPECT_EQ(log->lines[1].place, "2:10");
    EXPECT_EQ(log->lines[1].text, "dishes.é.p: a number was expected; left out");
}

// These numbers would turn into other valid ones if they were merely cut to size. 4294967297 is
// 2^32 + 1 and would become the key 1 a second time; 18446744073709551616 is 2^64 and would become
// 0. The largest value itself must still be read.
TEST(Records, RefuseNumbersThatWouldPassForOthers) {
    using Counts = OrderedMap<int, int>;
    EXPECT_THROW(ReadJson<Counts>(R"({"1":5,"4294967297":6})"), JsonError);
    EXPECT_THROW(ReadJson<std::uint64_t>("18446744073709551616"), JsonError);
    EXPECT_THROW(ReadJson<std::uint64_t>("-5"), JsonError);
    EXPECT_THROW(ReadJson<std::uint32_t>("18446744073709551615"), JsonError);
    EXPECT_EQ(ReadJson<std::uint64_t>("18446744073709551615"), std::numeric_limits<std::uint64_t>::max());
}

// An empty list passes for an empty map or record with skipBroken, and is refused without it. A
// list that holds something is refused both ways, as taking it for a map would lose its content.
TEST(Records, TakeAnEmptyListForAnEmptyMapWhereServersMayHaveWrittenIt) {
    const struct {
        const char* text;
        bool fromServer, fromFile;
    } cases[] = {{R"({"guests":[],"w":3})", true, false},
                 {"[ ]", true, false},
                 {R"({"guests":["Ann"]})", false, false},
                 {"[[]]", false, false}};
    for (const auto& [text, fromServer, fromFile] : cases) {
        Dish dish;
        std::string error;
        EXPECT_EQ(ReadJson(text, dish, error, {.skipBroken = true}), fromServer) << text;
        EXPECT_EQ(ReadJson(text, dish, error), fromFile) << text;
    }
}

TEST(Records, KeepTimesWithinWhatCanBeAddedUp) {
    // Numbers beyond 2^53 in either direction are moved to that limit instead of being refused.
    // Hundreds of such values can be added in 64 bits without overflow, whereas two of the largest
    // int64 could not.
    constexpr std::int64_t most = std::int64_t(1) << 53;
    for (const auto& [text, value] : {std::pair{"9223372036854775807", most},
                                      {"-9223372036854775808", -most},
                                      {"253402300799", 253'402'300'799}})
        EXPECT_EQ(ReadJson<std::int64_t>(text), value);
}

TEST(ArrayData, DropsZerosAtItsEndAndGivesZeroBeyondIt) {
    auto cell = ReadJson<ArrayData<int>>("[5,0,1]");
    EXPECT_EQ(cell.GetParam(2), 1);
    EXPECT_EQ(cell.GetParam(100), 0);
    // Setting index 10 in a list of three fills 3 to 9 with zeros. Setting it back to 0 drops all
    // of them again, but the zero between 5 and 1 stays, as it holds a position.
    cell.SetParam(10, 4);
    EXPECT_EQ(WriteJson(cell), "[5,0,1,0,0,0,0,0,0,0,4]");
    cell.SetParam(10, 0);
    EXPECT_EQ(WriteJson(cell), "[5,0,1]");
    cell.Clear();
    cell.SetParam(3, 0);
    EXPECT_EQ(WriteJson(cell), "[]");
}

// The smallest faulty piece is taken out, not the dish around it. The six losses are the price
// "?", the guest key "x", the entries 5 and "soup", the value of "c" and the taste "Blue". The
// first dish therefore keeps its name and one guest, and its price stays at the default 5. The dot
// in "a.b" must not be mistaken for a step in a path.
TEST(ReadablePartTest, LosesNothingButFaults) {
    std::vector<std::string> lost;
    const auto menus = ReadablePart<OrderedMap<std::string, std::vector<Dish>>>(
        R"({"a.b":[{"p":"?","name":"tea","guests":{"1":"Ann","x":"Bob"}},5,{"p":7},"soup"],"c":4,
            "d":[{"tastes":["Sweet","Blue","Sour"]}]})",
        lost);
    EXPECT_EQ(lost.size(), 6u);
    EXPECT_EQ(menus.Count(), 2u);
    const std::vector<Dish>& dishes = *menus.Find("a.b");
    ASSERT_EQ(dishes.size(), 2u);
    EXPECT_EQ(dishes[0].price, 5);
    EXPECT_EQ(dishes[0].name, "tea");
    EXPECT_EQ(dishes[0].guests.Count(), 1u);
    EXPECT_EQ(dishes[1].price, 7);
    EXPECT_EQ(menus.Find("d")->at(0).tastes.size(), 2u);
}

/// Reading anew for each of them would take minutes.
TEST(ReadablePartTest, TakesCountlessFaultsOutAtOnce) {
    // One good dish is followed by 10,000 whose price cannot be read. Each of those loses its
    // price but stays in the list, hence 10,000 losses and 10,001 dishes.
    std::string dishes = R"({"p":8})";
    for (int i = 0; i < 10'000; ++i) dishes += R"(,{"p":"no price"})";
    std::vector<std::string> lost;
    const auto menu = ReadablePart<std::vector<Dish>>("[" + dishes + "]", lost);
    EXPECT_EQ(lost.size(), 10'000u);
    EXPECT_EQ(menu.size(), 10'001u);
    EXPECT_EQ(menu[0].price, 8);
}
