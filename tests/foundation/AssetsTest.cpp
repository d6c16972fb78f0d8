/*
 * Tests loading assets by path and pictures by web address. The first fixture asks one shared
 * loader and steps frames by hand, because a fresh load stays pending until frames have run. The
 * second runs a local HTTP server whose handler counts requests and sends a body that a test can
 * swap. The count and the files left in the loader's folder then show whether a picture came over
 * the network or from disk.
 */
#include "engine/data/Files.h"
#include "engine/data/OtherAssets.h"
#include "engine/data/TemporaryFolder.h"
#include "engine/draw/Bitmap.h"
#include "engine/net/LocalServer.h"
#include "engine/sound/AudioClip.h"
#include "foundation/AssetManagerLocal.h"
#include "foundation/AssetsManager.h"
#include "foundation/FoundationTest.h"
#include "foundation/LocalFileLoader.h"

#include <atomic>

namespace {
const std::string Star = "img/icons/Star";

std::string Png(int width, int height) {
    return Bitmap(width, height).EncodePng();
}
} // namespace

class AssetsTest : public FoundationTest {
protected:
    AssetsLoader& _loader = *AssetsManager::Create()->Loader;
};

TEST_F(AssetsTest, LoadsOfOnePathAreOne) {
    float progress = 0;
    const auto first = _loader.Load<Picture>(Star, [&](float share) { progress = share; });
    const auto second = _loader.Load<Picture>(Star);
    const auto other = _loader.Load<AudioClip>(Star);
    // While the first load is pending, a second one for the same path and type joins it. The type
    // matters too: the clip load of this path ends empty although the picture is found.
    EXPECT_TRUE(first == second);
    EXPECT_TRUE(first.IsPending());
    Engine::Frame();
    EXPECT_TRUE(first.Get());
    EXPECT_FALSE(other.Get());
    EXPECT_EQ(progress, 1);
    // The earlier load has finished and nothing was cached, so this call starts a new one instead
    // of handing back the old promise.
    EXPECT_FALSE(_loader.Load<Picture>(Star) == first);
}

TEST_F(AssetsTest, TheCacheRemembersWhatIsThereAndWhatIsNot) {
    _loader.LoadAndCache<Picture>(Star);
    _loader.LoadAndCache<Picture>("img/none");
    Engine::Frame();
    // Resolved with no frame in between, which is how a cache hit differs from a fresh load.
    EXPECT_TRUE(_loader.Load<Picture>(Star).IsResolved());
    EXPECT_FALSE(_loader.Load<Picture>("img/none").Get());
    EXPECT_FALSE(_loader.Load<AudioClip>(Star).Get());
    _loader.UnloadCatalogAsset(Star);
    EXPECT_TRUE(_loader.Load<Picture>(Star).IsPending());
    // Drops the cached entries of all paths, where UnloadCatalogAsset above took one path.
    _loader.UnloadAll();
    EXPECT_TRUE(_loader.Load<Picture>("img/none").IsPending());
}

TEST_F(AssetsTest, ListsComeWhole) {
    std::vector<float> progress;
    const auto none =
        _loader.Load<Picture>(std::vector<std::string>{}, [&](float s) { progress.push_back(s); });
    // An empty list has nothing to wait for: it is complete before any frame runs, and progress is
    // reported once, as 1.
    EXPECT_EQ(none.Get().Count(), 0u);
    EXPECT_EQ(progress, std::vector<float>{1});
    const auto two = _loader.LoadAndCache<Picture>(std::vector<std::string>{Star, "img/none"});
    Engine::RunFrames(2);
    // Find gives a pointer to the entry, so both paths have one; the entry of the missing path
    // holds an empty picture.
    EXPECT_TRUE(*two.Get().Find(Star));
    EXPECT_FALSE(*two.Get().Find("img/none"));
    // The list keeps what it found but not the miss, so img/none starts pending again.
    EXPECT_TRUE(_loader.Load<Picture>(Star).IsResolved());
    EXPECT_TRUE(_loader.Load<Picture>("img/none").IsPending());
}

TEST_F(AssetsTest, WhoOwnsAssetsReleasesThemTogether) {
    const auto local = Make<AssetManagerLocal>();
    local->LoadAndCache<Picture>(Star);
    Engine::Frame();
    // What the local manager loads lands in the shared loader's cache, and its Unload takes it out
    // of there.
    EXPECT_TRUE(_loader.Load<Picture>(Star).IsResolved());
    local->Unload();
    EXPECT_TRUE(_loader.Load<Picture>(Star).IsPending());
}

