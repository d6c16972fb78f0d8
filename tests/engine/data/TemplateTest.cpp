/*
 * Checks how XML templates become objects with components: their layout, field values, references,
 * inheritance between files and the faults reported. The fixture writes files into a temporary
 * folder that serves as the assets, and a Template then loads them by path. Loaded templates are
 * remembered, so ForgetAll has to run after a file is rewritten and before it is loaded again. Get
 * gives the original built from the file, Make gives a copy of it, and faults go to the log, where
 * a LogRecorder picks them up.
 */
#include "engine/data/Template.h"

#include "EngineTest.h"
#include "engine/core/LogRecorder.h"
#include "engine/core/OrderedMap.h"
#include "engine/data/Files.h"
#include "engine/data/OtherAssets.h"
#include "engine/data/TemporaryFolder.h"
#include "engine/scene/Component.h"

namespace {
enum class Flavour { None, Mint, Honey };
} // namespace
ENUM_NAMES(Flavour, ENUM_NAME(None), ENUM_NAME(Mint), ENUM_NAME(Honey));

namespace {
// A plain record with a reference inside, to show that references are also resolved within lists
// and maps of records.
struct Tab {
    std::string title;
    Ref<Object> page;
    RECORD(Tab);
};
RECORD_FIELDS(Tab, FIELD(title), FIELD(page));

class Label : public Component {
    COMPONENT(Label, Component)
public:
    std::string text = "?";
    // Shares its name with the size of the object on purpose: on a Label the attribute size sets
    // this field, and the object needs width or height.
    int size = 20;
};
class Badge : public Component {
    COMPONENT(Badge, Component)
public:
    Ref<Label> label;
    int Count() const { return _count; }
    // Adds 100 at each call, so the stored number tells how often the setter has run since the
    // value was written in the file.
    void SetCount(int count) { _count = count + 100; }
    int _count = 0;
};
// One field for each shape a template can fill. The leading underscore is not part of the name
// that is looked up: an unset _title looks for an object called Title.
class Panel : public Component {
    COMPONENT(Panel, Component)
public:
    Ref<Label> _title;
    Ref<Object> _content;
    Ref<Badge> _badge;
    std::vector<Ref<Label>> labels;
    std::vector<Flavour> flavours;
    std::vector<Tab> tabs;
    std::vector<Vector2> points;
    OrderedMap<Flavour, Template> rows;
    OrderedMap<int, Tab> tabsByLevel;
    std::optional<float> delay;
    Template row;
};
// A derived component, needed to show that a template built on another can turn the Panel of its
// base into a TeamPanel.
class TeamPanel : public Panel {
    COMPONENT(TeamPanel, Panel)
public:
    int members = 0;
};
COMPONENT_FIELDS(Label, FIELD(text), FIELD(size));
// Optional keeps a Badge without a label from being reported. The count goes through its getter
// and setter rather than straight to _count.
COMPONENT_FIELDS(Badge, FIELD(label).Optional(), PROPERTY("count", Count, SetCount));
COMPONENT_FIELDS(Panel, FIELD(_title), FIELD(_content), FIELD(_badge), FIELD(labels), FIELD(flavours),
                 FIELD(tabs), FIELD(points), FIELD(rows), FIELD(tabsByLevel), FIELD(delay), FIELD(row));
COMPONENT_FIELDS(TeamPanel, FIELD(members));

class TemplateTest : public EngineTest {
protected:
    // Templates outlive a single test, and the tests reuse names such as "Test". Forgetting them
    // before and after keeps one test from getting what another has loaded.
    TemplateTest() { Template::ForgetAll(); }
    ~TemplateTest() override { Template::ForgetAll(); }
    // The path may contain folders, as in "Rows/Mint", so everything up to the last slash is
    // created before the file is written.
    void Write(const std::string& path, const std::string& text) {
        const std::string file = _folder / "templates/" + path + ".xml";
        Files::MakeFolder(file.substr(0, file.rfind('/')));
        Files::WriteBytes(file, text);
    }
    // Rewrites the same file each time, hence the ForgetAll before loading. Within the fixture
    // this name hides the engine's function of the same name, which is why the tests call ::Make
    // for a recorder.
    Object* Make(const std::string& text) {
        Write("Test", text);
        Template::ForgetAll();
        return Template("Test").Make();
    }

private:
    // Must stay declared before _assets: members are initialised in this order and _assets takes
    // its path. They are destroyed in reverse, so the folder outlasts its user.
    const TemporaryFolder _folder;
    const OtherAssets _assets{_folder.path};
};
} // namespace

