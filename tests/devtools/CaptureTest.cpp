/*
 * Runs two capture components in a small scene. The movie is judged by the image files it writes,
 * the turning cube by the scale of its object.
 */
#include "EngineTest.h"
#include "devtools/capture/RotateCube.h"
#include "devtools/capture/ScreenShotMovie.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/TemporaryFolder.h"
#include "engine/device/Screen.h"
#include "engine/draw/Bitmap.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Object.h"

#include <gmock/gmock.h>

using CaptureTest = EngineTest;

TEST_F(CaptureTest, AMovieIsSoManyFramesWithoutTheirBackground) {
    const TemporaryFolder device;
    const std::string folder = Folders::Persistent() + "/Movie";
    Files::MakeFolder(folder);
    // The plain name and the one ending in 1 are now taken, so the shots have to go to the folder
    // ending in 2.
    Files::MakeFolder(folder + "1");
    Screen::SetSize(72, 128);
    // The same picture is built twice, over black on the left and over white on the right, so its
    // transparency can be worked out from the two halves. The shot is therefore 36 pixels wide,
    // half of 72.
    for (const float side : {-1.f, 1.f}) {
        const auto add = [side](Color color, Vector2 size, int order) {
            auto* sprite = Object::New("Sprite")->Add<SpriteRenderer>();
            sprite->picture = Picture::Load("ui/white");
            sprite->mode = SpriteMode::Sliced;
            sprite->color = color;
            sprite->size = size;
            sprite->order = order;
            sprite->Owner()->SetLocalPosition({side * 1.8f, 0});
        };
        add(side < 0 ? Color(0, 0, 0, 1) : Color(1, 1, 1, 1), {3.6f, 12.8f}, 0);
        add(Color(0, 1, 0, 0.5f), {2, 2}, 1);
    }
    auto* movie = Object::New("Movie")->Add<ScreenShotMovie>();
    movie->folder = folder;
    movie->framesToCapture = 2;
    // More frames than asked for, so the list below also shows that the capture stops by itself.
    Engine::RunFrames(5);

    ASSERT_THAT(Files::List(folder + "2"), testing::ElementsAre("0001 shot.png", "0002 shot.png"));
    const auto shot = Bitmap::Decode(Files::ReadBytes(folder + "2/0002 shot.png"));
    EXPECT_EQ(shot->Width(), 36);
    EXPECT_EQ(shot->At(18, 10).a, 0);
    // The half-transparent green gives (0, 0.5, 0) over black and (0.5, 1, 0.5) over white. Red
    // differs by 0.5, so alpha is 1 - 0.5, and green is 0.5 / 0.5 = 1.
    EXPECT_NEAR(shot->At(18, 64).a, 0.5, 0.02);
    EXPECT_NEAR(shot->At(18, 64).g, 1, 0.02);
}

TEST_F(CaptureTest, HalfATurnMirrors) {
    auto* cube = Object::New("Cube")->Add<RotateCube>();
    cube->Owner()->SetScale(2);
    cube->Degree_per_second = 90;
    Engine::RunSeconds(2);
    // Two seconds at 90 degrees make 180, and the cosine of that turns the width 2 into -2.
    EXPECT_NEAR(cube->Owner()->Scale().x, -2, 0.01);
}
