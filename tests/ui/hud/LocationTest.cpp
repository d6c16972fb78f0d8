/*
 * Checks that places and their quests fit together, and that objects take the right look for the
 * quests done. Each test loads its data first where it needs any, since UserLocations is built
 * from what has been loaded. The checks answer with a text of faults, and an empty text means
 * agreement.
 */
#include "UserTest.h"
#include "engine/draw/ParticleSystem.h"
#include "profile/locations/UserLocations.h"
#include "ui/hud/location/LocationCheck.h"
#include "ui/hud/location/LocationController.h"

using LocationTest = UserTest;

TEST_F(LocationTest, EveryPackagedPlaceAgreesWithItsQuests) {
    LoadPackaged();
    const auto locations = Make<UserLocations>();
    // Without this an empty list would let the loop pass with nothing checked.
    ASSERT_FALSE(locations->All.empty());
    for (const auto& location : locations->All) {
        EXPECT_EQ(LocationCheck::CheckScene(*location), "");
        EXPECT_EQ(LocationCheck::CheckQuestIcons(*location), "");
    }
}

TEST_F(LocationTest, TheCheckFindsQuestsWithoutObjectsAndObjectsWithoutQuests) {
    Load(
        R"({"locations": {"1": {"id": 1, "quests": [1]}}, "quests": {"1": {"id": 1, "object": 40, "state": 1}}})");
    const auto locations = Make<UserLocations>();
    const std::string faults = LocationCheck::CheckScene(*locations->Current);
    // All faults come in one text, so each is looked for as a part of it.
    for (const char* fault : {"no object with id 40", "object 2 exists on location", "has no drop on finish"})
        EXPECT_NE(faults.find(fault), faults.npos) << faults;
    EXPECT_EQ(LocationCheck::CheckQuestIcons(*locations->Current),
              "Location 1 missing: img/quests/quest_1_40_1 ");
}

TEST_F(LocationTest, AnObjectIsInTheStateOfItsLastFinishedQuest) {
    // 3 needs 1 by way of 2, and stands before it in the list; 4 needs none of them.
    Load(R"({"locations": {"1": {"id": 1, "quests": [3, 1, 2, 4]}}, "quests": {
        "1": {"id": 1, "object": 7, "state": 1}, "2": {"id": 2, "object": 8, "state": 1, "prev": [1]},
        "3": {"id": 3, "object": 7, "state": 2, "prev": [2]}, "4": {"id": 4, "object": 7, "state": 5}}})");
    const auto locations = Make<UserLocations>();
    auto* controller = Object::New("Place")->Add<LocationController>();
    controller->SetLocation(locations->Current, false);
    EXPECT_EQ(controller->LoadObjectState(7), 0);
    // Finished quests stay finished. Quest 2 belongs to object 8, so object 7 keeps state 1. After
    // quest 3 it is in state 2, although quest 1 stands later in the list: what counts there is
    // the chain 1, 2, 3.
    for (const auto [quest, state] : {std::pair{1, 1}, {2, 1}, {3, 2}, {4, 5}}) {
        locations->Current->GetQuestById(quest)->IsFinished = true;
        EXPECT_EQ(controller->LoadObjectState(7), state) << "after quest " << quest;
    }
}

TEST_F(LocationTest, ParticlesPlayInTheStatesThatTheirNamesList) {
    Object* root = Object::New("Place");
    const auto particles = [](const char* name, Object* parent) {
        return Object::New(name, parent)->Add<ParticleSystem>();
    };
    const ParticleSystem* always = particles("object_7_2_ps", root);
    const ParticleSystem* sometimes = particles("spark_ps_1_3", always->Owner());
    const auto found = LocationControllerFactory::FindObjects(root);
    const auto object = Make<LocationObject>(7, nullptr, found.at(7).particles);
    for (const int state : {1, 2, 3}) {
        // Going back to 0 switches the particles off, so each state is reached from the same
        // start. "spark_ps_1_3" then plays in 1 and 3 but not in 2.
        object->LoadState(0);
        EXPECT_FALSE(always->Owner()->Active());
        object->AdvanceToState(state);
        EXPECT_TRUE(always->Owner()->Active());
        EXPECT_EQ(sometimes->Owner()->Active(), state != 2);
    }
}