// The parent of 400 by 200 reaches from -200 to 200 and from -100 to 100 around its centre.
// "corner" therefore starts at 200 - 10 - 50 = 140 and 100 - 20 - 50 = 30. "bar" gets its width
// from both edges, 400 - 10 - 30 = 360. "shifted" names no size and gets 100 by 100, so it starts
// at -50 + 15 = -35 and -50 - 5 = -55.
TEST_F(TemplateTest, PlacesRectanglesByTheirEdges) {
    Object* root = Make(R"(
        <Object size="400x200">
            <Object name="corner" right="10" top="20" size="50"/>
            <Object name="bar" left="10" right="30" bottom="0" height="40"/>
            <Object name="all" stretch="5 10"/>
            <Object name="free" anchors="top" pivot="left" position="7 -8" size="30x10" scale="2" rotation="90"/>
            <Object name="shifted" x="15" y="-5" active="false" layer="UI"/>
        </Object>)");
    struct {
        const char* name;
        Rect inParent; // seen from its centre
    } cases[] = {
        {"corner", {140, 30, 50, 50}},
        {"bar", {-190, -100, 360, 40}},
        {"all", {-195, -90, 390, 180}},
        {"shifted", {-35, -55, 100, 100}},
    };
    for (const auto& [name, expected] : cases) {
        const Object* object = root->Find(name);
        ASSERT_TRUE(object) << name;
        const Vector3 place = object->LocalPosition();
        const Rect own = object->OwnRect();
        // The own rectangle is measured from the object's position, so the two are added to get
        // its place in the parent.
        EXPECT_EQ(Rect(place.x + own.x, place.y + own.y, own.width, own.height), expected) << name;
    }
    const Object* free = root->Find("free");
    // The top anchor lies at (0, 100) in the parent, and the position 7, -8 is counted from there.
    EXPECT_EQ(Vector2(free->LocalPosition()), Vector2(7, 92));
    EXPECT_EQ(free->Layout().pivot, Vector2(0, 0.5f));
    EXPECT_EQ(free->Scale(), Vector3(2, 2, 2));
    EXPECT_EQ(free->Rotation(), 90);
    EXPECT_FALSE(root->Find("shifted")->ActiveSelf());
    EXPECT_EQ(root->Find("shifted")->Layer(), LayerUI);
    EXPECT_EQ(root->Name(), "Test");
}

