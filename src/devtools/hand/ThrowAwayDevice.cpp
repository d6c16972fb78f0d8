#include "devtools/hand/ThrowAwayDevice.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "config/levels/LevelsData.h"
#include "config/store/FileResourcesLoader.h"
#include "core/Game.h"
#include "core/GameLocalization.h"
#include "devtools/HostingPage.h"
#include "devtools/hand/Hand.h"
#include "devtools/hand/LongTimePlayer.h"
#include "engine/core/Random.h"
#include "engine/data/Digest.h"
#include "engine/data/DiskSync.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Preferences.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/Screen.h"
#include "engine/device/SimulatedStore.h"
#include "engine/draw/Bitmap.h"
#include "engine/draw/BitmapSizes.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Scene.h"
#include "engine/time/Clock.h"
#include "engine/time/Engine.h"
#include "events/GlobalData.h"
#include "flow/GameRoot.h"
#include "foundation/GameTime.h"
#include "net/operations/TestOperations.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "profile/UserRegisterData.h"
#include "social/AccountSwitch.h"
#include "social/SocialNetwork.h"
#include "standin/InProcessTransport.h"
#include "standin/StandInOffers.h"
#include "standin/StandInServer.h"
#include "standin/events/EventCalendar.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/preloader/PreloaderScreen.h"
#include "ui/windows/menu/account/GDPRWindow.h"

#include <map>
#include <sys/time.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {
// Takes the screenshot while the error is being made, so it shows the screen before the stack
// unwinds. The process id is in the name because a forked copy inherits `count`: without the id,
// the copy and the original would write the same file.
std::string WithPicture(const std::string& what) {
    static int count = 0;
    const std::string name = "hand-" + std::to_string(getpid()) + "-" + std::to_string(++count) + ".png";
    const std::string file = (std::filesystem::temp_directory_path() / name).string();
    ThrowAwayDevice::Picture(file);
    HandError::Pictures.push_back(file);
    return what + "; the screen is in " + file;
}

/// The folder for the copy that PullPlug makes and Kill restores.
std::string Aside(const TemporaryFolder& disk) {
    // Lies beside the device's folder and not within it, so that `Kill` can delete the whole
    // folder and rename this one into its place.
    return disk.path + ".aside";
}
/// The folder with the files of the player's other devices.
std::string Drawer(const TemporaryFolder& disk) {
    return disk.path + ".drawer";
}

/// A copy of all files on the device, made when this object is created.
class KeptDevice {
public:
    explicit KeptDevice(std::int64_t now)
        : Now(now)
        , _name(Md5Text(Folders::Persistent()))
        , _saved(ReadAll(Folders::Persistent()))
        , _lasting(ReadAll(Folders::Device())) {}

    // Adds and overwrites files but deletes none, so the present device should be empty. `SkipTo`
    // checks that before it calls this.
    void GiveToPresent() const {
        WriteAll(Folders::Persistent(), _saved);
        WriteAll(Folders::Device(), _lasting);
    }

    const std::int64_t Now;

private:
    /// The files' contents by their paths within the folder.
    using Content = std::map<std::string, std::string>;

    // The keys are what follows the folder in each path. With the folder "/tmp/a", the file
    // "/tmp/a/x/save" gets the key "/x/save", so `WriteAll` can put another folder in front. Empty
    // folders aren't kept.
    static Content ReadAll(const std::string& folder) {
        Content files;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
            if (entry.is_regular_file())
                files[entry.path().string().substr(folder.size())] = Files::ReadBytes(entry.path().string());
        return files;
    }
    void WriteAll(const std::string& folder, const Content& files) const {
        for (const auto& [place, bytes] : files) {
            std::string path = folder + place;
            // Renames the files with the device's secrets, whose names depend on the persistent folder.
            if (const std::size_t own = path.rfind(_name); own != path.npos)
                path.replace(own, _name.size(), Md5Text(Folders::Persistent()));
            // The map holds only files, so the folders above them must be made first.
            Files::MakeFolder(path.substr(0, path.rfind('/')));
            Files::WriteBytes(path, bytes, Sync::Later);
        }
    }

    const std::string _name;
    const Content _saved, _lasting;
};

