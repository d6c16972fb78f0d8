/*
 * Checks the life of objects and components, their copies, and where they stand. Actors write each
 * hook they get into one shared diary, so a test can compare the exact order of calls after a
 * frame. Most steps are separated by Engine::Frame, because starting, updating and the final
 * removal happen there, while enabling and disabling are told at once. Handles of type Ref show
 * when an object counts as gone, which may be earlier than its memory is freed.
 */
#include "engine/scene/Scene.h"
#include "EngineTest.h"
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/time/Streams.h"

namespace {
// Shared by every Actor and emptied for each test, since it outlives the fixture.
std::string diary;

class Actor : public Component {
    COMPONENT(Actor, Component)
public:
    std::string name = "?";
    Ref<Object> friendObject;
    Ref<Actor> friendActor;
    std::vector<Ref<Actor>> crowd;
    // Left out of COMPONENT_FIELDS below on purpose of the copy test: a field that isn't listed
    // keeps its default in a copy.
    int ownMatter = 0;

    void OnCreated() override { Write("created"); }
    void OnEnabled() override { Write("enabled"); }
    void OnDisabled() override { Write("disabled"); }
    void OnStart() override { Write("start"); }
    void OnUpdate() override { Write("update"); }
    void OnDestroyed() override { Write("destroyed"); }
    void Write(const char* what) { diary += name + ":" + what + " "; }
    // Counts after each wait, not before it, so the number is that of the frames the routine has
    // lived through. The counter must outlive the routine.
    Routine Count(int* steps) {
        for (;; ++*steps) co_await NextFrameWait();
    }
};
class LeadingActor : public Actor {
    COMPONENT(LeadingActor, Actor)
};
COMPONENT_FIELDS(Actor, FIELD(name), FIELD(friendObject), FIELD(friendActor), FIELD(crowd));
COMPONENT_FIELDS(LeadingActor);

class SceneTest : public EngineTest {
protected:
    SceneTest() { diary.clear(); }
    // Reading empties the diary, so each check sees only what was written since the last one.
    std::string Diary() { return std::exchange(diary, ""); }
    Actor* NewActor(const char* name, Object* parent = nullptr) {
        // Add already runs the created and enabled hooks when the object is active, before the
        // name is set. Those two lines therefore begin with "?".
        auto* actor = Object::New(name, parent)->Add<Actor>();
        actor->name = name;
        return actor;
    }
};
} // namespace

TEST_F(SceneTest, HooksRunInTheOrderOfALife) {
    Actor* a = NewActor("a");
    EXPECT_EQ(Diary(), "?:created ?:enabled ");
    Engine::Frame();
    EXPECT_EQ(Diary(), "a:start a:update ");
    a->SetEnabled(false);
    a->SetEnabled(true);
    EXPECT_EQ(Diary(), "a:disabled a:enabled ");
    const Ref<Actor> handle = a;
    a->Owner()->Destroy();
    EXPECT_TRUE(handle && a->Owner()) << "destruction waits for the frame's end";
    Engine::Frame();
    EXPECT_EQ(Diary(), "a:update a:disabled a:destroyed ");
    EXPECT_FALSE(handle);
    EXPECT_THROW(handle->Owner(), MissingObject);
}

TEST_F(SceneTest, NothingRunsBelowAnInactiveParent) {
    Object* parent = Object::New("parent");
    parent->SetActive(false);
    Actor* a = NewActor("a", parent);
    Engine::Frame();
    EXPECT_EQ(Diary(), "");
    parent->SetActive(true);
    // Under an inactive parent even the created hook waits, and by now the name is set, so "a"
    // stands here instead of "?".
    EXPECT_EQ(Diary(), "a:created a:enabled ");
    int steps = 0;
    a->StartRoutine(a->Count(&steps));
    Engine::RunFrames(3);
    EXPECT_EQ(steps, 3);
    a->SetEnabled(false);
    Engine::Frame();
    EXPECT_EQ(steps, 4) << "only the object counts for routines";
    // Switching the object off ends its routines for good. Switching it on again doesn't revive
    // them, so the count stays at 4.
    parent->SetActive(false);
    parent->SetActive(true);
    Engine::RunFrames(3);
    EXPECT_EQ(steps, 4);
}

TEST_F(SceneTest, NothingIsPutBelowWhatIsGone) {
    const Ref<Object> gone = Object::New("gone");
    Object* child = Object::New("child");
    gone->DestroyNow();
    const std::size_t roots = Scene::Roots().size();
    // A handle to a destroyed object must not pass for "no parent", or these calls would quietly
    // make roots. The unchanged count shows that the failed calls left nothing half made.
    EXPECT_THROW(Object::New("new", gone), MissingObject);
    EXPECT_THROW(Object::Copy(child, gone), MissingObject);
    EXPECT_THROW(child->SetParent(gone), MissingObject);
    EXPECT_EQ(Scene::Roots().size(), roots);
}

TEST_F(SceneTest, MadeInAFrameStartsBeforeDrawingAndUpdatesInTheNext) {
    static Actor* made;
    // The variable is static, which lets the callback use it without a capture, and it has to be
    // emptied in case the test is repeated.
    made = nullptr;
    Streams::NextFrame().Then([] { made = Object::New("b")->Add<Actor>(); });
    Engine::Frame();
    ASSERT_TRUE(made);
    EXPECT_EQ(Diary(), "?:created ?:enabled ?:start ");
    Engine::Frame();
    EXPECT_EQ(Diary(), "?:update ");
}