// Such templates must end in a logged fault instead of exhausting the stack or memory. The cases
// cover depth, breadth, deep nesting inside a field, and small files that grow when built on each
// other.
TEST_F(TemplateTest, RefusesWhatNoScreenCouldShow) {
    const auto times = [](int count, const std::string& text) {
        std::string all;
        for (int i = 0; i < count; ++i) all += text;
        return all;
    };
    for (int i = 0; i < 100; ++i)
        Write("Chain" + std::to_string(i),
              i < 99 ? "<Object from='Chain" + std::to_string(i + 1) + "'/>" : "<Object/>");
    // Every level holds the next one twice. Thirty small files would thus unfold into 2^30
    // innermost objects, over a billion, so the limit must hold for the built result and not just
    // for the size of a file.
    for (int i = 0; i < 30; ++i) {
        const std::string next = i < 29 ? "<Object from='Twice" + std::to_string(i + 1) + "'/>" : "<Object/>";
        Write("Twice" + std::to_string(i), "<Object>" + next + next + "</Object>");
    }
    const std::pair<std::string, const char*> cases[] = {
        {times(200'000, "<Object>") + times(200'000, "</Object>"), "too large"},
        {"<Panel><tabs>" + times(200'000, "<a>") + times(200'000, "</a>") + "</tabs></Panel>", "too large"},
        {"<Object>" + times(200'000, "<Object/>") + "</Object>", "too large"},
        {"<Object from='Chain0'/>", "built on each other"},
        {"<Object from='Twice0'/>", "too large"},
        {"<Panel _content='@Test'/>", "there is no Object"},
    };
    for (const auto& [text, fault] : cases) {
        // A new recorder for each case, so a line logged by an earlier case cannot satisfy the
        // check.
        const auto log = ::Make<LogRecorder>();
        Write("Test", text);
        Template::ForgetAll();
        Template("Test").Get();
        EXPECT_TRUE(log->Has(fault)) << text.substr(0, 50);
    }
}

TEST_F(TemplateTest, SetsFieldsOfEveryShape) {
    Write("Rows/Mint", "<Label text='mint'/>");
    const auto log = ::Make<LogRecorder>();
    Object* root = Make(R"(
        <Panel flavours="Honey, Mint" points="1,2; 3 4" delay="0" labels="Pages/*" row="Rows/Mint" Object.size="10">
            <tabs>
                <item title="First" page="One"/>
                <item title="Second" page="-"/>
            </tabs>
            <rows Mint="Rows/Mint"/>
            <tabsByLevel>
                <item key="12" title="Twelve"/>
            </tabsByLevel>
            <Object name="Pages">
                <Label name="One" text="1" size="33" width="77"/>
                <Label name="Two" also="Badge" text="2" count="5" Badge.enabled="false"/>
            </Object>
            <also.Panel delay="2"/>
        </Panel>)");
    // The message after << is evaluated only if the check fails, so lines[0] is not touched while
    // the list is empty.
    EXPECT_TRUE(log->lines.empty()) << log->lines[0].text;
    auto* panel = root->Get<Panel>();
    EXPECT_EQ(panel->flavours, (std::vector{Flavour::Honey, Flavour::Mint}));
    EXPECT_EQ(panel->points, (std::vector<Vector2>{{1, 2}, {3, 4}}));
    // The 0 must arrive as a set value, since an optional that was never set would be empty.
    EXPECT_EQ(panel->delay, 0.f);
    ASSERT_EQ(panel->labels.size(), 2u);
    EXPECT_EQ(panel->labels[1]->text, "2");
    EXPECT_EQ(panel->tabs.at(0).page, root->Find("Pages/One")) << "references point into the copy";
    EXPECT_EQ(panel->tabs.at(1).page, nullptr);
    EXPECT_EQ(panel->rows.At(0).second.Make<Label>()->text, "mint");
    EXPECT_EQ(panel->tabsByLevel.Get(12).title, "Twelve");
    EXPECT_EQ(root->Find("Pages/One")->Get<Label>()->size, 33)
        << "a field comes before the object's own size";
    EXPECT_EQ(root->Find("Pages/One")->Size().x, 77);
    // 5 becomes 105 when the attribute is set. The copy passes that 105 through the setter again,
    // which gives 205.
    EXPECT_EQ(root->Find("Pages/Two")->Get<Badge>()->_count, 205)
        << "setters run when a field is set and copied";
    EXPECT_FALSE(root->Find("Pages/Two")->Get<Badge>()->Enabled());
    EXPECT_EQ(root->GetAll<Panel>().at(1)->delay, 2.f);
}

TEST_F(TemplateTest, BindsWhatTheFileLeavesOutByName) {
    Object* root = Make(R"(
        <Panel _badge="-">
            <Object name="Title"/>
            <Object name="Inner">
                <Label name="Title"/>
                <Object name="content"/>
                <Badge name="Badge"/>
            </Object>
        </Panel>)");
    auto* panel = root->Get<Panel>();
    // The object called Title directly below the panel has no Label, so the search passes over it
    // and goes deeper. The name content shows that a small first letter also fits _content.
    EXPECT_EQ(panel->_title, root->Find("Inner/Title")->Get<Label>()) << "the first of this name is no label";
    EXPECT_EQ(panel->_content, root->Find("Inner/content"));
    EXPECT_FALSE(panel->_badge) << "left out on purpose";
}

TEST_F(TemplateTest, BuildsTemplatesOnOthers) {
    // A template file can be used as an element by its own name: Kit/Sign becomes <Sign> below,
    // without its folder.
    Write("Kit/Sign", "<Badge size='60'><Label name='Label' text='sign' right='5'/></Badge>");
    Write("Base", R"(
        <Panel size="500x300" delay="1">
            <Label name="Title" text="base"/>
            <Object name="Content" slot=""/>
            <Sign name="Badge" count="1" Label.text="one"/>
        </Panel>)");
    // A child with the name of one in the base changes that one, as Badge does here. A new child
    // goes into the object marked as slot, so Second ends up below Content. Dotted attributes such
    // as Title.text reach into a named child.
    Object* root = Make(R"(
        <TeamPanel from="Base" members="3" height="400" Title.text="team" Title.size="30">
            <Sign name="Second" left="0"/>
            <Object name="Badge"><Label name="Label" left="7"/></Object>
        </TeamPanel>)");
    auto* panel = root->Get<TeamPanel>();
    ASSERT_TRUE(panel);
    EXPECT_EQ(root->Components().size(), 1u) << "the base's panel has become a team's";
    EXPECT_EQ(panel->delay, 1.f);
    // The width comes from the base and the height from the template built on it.
    EXPECT_EQ(root->Size(), Vector2(500, 400));
    EXPECT_EQ(panel->_title->text, "team");
    EXPECT_EQ(panel->_title->size, 30) << "its own field, not the size of its object";
    EXPECT_EQ(panel->_badge->label->text, "one");
    // The 1 plus 100 twice. Though three files are layered here, the setter has run just two
    // times.
    EXPECT_EQ(panel->_badge->_count, 201 + 0);
    const Layout2D& label = panel->_badge->label->Owner()->Layout();
    EXPECT_EQ(label.anchorMin.x, 0);
    EXPECT_EQ(label.anchorMax.x, 0) << "left takes the place of the base's right";
    ASSERT_TRUE(root->Find("Content/Second"));
    EXPECT_EQ(root->Find("Content/Second")->Get<Badge>()->label->text, "sign");
}

// A fault costs the faulty piece and not the template: the object named "ok" must still be there.
// Text that is no valid XML may give no original at all. The first logged line has to carry the
// file and the line of the fault.
TEST_F(TemplateTest, GoesOnAfterEveryFault) {
    struct {
        const char* text;
        const char* fault;
        int line;
    } cases[] = {
        {"<Panel>\n<Label></Panel>", "mismatch", 2},
        {"", "No document element found", 1},
        {"<Panel>\n<Lable/><Object name='ok'/></Panel>", "knows nothing called Lable", 2},
        {"<Panel delay='soon'><Object name='ok'/></Panel>", "\"soon\" is not possible for delay", 1},
        {"<Panel _title='Nobody'><Object name='ok'/></Panel>", "there is no Label \"Nobody\" for _title", 1},
        {"<Panel flavours='Salt'><Object name='ok'/></Panel>", "\"Salt\" is not possible", 1},
        {"<Panel row='Nowhere'><Object name='ok'/></Panel>", "\"Nowhere\" is not possible for row", 1},
        {"<Panel size='wide'><Object name='ok'/></Panel>", "no number for size", 1},
        {"<Panel Titel.text='x'><Object name='ok'/></Panel>", "there is no \"Titel\"", 1},
        {"<TeaRoom from='Kit/Window'><Object name='ok'/></TeaRoom>", "no component class TeaRoom", 1},
        {"<Object from='Nowhere'><Object name='ok'/></Object>", "there is no template \"Nowhere\"", 1},
        {"<Object>\n<Object from='Test'/><Object name='ok'/></Object>", "would contain itself", 2},
        {"<Component><Object name='ok'/></Component>", "Component cannot be made by itself", 1},
    };
    for (const auto& [text, fault, line] : cases) {
        Write("Test", text);
        Template::ForgetAll();
        const auto log = ::Make<LogRecorder>();
        const Object* original = Template("Test").Get();
        EXPECT_TRUE(log->Has(fault)) << text << "\n" << (log->lines.empty() ? "" : log->lines[0].text);
        ASSERT_FALSE(log->lines.empty());
        EXPECT_EQ(log->lines[0].place, "templates/Test.xml:" + std::to_string(line)) << text;
        EXPECT_TRUE(!original || original->Find("ok")) << text;
    }
    EXPECT_FALSE(Template("Missing"));
    // A missing template tests as false beforehand, and making one throws instead of returning
    // null.
    EXPECT_THROW(Template("Missing").Make(), MissingObject);
}

// CheckAll goes through the files without a test loading them first. Good adds nothing to the
// list: "-" counts as deliberately empty, and "." fills _content. For Bad the impossible value
// comes first, then the unbound references in the order of the fields. Empty lists and the unset
// delay are not reported.
TEST_F(TemplateTest, ListsWhatIsNotBound) {
    Write("Good", "<Panel _badge='-' _title='-' _content='.'/>");
    Write("Deep/Bad", "<Object>\n<Panel name='P' _badge='-' row='Gone'/></Object>");
    EXPECT_EQ(Template::CheckAll(), (std::vector<std::string>{
                                        "templates/Deep/Bad.xml:2: \"Gone\" is not possible for row",
                                        "templates/Deep/Bad.xml:2: P: Panel._title is not bound",
                                        "templates/Deep/Bad.xml:2: P: Panel._content is not bound",
                                    }));
}