/// Renames these folders, and puts copies with their former names in their place. The destructor deletes the
/// copies and restores the folders. Files that were open before still belong to the renamed folders.
class FoldersAside {
public:
    // Skips folders that don't exist: there is a folder from `Aside` only after `PullPlug`, and
    // one from `Drawer` only after `SwitchTo`.
    explicit FoldersAside(std::vector<std::string> folders)
        : _folders(std::move(folders)) {
        for (const std::string& folder : _folders) {
            if (!Files::FolderExists(folder)) continue;
            std::filesystem::rename(folder, folder + _ending);
            std::filesystem::copy(folder + _ending, folder, std::filesystem::copy_options::recursive);
        }
    }
    // The copy must go first, because a folder can't be renamed onto one that still has files. For
    // a folder that was skipped, the rename fails and the error is ignored, but a folder that the
    // copied process made there is still deleted. The error codes keep the destructor from
    // throwing.
    ~FoldersAside() {
        for (const std::string& folder : _folders) {
            std::error_code unheeded;
            std::filesystem::remove_all(folder, unheeded);
            std::filesystem::rename(folder + _ending, folder, unheeded);
        }
    }

private:
    const std::vector<std::string> _folders;
    /// Differs in each process, because a copied process may rename the same folders.
    const std::string _ending = ".of-" + std::to_string(getpid());
};

constexpr int MostSecondsOfCopy = 300; ///< limit for a copied process, in seconds of processor time

[[noreturn]] void ActInCopy(const std::function<std::string()>& deeds, int answer) {
    const itimerval limit{.it_value = {.tv_sec = MostSecondsOfCopy}};
    // A forked process doesn't inherit timers, so the limit is set here. This timer counts only
    // the process's own computing, not its waiting. When it runs out, its signal ends the process
    // by default, and `InCopy` sees a status other than 0.
    setitimer(ITIMER_VIRTUAL, &limit, nullptr);
    std::string told;
    int status = 0;
    try {
        told = deeds();
    } catch (const std::exception& fault) {
        // The error's text goes through the same pipe as a result. Only the exit status tells
        // `InCopy` which of the two it has read.
        told = fault.what();
        status = 1;
    }
    // One `write` may take only a part of a long text, so the loop goes on from the first byte
    // that wasn't sent. An empty text sends nothing, and the reader just sees the end of the pipe.
    for (std::size_t sent = 0; sent < told.size();) {
        const ssize_t taken = write(answer, told.data() + sent, told.size() - sent);
        if (taken < 0) _exit(2);
        sent += static_cast<std::size_t>(taken);
    }
    _exit(status); // runs no destructors: the original process deletes the copied folders
}
} // namespace

HandError::HandError(const std::string& what, const std::string& moreLines)
    : std::runtime_error(WithPicture(what) + moreLines) {}

HandError HandError::InVain(const std::string& what) {
    return HandError(what, "\n" + PromiseState::WhereFlowsWait());
}

ThrowAwayDevice::ThrowAwayDevice(std::uint64_t seed, std::int64_t utc)
    : _seed(seed)
    , _now(utc) {
    Engine::Reset();
}

// Ends a running game without `ApplicationQuit`. The server's `DeviceIsAhead` is static, so
// without the reset the next device in this process would begin with this one's lead. The two
// extra folders lie outside `Folder` and have to be deleted here.
ThrowAwayDevice::~ThrowAwayDevice() {
    if (_isRunning) End();
    StandInServer::DeviceIsAhead = 0;
    std::error_code unheeded;
    for (const std::string& place : {Aside(Folder), Drawer(Folder)})
        std::filesystem::remove_all(place, unheeded);
}

void ThrowAwayDevice::Launch() {
    if (_isRunning) throw std::logic_error("The game runs already");
    // Set before the other steps, so that the destructor calls `End` even if one of them throws.
    _isRunning = true;
    // Each start gets the next seed: with the seed 1, the first start uses 1 and the second uses
    // 2. A sequence of starts can thus be repeated exactly, without every start having the same
    // random numbers.
    Random::Seed(_seed++);
    // Must come before the server is made, because the server reads the clock.
    Clock::Simulate(_now);
    _connection = InProcessTransport::PlugIn();
    _connection->SetOnline(_isOnline);
    Keep<Store>& store = OutsideServices::All().store;
    // A simulated store from an earlier start is kept. Any other store is replaced before the game
    // opens.
    if (!dynamic_cast<SimulatedStore*>(store.Get())) store = Make<SimulatedStore>();
    if (IsInPage) OpenPage(_pagePlayer);
    GameRoot::Open();
}

