#include "engine/draw/Window.h"

#include "EngineTest.h"
#include "app/VirtualDesktop.h"
#include "devtools/moments/PlayerMoment.h"
#include "engine/data/Folders.h"
#include "engine/device/Screen.h"
#include "engine/draw/Graphic.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/card/GraphicsCard.h"
#include "engine/ui/Moment.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/WindowInput.h"
#include "foundation/LensEffect.h"

#include <SDL.h>

#include <csignal>
#include <filesystem>
#include <fstream>
#include <random>

namespace {
/// Of 255, in any colour of any pixel. The painter rounds after each step, the card once for each item.
constexpr int Rounding = 10;

/// Coloured squares with hard edges, some of them half or wholly clear: a read that is a little off shows.
Picture Chequered(int side, unsigned seed) {
    auto bitmap = std::make_shared<Bitmap>(side, side);
    constexpr std::uint32_t colors[] = {0xffff2000, 0xff10e040, 0x80004080, 0,
                                        0xffffffff, 0xff3020f0, 0x40404000};
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x)
            bitmap->Row(y)[x] = colors[(x / 5 + y / 3 * 2 + seed) % std::size(colors)];
    bitmap->Finish();
    return Picture::From(bitmap);
}

/// Every way to draw in every look, and other things in each frame.
class Jumble final : public Graphic {
    COMPONENT(Jumble, Graphic)

public:
    int pictureSide = 40;
    int count = 100;

    void Draw(DrawList& list) override {
        for (int i = 0; i < count; ++i) {
            const Vector2 place(Pick(700) - 350.f, Pick(1200) - 600.f);
            list.SetPlace(Affine::Scale({0.01f, 0.01f}) *
                          Affine::Place(place, Pick(2) * Pick(24) * 15.f, {1, 1}));
            list.SetRegion(nullptr);
            if (Pick(3) == 0) list.KeepInside({-50, -60, 120, 90});
            if (Pick(3) == 0) list.KeepOutside({-20, -10, 30, 50});
            DrawOne(list);
        }
        list.Bend({Vector2(Pick(list.Width()), Pick(list.Height())), 30.f + Pick(90), Pick(2) ? 1 : -0.4f});
    }

private:
    int Pick(int below) { return static_cast<int>(_random() % below); }
    Color AnyColor() { return {Pick(11) / 10.f, Pick(11) / 10.f, Pick(11) / 10.f, Pick(2) ? 1 : 0.6f}; }

    void DrawOne(DrawList& list) {
        const Picture picture = Chequered(pictureSide + Pick(20), _random());
        const float side = picture.Size().x / list.Density() * (Pick(2) ? 1 : 1.3f);
        const Rect where{-side / 2, -side / 2, side, side};
        const Brush brush{.color = Pick(2) ? Color() : AnyColor(),
                          .flashColor = AnyColor(),
                          .flash = Pick(3) ? 0 : 0.7f,
                          .grey = Pick(4) == 0,
                          .light = Pick(4) == 0,
                          .flipX = Pick(2) == 0,
                          .flipY = Pick(2) == 0,
                          .passing = Pick(4) == 0};
        switch (Pick(5)) {
        case 0:
            return list.Fill(where, brush.color);
        case 1:
            return list.DrawSliced(picture.With(Margins{8, 8, 8, 8}), where, 2, brush);
        case 2:
            return list.DrawTiled(picture, {-90, -70, 180, 140}, 2, brush);
        default:
            return list.Draw(picture, where, brush);
        }
    }

    std::mt19937 _random{5};
};
COMPONENT_FIELDS(Jumble);

/// The real window on a desktop of its own. What is seen there is held against the painter's picture of the
/// same list.
class WindowTest : public EngineTest {
protected:
    ~WindowTest() override {
        Renderer::SetOn(false);
        PlayerMoment::End();
        VirtualDesktop::KeepDriverLoaded();
        Window::Close();
    }

    void Open(Window::Drawing drawing) {
        ASSERT_TRUE(Window::Open("Test", drawing)) << SDL_GetError();
        ASSERT_EQ(Window::DrawsWithCard(), drawing == Window::Drawing::Card);
        for (Uint32 id = 1; !_window; ++id) _window = SDL_GetWindowFromID(id);
        SDL_SetWindowPosition(_window, 0, 0);
    }