TEST_F(AssetsTest, CopiesNeedATemplateAndAParent) {
    const TemporaryFolder folder;
    // Declared after the folder, so it is destroyed first, while the folder still exists.
    const OtherAssets assets(folder.path);
    Files::MakeFolder(folder / "templates");
    // The file's name without its extension is the name passed to Create. The inner object lets
    // the test see that children are copied too.
    Files::WriteBytes(folder / "templates/Box.xml", "<Object><Object name=\"Lid\"/></Object>");

    AssetsManager* manager = AssetsManager::Create();
    Object* parent = Object::New("parent");
    const auto first = manager->Create("Box", parent), second = manager->Create("Box");
    const auto missing = manager->Create("None"), empty = manager->Create("");
    Object* doomed = Object::New("doomed");
    const auto orphan = manager->Create("Box", doomed);
    // The parent goes before the pending copy is made, so orphan ends empty although its template
    // exists.
    doomed->DestroyNow();
    Engine::RunFrames(2);
    EXPECT_EQ(first.Get()->Parent(), parent);
    EXPECT_EQ(second.Get()->Parent(), nullptr);
    EXPECT_TRUE(second.Get()->Find("Lid"));
    EXPECT_FALSE(missing.Get());
    EXPECT_FALSE(empty.Get());
    EXPECT_FALSE(orphan.Get());
    Template::ForgetAll();
}

// --- Pictures by address ---

class LocalFileLoaderTest : public FoundationTest {
protected:
    // Steps the engine until the promise settles. A rejected promise becomes an empty Picture, so
    // tests can check success and failure alike by truth value.
    Picture Get(const std::string& path, bool useCache = true) {
        const auto promise = LocalFileLoader::GetSprite(_server.Address(path), useCache);
        EXPECT_TRUE(PollUntil([&] { return !promise.IsPending(); }));
        return promise.IsResolved() ? promise.Get() : Picture();
    }
    std::vector<std::string> Kept() { return Files::List(LocalFileLoader::Folder()); }

    TemporaryFolder _folder;
    std::string _body = Png(3, 2);
    // Atomic, so the count holds even if the handler runs on another thread than the test.
    std::atomic<int> _asked = 0;
    // Stays the last member: the handler uses _body and _asked, which must be built before the
    // server and outlive it. The length is taken from _body at each request, so a test may change
    // the body between two downloads.
    LocalServer _server{[this](LocalServer::Client& client) {
        client.ReadRequest();
        ++_asked;
        client.Write("HTTP/1.1 200 OK\r\nConnection: close\r\nContent-Length: " +
                     std::to_string(_body.size()) + "\r\n\r\n" + _body);
    }};
};

TEST_F(LocalFileLoaderTest, APictureIsDownloadedOnce) {
    EXPECT_EQ(Get("/face", false).Size(), (Vector2{3, 2}));
    EXPECT_TRUE(Kept().empty());
    EXPECT_EQ(Get("/face").Size(), (Vector2{3, 2}));
    EXPECT_EQ(Kept(), std::vector{LocalFileLoader::CreateMD5(_server.Address("/face"))});
    EXPECT_TRUE(Get("/face"));
    // Three calls, two requests: the first neither reads nor writes the folder, the second stores
    // its file, the third is served from that file.
    EXPECT_EQ(_asked, 2);
}

TEST_F(LocalFileLoaderTest, ADamagedPictureIsDownloadedAgain) {
    Get("/face");
    // The stored file exists but does not decode. The next Get asks the server again and replaces
    // it, so the one after that adds no request.
    Files::WriteBytes(LocalFileLoader::Folder() + Kept()[0], "no picture");
    EXPECT_TRUE(Get("/face"));
    EXPECT_EQ(_asked, 2);
    EXPECT_TRUE(Get("/face"));
    EXPECT_EQ(_asked, 2);
}

TEST_F(LocalFileLoaderTest, WhatIsNoPictureLeavesNoFile) {
    _body = "<html>not found</html>";
    EXPECT_FALSE(Get("/face"));
    EXPECT_TRUE(Kept().empty());
    // A valid 8 by 8 PNG still counts as no picture, while the 3 by 2 one of the other tests is
    // accepted.
    _body = Png(8, 8);
    EXPECT_FALSE(Get("/nobody"));
}

TEST_F(LocalFileLoaderTest, OnlyWebAddressesAreAsked) {
    // Scheme and host become lower case, a default port goes, and spaces and non-ASCII bytes are
    // percent-encoded. Dot segments are resolved in the path but not in the query. In
    // "/../x/./y//z/.." the first ".." has nothing to remove and the last one removes z, which
    // leaves "/x/y//" with its double slash.
    struct {
        const char *address, *form; ///< "": refused
    } const cases[] = {{"HTTP://Host.COM:80", "http://host.com/"},
                       {"https://host.com:443/A?b=C", "https://host.com/A?b=C"},
                       {"http://host.com:8080?x", "http://host.com:8080/?x"},
                       {"http://host.com/a b/\xC3\xA9", "http://host.com/a%20b/%C3%A9"},
                       {"http://host.com/x/../y.png?a=/../b", "http://host.com/y.png?a=/../b"},
                       {"http://host.com/../x/./y//z/..", "http://host.com/x/y//"},
                       {"file:///etc/passwd", ""},
                       {"ftp://host.com/a", ""},
                       {"/relative", ""},
                       {"http://", ""}};
    for (const auto& [address, form] : cases)
        EXPECT_EQ(LocalFileLoader::AbsoluteForm(address).value_or(""), form) << address;
    EXPECT_FALSE(LocalFileLoader::GetSprite("file:///etc/passwd", true).Get());
    EXPECT_EQ(LocalFileLoader::CreateMD5("é"), LocalFileLoader::CreateMD5("?"));
}