void ThrowAwayDevice::Load() {
    Launch();
    WaitUntil("the game to load", [] { return Game::IsLoaded.Get(); });
}

void ThrowAwayDevice::OpenPage(const std::string& uid) {
    // The result is kept for `Launch`, which opens the page for the same player at later starts.
    // This needs a connection, so it can't be called before the first `Launch`.
    _pagePlayer =
        HostingPage::Open(Server().Accounts, Json::Map{{"sn", SocialNetwork::VKONTAKTE}, {"viewer_id", uid}});
}

void ThrowAwayDevice::Start() {
    Launch();
    WaitUntilEntered();
}

void ThrowAwayDevice::WaitUntilEntered() {
    // This condition also acts: it is checked before each frame, and taps the button for as long
    // as the window is open. The windows are touched only once the game is loaded.
    const auto isEntered = [] {
        if (Game::IsLoaded && Game::Windows->GetOpenWindow<GDPRWindow>()) Hand::Tap("BtnAccept");
        return Game::IsLoaded && !Game::Preloader->Owner()->ActiveSelf();
    };
    WaitUntil("the game to be entered", isEntered, 60);
}

// The first call for a kind of player runs the game once and keeps the resulting files. Later
// devices in this process with the same level, seed, time and language just get these files.
void ThrowAwayDevice::SkipTo(int level) {
    if (level <= 1) return;
    static std::map<std::tuple<int, std::uint64_t, std::int64_t, std::string>, const KeptDevice> known;
    // Must be built before `Load`, because loading raises `_seed` and `End` changes `_now`.
    const std::tuple kind{level, _seed, _now, GameLocalization::DEBUG_LOCALE_KEY};
    // Also has to be found out before `Load` puts files into the folder. A device that has files,
    // is offline or runs in a page could end up with other files, so it neither uses nor fills the
    // store.
    const bool isNew = std::filesystem::is_empty(Folder.path) && _isOnline && !IsInPage;
    if (const auto same = known.find(kind); isNew && same != known.end()) {
        same->second.GiveToPresent();
        _now = same->second.Now;
        // Does what the skipped start would have done to the seed, so that the next `Launch` gets
        // the same random numbers either way.
        ++_seed;
        return;
    }
    Load();
    LongTimePlayer::Become(level);
    Quit();
    if (isNew) known.emplace(kind, _now);
}

void ThrowAwayDevice::SkipToEnd(int levelsLeft) {
    Load();
    // The level after the last won one. With 100 levels, 0 left gives 101, which is past the end,
    // and 3 left gives 98, so that 98, 99 and 100 remain.
    LongTimePlayer::Become(static_cast<int>(Game::Static->Levels->Count()) + 1 - levelsLeft);
    Quit();
}

void ThrowAwayDevice::StartAt(int level) {
    SkipTo(level);
    Start();
}

// Tells the game that it is quitting, so that it can still react before `End`. `Kill` leaves this
// out.
void ThrowAwayDevice::Quit() {
    Scene::ApplicationQuit();
    End();
}

void ThrowAwayDevice::PullPlug() {
    if (!Files::FolderExists(Aside(Folder)))
        std::filesystem::copy(Folder.path, Aside(Folder), std::filesystem::copy_options::recursive);
}

void ThrowAwayDevice::Kill() {
    PullPlug(); // whatever the game writes while it ends is lost
    End();
    // The rename also uses up the copy, so the next `PullPlug` makes a fresh one. If `PullPlug`
    // was called some time before `Kill`, everything written since then is lost, by the server
    // too.
    std::filesystem::remove_all(Folder.path);
    std::filesystem::rename(Aside(Folder), Folder.path);
}

void ThrowAwayDevice::ForgetAllButServer() const {
    // Looks only at the topmost entries, so the server's folder survives because it lies directly
    // in `Folder`.
    for (const auto& entry : std::filesystem::directory_iterator(Folder.path))
        if (entry.path() != StandInServer::UsualFolder()) std::filesystem::remove_all(entry.path());
}