    void Resize(int width, int height) {
        SDL_SetWindowSize(_window, width, height);
        ShowFrame(); // a driver may learn of the size only by showing a frame
        ASSERT_EQ(Vector2Int(Screen::Width(), Screen::Height()), Vector2Int(width, height));
    }

    void ShowFrame() {
        SDL_PumpEvents();
        Window::Update();
        Renderer::SetOn(true);
        Engine::Frame();
        Window::Present();
        Renderer::SetOn(false);
    }

    /// Leaves both pictures beside the test program when they differ by more.
    testing::AssertionResult ShowsWhatIsPainted(int tolerance) const {
        const Bitmap& painted = Renderer::LastFrame();
        const Bitmap seen = _desktop.Look({0, 0, painted.Width(), painted.Height()});
        int worst = 0;
        Vector2Int where;
        for (int y = 0; y < seen.Height(); ++y) {
            const auto* ours = reinterpret_cast<const std::uint8_t*>(painted.Row(y));
            const auto* theirs = reinterpret_cast<const std::uint8_t*>(seen.Row(y));
            for (int i = 0; i < seen.Width() * 4; ++i)
                if (const int off = std::abs(ours[i] - theirs[i]); off > worst)
                    worst = off, where = {i / 4, y};
        }
        if (worst <= tolerance) return testing::AssertionSuccess();
        const std::string file = testing::internal::GetArgvs()[0] + "-" + std::to_string(++_failures);
        std::ofstream(file + "-painted.png") << painted.EncodePng();
        std::ofstream(file + "-seen.png") << seen.EncodePng();
        return testing::AssertionFailure()
               << "off by " << worst << " at " << where.x << ", " << where.y << ": see " << file << "-*.png";
    }

    SDL_Window* _window = nullptr;
    VirtualDesktop _desktop{720, 1000};

private:
    static inline int _failures = 0;
};

TEST_F(WindowTest, TheCardShowsTheGameAsThePainterDoes) {
    struct Case {
        const char* moment;
        double seconds;
    };
    const Case cases[] = {
        {"Board/LightBallAndTnt", 1.5},  // rays, glows and sparks
        {"Level/Finale", 1.5},           // confetti
        {"Board/TwoTnt", 3.2},           // new chips under their masks
        {"Windows/LevelTutorScreen", 2}, // a shade with holes
        {"Menu/Busy", 1},                // a whole scene, letters with outlines and gradients
        {"Gallery/Controls", 0.5},       // greyed buttons, lists that are cut off
        {"Windows/TasksNewWindow", 0.1}, // on its way in: everything is between its sizes
    };
    ASSERT_NO_FATAL_FAILURE(Open(Window::Drawing::Card));
    for (const Case& one : cases) {
        ASSERT_TRUE(Moment::Start(one.moment)) << one.moment;
        Engine::RunSeconds(one.seconds);
        ShowFrame();
        EXPECT_GT(Renderer::LastList().Count(), 50u) << one.moment;
        EXPECT_TRUE(ShowsWhatIsPainted(Rounding)) << one.moment;

        Object::New("Lens")->Add<LensEffect>();
        ShowFrame();
        EXPECT_EQ(Renderer::LastList().Lenses().size(), 1u);
        EXPECT_TRUE(ShowsWhatIsPainted(Rounding)) << one.moment << " under a lens";
        PlayerMoment::End();
        Engine::Reset();
    }
    EXPECT_TRUE(Window::DrawsWithCard());
}

TEST_F(WindowTest, TheCardDrawsEveryLookAtEverySize) {
    ASSERT_NO_FATAL_FAILURE(Open(Window::Drawing::Card));
    Jumble* jumble = Object::New("Jumble")->Add<Jumble>();
    // The middle ones fill the shared sheet over and over, the last are too large for it.
    for (const int side : {10, 40, 230, 230, 40, 40, 260}) {
        jumble->pictureSide = side;
        Resize(401 + side, 900 - side);
        ShowFrame();
        EXPECT_TRUE(ShowsWhatIsPainted(Rounding)) << side;
    }
    EXPECT_TRUE(Window::DrawsWithCard());
}

TEST_F(WindowTest, ThePainterSendsAllThatHasChanged) {
    ASSERT_NO_FATAL_FAILURE(Open(Window::Drawing::Painter));
    Object::New("Jumble")->Add<Jumble>()->count = 3;
    for (const int width : {333, 700}) {
        Resize(width, 801);
        for (int frame = 0; frame < 4; ++frame) {
            if (frame == 2) SDL_HideWindow(_window), SDL_ShowWindow(_window); // the desktop keeps no pixels
            ShowFrame();
            EXPECT_TRUE(ShowsWhatIsPainted(0)) << width << ", frame " << frame;
        }
    }
}

