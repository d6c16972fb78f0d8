/*
 * Times making a window from XML templates, once with the templates forgotten before each round
 * and once with them already read. WindowTemplate writes the files to a temporary assets folder
 * and makes it the current one, so it must be there before a template is asked for and stay until
 * the loop ends. What a round has made is cleared by Engine::Reset while the timing is paused.
 */
#include "Budget.h"
#include "engine/data/Template.h"

#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/time/Engine.h"

#include <filesystem>

namespace {
class RowView : public Component {
    COMPONENT(RowView, Component)
public:
    Ref<SpriteRenderer> _icon;
    Ref<Object> _mark;
    std::string title;
    std::vector<Ref<Object>> stars;
};
COMPONENT_FIELDS(RowView, FIELD(_icon), FIELD(_mark), FIELD(title), FIELD(stars));

/// An assets folder with the game's pictures and one window of 60 objects: ten rows of six.
class WindowTemplate {
public:
    WindowTemplate() {
        namespace fs = std::filesystem;
        std::string folder = (fs::temp_directory_path() / "bench-XXXXXX").string();
        // mkdtemp writes the final name into the string it is given, so that has to be a
        // changeable copy. Runs at the same time get different folders.
        _folder = mkdtemp(folder.data());
        fs::create_directories(_folder + "/templates/Kit");
        // A link spares copying the pictures. Removing the folder later deletes the link and not
        // what it points to.
        fs::create_directory_symlink(Folders::Packaged() + "/img", _folder + "/img");
        fs::copy(Folders::Packaged() + "/materials.json", _folder + "/materials.json");
        // Six objects: the row itself, Icon, Stars with its two children, and Mark.
        Files::WriteBytes(_folder + "/templates/Kit/Row.xml", R"(
            <SpriteRenderer also="RowView" picture="ui/row" height="90" stars="Stars/*">
                <SpriteRenderer name="Icon" picture="icons/icon_Money1_1" left="10" Object.size="70"/>
                <Object name="Stars" right="20" width="200">
                    <SpriteRenderer name="1" picture="icons/Star" x="-60"/>
                    <SpriteRenderer name="2" picture="icons/Star"/>
                </Object>
                <Object name="Mark" stretch="" active="false"/>
            </SpriteRenderer>)");
        std::string window = "<SpriteRenderer picture='ui/window' Object.size='600x1000'>\n";
        // Rows are 90 high and 95 apart, which leaves a gap of 5.
        for (int i = 0; i < 10; ++i)
            window += "<Row name='Row" + std::to_string(i) + "' title='A row' y='" + std::to_string(i * 95) +
                      "'/>\n";
        Files::WriteBytes(_folder + "/templates/Window.xml", window + "</SpriteRenderer>");
        Folders::SetAssets(_folder);
    }
    ~WindowTemplate() {
        // Goes to the packaged folder, whatever was set before.
        Folders::SetAssets(Folders::Packaged());
        std::filesystem::remove_all(_folder);
    }

private:
    std::string _folder;
};
} // namespace

/// Budget: 5 ms. The pictures' files are read before; see the drawing benchmarks for them.
static void OpensAWindowForTheFirstTime(benchmark::State& state) {
    Budget::Milliseconds(state, 5);
    const WindowTemplate files;
    // The window and its ten rows of six: 1 + 6 * 10 = 61.
    state.counters["objects"] = static_cast<double>(1 + 6 * Template("Window").Get()->ChildCount());
    for (auto _ : state) {
        // Without this, rounds after the first would find the templates already read.
        Template::ForgetAll();
        Template("Window").Make();
        state.PauseTiming();
        Engine::Reset();
        state.ResumeTiming();
    }
}
BENCHMARK(OpensAWindowForTheFirstTime)->Unit(benchmark::kMillisecond);

/// Budget: 0.3 ms.
static void OpensAWindowAgain(benchmark::State& state) {
    Budget::Milliseconds(state, 0.3);
    const WindowTemplate files;
    const Template window("Window");
    // Reads the template ahead, so that the loop times Make alone.
    window.Get();
    for (auto _ : state) {
        window.Make();
        state.PauseTiming();
        Engine::Reset();
        state.ResumeTiming();
    }
}
BENCHMARK(OpensAWindowAgain)->Unit(benchmark::kMillisecond);