// Moves the present device's files into the drawer and the other device's files out of it. The
// server's folder stays where it is, so all devices share one server.
void ThrowAwayDevice::SwitchTo(const std::string& device, bool isSignedInWhenNew) {
    namespace fs = std::filesystem;
    if (_isRunning) throw std::logic_error("The game runs on the device that is put away");
    if (device == _device) return;
    const auto moveAll = [](const fs::path& from, const fs::path& to) {
        Files::MakeFolder(to.string());
        // The entries are listed in full before the first rename, because changing a folder while
        // iterating over it may skip entries.
        for (const auto& entry : std::vector<fs::directory_entry>(fs::directory_iterator(from), {}))
            if (entry.path() != StandInServer::UsualFolder())
                fs::rename(entry.path(), to / entry.path().filename());
    };
    const auto placeOf = [&](const std::string& name) { return Drawer(Folder) + "/" + name; };
    // Has to be read before the move, because the player's keys are in the files that are about to
    // be put away.
    const std::optional<AccountSwitch> account = isSignedInWhenNew ? AccountOnServer() : std::nullopt;
    // The name depends only on the folder's path, which is the same for all devices here. Each
    // device's secret is therefore kept in the drawer under the device's name, such as "phone's
    // secret", and a new device gets a new one.
    const std::string secret = Folders::Device() + "/" + Md5Text(Folders::Persistent()) + "-install";
    const std::string former = std::exchange(_device, device);
    moveAll(Folder.path, placeOf(former));
    if (Files::Exists(secret)) fs::rename(secret, placeOf(former + "'s secret"));
    Files::MakeFolder(Folders::Device());
    if (Files::Exists(placeOf(device + "'s secret")))
        fs::rename(placeOf(device + "'s secret"), secret);
    else
        Files::WriteBytes(secret, NewSecret());
    if (Files::FolderExists(placeOf(device)))
        moveAll(placeOf(device), Folder.path);
    else if (account)
        FileResourcesLoader::NoGroup().SaveJson(AccountSwitch::FileName, *account);
    Preferences::Forget();
}

void ThrowAwayDevice::SwitchToCopy(const std::string& device) {
    const std::string former = _device;
    SwitchTo(device, false);
    namespace fs = std::filesystem;
    // `SwitchTo` has just put the former device's files into the drawer, so they are copied from
    // there. The secret isn't among them, so the two devices still differ in it. If the device was
    // used before, its files with other names remain.
    fs::copy(Drawer(Folder) + "/" + former, Folder.path,
             fs::copy_options::recursive | fs::copy_options::overwrite_existing);
    Preferences::Forget();
}

std::optional<AccountSwitch> ThrowAwayDevice::AccountOnServer() const {
    const auto keys = FileResourcesLoader::NoGroup().TryLoadJsonFromFile<RegisterDataFile>(
        UserRegisterData::REGISTER_DATA_FILE);
    // The server reads the clock, so the clock must show the device's time.
    Clock::Simulate(_now);
    // The game isn't running, so a server of its own is made from the saved files. There is no
    // account to hand over if the device has no keys, or if the server has no such player or no
    // profile for it.
    const auto server = Make<StandInServer>(StandInServer::UsualFolder());
    StandInAccount* account = keys ? server->Accounts.Find(keys->Uid) : nullptr;
    if (!account || !account->Profile) return std::nullopt;
    return AccountSwitch{account->Uid, account->AuthKey, account->Profile,
                         EventCalendar::SavedGame(*account, _now)};
}

void ThrowAwayDevice::End() {
    // The time and the screen's measures are read before `Engine::Reset`. `_connection` is kept,
    // so `Server` still works until the next `Launch` replaces it.
    _now = Clock::Utc();
    _isRunning = false;
    const Vector2Int screen{Screen::Width(), Screen::Height()};
    const float density = Screen::Density();
    PromiseState::HaltAll();
    Scene::DestroyAll();
    // Otherwise, a notice in the team's chat could keep the player's `UserData` in memory.
    if (Game::Global) Game::Global->Dispose();
    if (Game::User) Game::User->Dispose();
    Engine::Reset();
    Screen::SetSize(screen.x, screen.y); // the device has the same screen at the next start
    Screen::SetDensity(density);
    Preferences::Forget();
}

void ThrowAwayDevice::SetOnline(bool online) {
    _isOnline = online;
    // There is no connection before the first `Launch`, which then takes over `_isOnline`.
    if (_connection) _connection->SetOnline(online);
}

InProcessTransport& ThrowAwayDevice::Connection() const {
    return *_connection;
}

StandInServer& ThrowAwayDevice::Server() const {
    return *_connection->Server;
}

