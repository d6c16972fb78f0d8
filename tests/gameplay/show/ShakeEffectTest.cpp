/*
 * Checks that a shaken object leaves its place during the shake and is back at its exact position
 * afterwards, whether the shake runs out or is stopped early.
 */
#include "gameplay/show/ShakeEffect.h"

#include "GameTest.h"

using ShakeEffectTest = GameTest;

TEST_F(ShakeEffectTest, WhatWasShakenStandsWhereItStood) {
    Object* object = Object::New("board");
    object->SetLocalPosition({1, 2});
    for (const bool isCutShort : {false, true}) {
        ASSERT_TRUE(ShakeEffect::Run(object));
        Engine::RunSeconds(0.25);
        EXPECT_NE(object->LocalPosition(), Vector3(1, 2));
        if (isCutShort)
            ShakeEffect::Stop(object);
        else
            Engine::RunSeconds(1);
        EXPECT_EQ(object->LocalPosition(), Vector3(1, 2));
    }
}