TEST_F(SceneTest, CopiesPointIntoThemselves) {
    Object* root = Object::New("root");
    Object* outside = Object::New("outside");
    Actor* a = root->Add<Actor>();
    Actor* b = Object::New("child", root)->Add<LeadingActor>();
    a->friendActor = b;
    a->friendObject = b->Owner();
    a->crowd = {b, a};
    a->ownMatter = 5;
    b->friendObject = outside;
    // Destroy waits for the frame's end, so this child still hangs below the root when the copy is
    // made.
    Object::New("leaving", root)->Destroy();
    root->SetActive(false);

    Object* copy = Object::Copy(root, outside);
    auto* copiedA = copy->Get<Actor>();
    EXPECT_FALSE(copy->ActiveSelf());
    EXPECT_EQ(copy->ChildCount(), 1u) << "what is about to go is left out";
    // References that pointed into the copied tree now point at their counterparts in the copy,
    // also inside a list. The one that led outside still leads to the same object.
    EXPECT_EQ(copiedA->friendActor.Get(), copy->Find("child")->Get<LeadingActor>());
    EXPECT_EQ(copiedA->friendObject.Get(), copy->Find("child"));
    EXPECT_EQ(copiedA->crowd[1].Get(), copiedA);
    EXPECT_EQ(copiedA->ownMatter, 0);
    EXPECT_EQ(copiedA->friendActor->friendObject.Get(), outside);
}

TEST_F(SceneTest, DestroyNowCountsFromTheCall) {
    Actor* a = NewActor("a");
    Actor* b = NewActor("b", a->Owner());
    const Ref<Actor> child = b;
    bool told = false;
    // By the time the event is told, handles to the children must be empty too.
    a->Owner()->Destroyed().Add(NewActor("c"), [&] { told = !child; });
    a->Owner()->DestroyNow();
    EXPECT_TRUE(told);
    a->name = "the memory stays until the frame ends";
    EXPECT_FALSE(Scene::Find("b"));
}

TEST_F(SceneTest, RemovedComponentsAreFoundButNotHandedOutAgain) {
    Actor* old = NewActor("a");
    const Ref<Object> object = old->Owner();
    old->Remove();
    // The removed component stays on the object until the frame ends, so Get still finds it.
    // GetOrAdd has to pass it over, or the caller would receive something about to vanish.
    EXPECT_EQ(object->Get<Actor>(), old);
    Actor* fresh = object->GetOrAdd<Actor>();
    EXPECT_NE(fresh, old);
    Engine::Frame();
    EXPECT_EQ(object->GetAll<Actor>(), std::vector{fresh});
}

TEST_F(SceneTest, PlacesConvertBothWays) {
    Object* parent = Object::New("parent");
    parent->SetPosition({10, 5});
    parent->SetRotation(90);
    parent->SetScale({2, 2, 0});
    Object* child = Object::New("child", parent);
    child->SetLocalPosition({1, 0, 3});
    // The local place (1, 0) is scaled to (2, 0), turned by 90 degrees to (0, 2) and moved by (10,
    // 5), which gives (10, 7).
    EXPECT_NEAR(child->Position().x, 10, 1e-5);
    EXPECT_NEAR(child->Position().y, 7, 1e-5);
    child->MoveTo(nullptr);
    EXPECT_NEAR(child->Position().y, 7, 1e-5);
    EXPECT_NEAR(child->Rotation(), 90, 1e-4);
    EXPECT_NEAR(child->Scale().x, 2, 1e-5);
    // Nothing can be divided by a scale of zero; the answer must be 0 and not infinity.
    parent->SetScale(0);
    EXPECT_EQ(parent->ToLocal({1, 1}).x, 0);
}

TEST_F(SceneTest, RectanglesFollowTheirAnchors) {
    Object* parent = Object::NewRect("parent");
    parent->SetSize({200, 100});
    Object* child = Object::NewRect("child", parent);
    child->SetAnchors({0, 0}, {1, 1});
    child->SetOffsets({10, 20}, {-10, -20});
    // Anchored to all sides, the child has the parent's size less the offsets: 200 - 10 - 10 = 180
    // and 100 - 20 - 20 = 60.
    EXPECT_EQ(child->Size(), (Vector2{180, 60}));
    parent->SetSize({300, 100});
    EXPECT_EQ(child->Size(), (Vector2{280, 60}));
    Vector3 corners[4];
    child->Corners(corners);
    EXPECT_EQ(corners[0], Vector3(-140, -30));
    EXPECT_EQ(corners[2], Vector3(140, 30));
    child->SetPivotInPlace({0, 0});
    child->Corners(corners);
    // Moving the pivot in place changes the numbers inside, but no corner on the screen.
    EXPECT_EQ(corners[0], Vector3(-140, -30));
    child->SetSize({50, 50});
    // The offset is the size less the span of the anchors: 50 - 300 = -250 and 50 - 100 = -50.
    EXPECT_EQ(child->SizeOffset(), (Vector2{-250, -50}));
}