void ThrowAwayDevice::Wait(double seconds) {
    Engine::RunSeconds(seconds);
}

void ThrowAwayDevice::WaitUntil(const std::string& what, const std::function<bool()>& condition,
                                double seconds) {
    // The condition is checked before the first frame, so nothing runs if it is true already. It
    // is also checked before the deadline, so a success in the last frame still counts. The limit
    // is in unscaled time, so a changed game speed doesn't affect it.
    for (const double end = Clock::UnscaledTime() + seconds; !condition(); Engine::Frame())
        if (Clock::UnscaledTime() > end) throw HandError::InVain("Waited in vain for " + what);
}

std::int64_t ThrowAwayDevice::Now() const {
    return _isRunning ? Clock::Utc() : _now;
}

void ThrowAwayDevice::Pass(std::int64_t seconds) {
    // While the game runs, this value has no effect, because `End` overwrites it with the clock's
    // time. Otherwise it is the only change, and the next `Launch` starts the clock there.
    _now += seconds;
    if (!_isRunning) return;
    Clock::Simulate(Clock::Utc() + seconds);
    GameTime::MarkNotActual();
    Wait(1.1); // long enough for the next tick of GameTime
}

void ThrowAwayDevice::SetClockAhead(std::int64_t seconds) {
    const std::int64_t before = std::exchange(StandInServer::DeviceIsAhead, seconds);
    // Moves the clock only by the change of the lead: going from 3600 to 600 seconds passes -3000.
    Pass(seconds - before);
}

void ThrowAwayDevice::LeaveFor(std::int64_t seconds) {
    Scene::ApplicationPause(true);
    // The clock jumps between pause and return, and no frame runs in between, just as a game in
    // the background gets none. The frames afterwards let the game react.
    Clock::Simulate(Clock::Utc() + seconds);
    Scene::ApplicationPause(false);
    Engine::RunFrames(5);
}

std::string ThrowAwayDevice::InCopy(const std::function<std::string()>& deeds) const {
    DiskSync::Finish(); // `fork` doesn't copy the thread that flushes the files
    // Made before the fork, so that files which the copied process opens by path are the copies.
    // Only the original process runs the destructor, because the other one leaves through `_exit`.
    const FoldersAside aside({Folder.path, Folders::Device(), Aside(Folder), Drawer(Folder)});
    int ends[2];
    if (pipe(ends) != 0) throw std::runtime_error("No pipe to a copy of the game");
    const pid_t copy = fork();
    if (copy == 0) {
        close(ends[0]);
        ActInCopy(deeds, ends[1]);
    }
    // The original must close its own writing end, or `read` would never report the end of the
    // pipe.
    close(ends[1]);
    std::string told;
    char part[65536];
    // Reads everything before `waitpid`. The other way round, a long text would fill the pipe, and
    // both processes would wait for each other forever.
    for (ssize_t size; copy > 0 && (size = read(ends[0], part, sizeof part)) > 0;)
        told.append(part, static_cast<std::size_t>(size));
    close(ends[0]);
    // Stays -1 if `fork` failed, so that this case ends in the same error as a process that failed
    // or was stopped by a signal.
    int status = -1;
    if (copy > 0) waitpid(copy, &status, 0);
    if (status != 0) throw std::runtime_error(told.empty() ? "A copy of the game has died" : told);
    return told;
}

void ThrowAwayDevice::Give(std::string_view itemCode, int count) {
    const Item* item = Game::Static->Items->Get(std::string(itemCode));
    // The operation must have succeeded by the time `SendAndApply` returns; no frames are run to
    // wait for it.
    if (!item || !SendAndApply(AddItemsTestOperation(item, count)).IsResolved())
        throw std::logic_error("\"" + std::string(itemCode) + "\" can't be given");
}

void ThrowAwayDevice::Offer(std::string_view type) const {
    StandInCall call{Server(), *Server().Accounts.Find(Game::User->Uid()), GameTime::Now()};
    BaseApiResponse answer;
    StandInOffers::HandOut(call, type, answer);
    // The server's files get the offer before the game applies the answer.
    Server().Save();
    ApplyOrThrow(answer);
}

void ThrowAwayDevice::Picture(const std::string& file) {
    BitmapSizes::SetExactAtOnce(true);
    Files::WriteBytes(std::filesystem::absolute(file).string(), Renderer::DrawNow().EncodePng());
}