TEST_F(WindowTest, ThePainterTakesOverInTheFrameInWhichTheCardFails) {
    ASSERT_NO_FATAL_FAILURE(Open(Window::Drawing::Card));
    Object::New("Jumble")->Add<Jumble>()->count = 3;
    ShowFrame();
    Gl().Enable(0); // an error waits in the context, as when it is lost
    for (int frame = 0; frame < 2; ++frame) {
        ShowFrame();
        EXPECT_FALSE(Window::DrawsWithCard());
        EXPECT_TRUE(ShowsWhatIsPainted(0));
    }
}

TEST_F(WindowTest, OpensBetweenTheBarsOfTheDesktop) {
    constexpr int titleBar = 36, border = 1;
    for (const PixelRect& free : {PixelRect{50, 20, 700, 900}, {70, 0, 470, 900}}) {
        VirtualDesktop::LeaveFree(free);
        ASSERT_TRUE(Window::Open("Test", Window::Drawing::Painter));
        int left = 0, top = 0;
        SDL_GetWindowPosition(SDL_GetWindowFromID(1), &left, &top);
        EXPECT_GE(left - border, free.left);
        EXPECT_GE(top, free.top);
        EXPECT_LE(left + Screen::Width() + border, free.right);
        EXPECT_LE(top + titleBar + Screen::Height(), free.bottom);
        Window::Close();
    }
}

/// By a signal: exit() would end the static objects that the frame still stands on.
TEST_F(WindowTest, TheGameEndsAtOnceWhenTheDisplayGoesAway) {
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const auto play = [this] {
        Open(Window::Drawing::Painter);
        _desktop.End();
        std::filesystem::remove_all(Folders::Persistent()); // nobody else will
        for (;;) ShowFrame();
    };
    EXPECT_EXIT(play(), testing::KilledBySignal(SIGHUP), "The display has gone away");
}

/// A desktop tells a window that is away of no release, and then the window library of no press.
TEST_F(WindowTest, APressIsHeardAfterOneThatEndedWhileTheWindowWasAway) {
    ASSERT_NO_FATAL_FAILURE(Open(Window::Drawing::Painter));
    const auto hold = [this](bool isDown) {
        VirtualDesktop::HoldButton(isDown);
        ShowFrame();
        WindowInput::Poll();
        Engine::Frame();
    };
    ShowFrame();
    VirtualDesktop::MovePointer({100, 100});
    hold(true);
    ASSERT_TRUE(Pointer::Held());
    SDL_HideWindow(_window);
    hold(false);
    EXPECT_FALSE(Pointer::Held());
    SDL_ShowWindow(_window);
    hold(false);
    hold(true);
    EXPECT_TRUE(Pointer::Held());
    hold(false);
    EXPECT_FALSE(Pointer::Held());
}

TEST_F(WindowTest, KnowsAnImitatedCardAndARefusedShader) {
    ASSERT_NO_FATAL_FAILURE(Open(Window::Drawing::Card));
    EXPECT_THROW(Gl().NewProgram("void main() {}", "nonsense"), std::runtime_error);
    EXPECT_TRUE(GraphicsCard(_window).IsImitated());
}

TEST_F(WindowTest, ATextureIsSentOnceAndGoesWithItsBitmap) {
    ASSERT_NO_FATAL_FAILURE(Open(Window::Drawing::Card));
    const auto exists = reinterpret_cast<PFNGLISTEXTUREPROC>(SDL_GL_GetProcAddress("glIsTexture"));
    const Gl gl;
    Textures textures(gl);
    auto large = std::make_shared<Bitmap>(500, 500);
    const GLuint own = textures.Find(*large).texture;
    const GLuint sheet = textures.Find(Bitmap(10, 10)).texture;
    int shared = 0;
    for (int frame = 0; frame < 100; ++frame, textures.Tidy()) // a sheet holds some eighty of them
        for (int i = 0; i < 4; ++i) shared += textures.Find(Bitmap(200, 200)).texture == sheet;
    EXPECT_GT(shared, 380) << "a full sheet makes room";
    EXPECT_TRUE(exists(own));
    EXPECT_EQ(textures.Find(*large).texture, own);
    large.reset();
    textures.Tidy();
    EXPECT_FALSE(exists(own));
}
} // namespace
