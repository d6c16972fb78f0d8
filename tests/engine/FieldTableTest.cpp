/*
 * Checks that records can be filled through their field tables alone, by key and by kind, as a
 * reader of files would do, and that OrderedMap keeps its entries in the order they came.
 */
#include "engine/core/FieldTable.h"
#include "engine/core/OrderedMap.h"

#include <gtest/gtest.h>

namespace {
// Pear has a number unlike its position, so a mix-up of the two would show.
enum class Fruit { Apple, Pear = 5 };
} // namespace
ENUM_NAMES(Fruit, ENUM_NAME(Apple), ENUM_NAME(Pear));

namespace {
struct Basket {
    int size = 3;
    std::optional<float> weight;
    virtual ~Basket() = default;
    RECORD(Basket);
};
struct Picnic : Basket {
    std::vector<Fruit> fruits;
    OrderedMap<int, std::string> guests;
    RECORD(Picnic);
};
RECORD_FIELDS(Basket, KEY("s", size), FIELD(weight));
RECORD_FIELDS_FROM(Picnic, Basket, FIELD(fruits), FIELD(guests));
} // namespace

TEST(FieldTable, WorksOnMembersWithoutKnowingTheirType) {
    Picnic picnic;
    const FieldTable& table = Picnic::Fields();
    table.Find("s")->kind->setInteger(table.Find("s")->In(&picnic), 7);
    EXPECT_EQ(picnic.size, 7);

    const Field& weight = *table.Find("weight");
    // Appending to an optional gives it a value, so a weight of 0 differs from no weight.
    weight.kind->element->setReal(weight.kind->append(weight.In(&picnic)), 0);
    EXPECT_TRUE(picnic.weight.has_value());

    const Field& fruits = *table.Find("fruits");
    fruits.kind->element->setInteger(fruits.kind->append(fruits.In(&picnic)), 5);
    EXPECT_EQ(picnic.fruits.at(0), Fruit::Pear);

    const Field& guests = *table.Find("guests");
    guests.kind->element->parse(guests.kind->insert(guests.In(&picnic), "12"), "Ann");
    EXPECT_EQ(picnic.guests.Get(12), "Ann");
    // A key that does not parse as the map's int gives null, which a caller must check before
    // writing.
    EXPECT_EQ(guests.kind->insert(guests.In(&picnic), "twelve"), nullptr);
    EXPECT_EQ(table.Find("nothing"), nullptr);
}

TEST(OrderedMap, KeepsTheOrderOfComing) {
    OrderedMap<std::string, int> map;
    for (int i = 40; i > 0; --i) map["k" + std::to_string(i)] = i;
    EXPECT_TRUE(map.Remove("k39"));
    EXPECT_FALSE(map.Remove("k39"));
    // Taken out and put back, k39 goes to the end: k38 moves up to index 1 and k39 takes index 39,
    // the last of 40.
    map["k39"] = 1;
    EXPECT_EQ(map.At(1).first, "k38");
    EXPECT_EQ(map.At(39).first, "k39");
    EXPECT_EQ(map.Get("k7"), 7);
    EXPECT_EQ(map.Get("none", -1), -1);
}
