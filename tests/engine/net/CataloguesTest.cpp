/*
 * Checks that files announced by a catalogue on a server can be registered, fetched and then
 * loaded like other assets, and that bad catalogues or files are refused. Publish fills the map
 * that the local server answers from; Register reads the list from there, and Fetch gets the files
 * of one named entry. The server answers on its own thread, while Works drives the network on the
 * test's thread until the promise settles.
 */
#include "engine/net/Catalogues.h"
#include "EngineTest.h"
#include "LocalServer.h"
#include "engine/data/Digest.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Template.h"
#include "engine/data/TemporaryFolder.h"
#include "engine/draw/Picture.h"

#include <atomic>
#include <map>

namespace {
constexpr const char* Star =
    R"(<svg xmlns="http://www.w3.org/2000/svg" width="7" height="5"><rect width="7" height="5"/></svg>)";

/// Serves files by their addresses and counts what is asked for.
class CataloguesTest : public EngineTest {
protected:
    // The size is that of content, but the MD5 is that of announced; passing different texts
    // yields a file of the right length with the wrong sum. Each call replaces the list. The map
    // has no lock, so publish while no request is under way.
    void Publish(const std::string& file, const std::string& announced, const std::string& content = Star) {
        _files["/game/list.json"] = R"({"Events/Star": [{"file": ")" + file + R"(", "size": )" +
                                    std::to_string(content.size()) + R"(, "md5": ")" + Md5Text(announced) +
                                    R"("}]})";
        _files["/game/" + file] = content;
    }
    // False means rejected. A promise still pending when PollUntil gives up fails the test as
    // well.
    static bool Works(const Promise<>& promise) {
        EXPECT_TRUE(PollUntil([&] { return !promise.IsPending(); }));
        return promise.IsResolved();
    }

    TemporaryFolder _folder;
    std::map<std::string, std::string> _files;
    std::atomic<int> _asked = 0;
    // Declared last, so it is destroyed first: its thread has ended before the map and the counter
    // it uses go away.
    LocalServer _server{[this](LocalServer::Client& client) {
        const std::string request = client.ReadRequest();
        // Cuts the path out of a line like "GET /game/list.json HTTP/1.1": it starts after the 4
        // characters of "GET " and ends at the next space.
        const std::string path = request.substr(4, request.find(' ', 4) - 4);
        const auto found = _files.find(path);
        const std::string body = found == _files.end() ? "" : found->second;
        // Counted before the answer goes out, so a test that has its answer sees a count that
        // includes it.
        ++_asked;
        client.Write(std::string("HTTP/1.1 ") + (found == _files.end() ? "404 Not Found" : "200 OK") +
                     "\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" +
                     body);
    }};
};
} // namespace

TEST_F(CataloguesTest, WhatIsFetchedOnceIsFoundLikeAnyAsset) {
    Publish("img/events/only_fetched.svg", Star);
    ASSERT_TRUE(Works(Catalogues::Register(_server.Address("/game/list.json"))));
    EXPECT_EQ(Catalogues::Paths(), std::vector<std::string>{"Events/Star"});
    EXPECT_GT(Catalogues::BytesMissing("Events/Star"), 0);
    // Registering brings in just the list. The picture is named without "img/" and ".svg".
    EXPECT_FALSE(Picture::Load("events/only_fetched"));
    ASSERT_TRUE(Works(Catalogues::Fetch("Events/Star")));
    EXPECT_EQ(Picture::Load("events/only_fetched").Size(), (Vector2{7, 5}));
    EXPECT_EQ(Catalogues::BytesMissing("Events/Star"), 0);
    const int asked = _asked;
    EXPECT_TRUE(Works(Catalogues::Fetch("Events/Star")));
    EXPECT_EQ(_asked, asked);
}

TEST_F(CataloguesTest, TemplatesCanBeFetchedToo) {
    const std::string text = R"(<Object name="Fetched"/>)";
    Publish("templates/Events/OnlyFetched.xml", text, text);
    // Made before the file exists and used again after the fetch: it must look for its file anew
    // instead of remembering the failure.
    const Template before("Events/OnlyFetched");
    EXPECT_FALSE(before);
    ASSERT_TRUE(Works(Catalogues::Register(_server.Address("/game/list.json"))));
    ASSERT_TRUE(Works(Catalogues::Fetch("Events/Star")));
    ASSERT_TRUE(before);
    EXPECT_EQ(before.Make()->Name(), "Fetched");
    Template::ForgetAll();
}

TEST_F(CataloguesTest, NothingElseIsLetIn) {
    EXPECT_FALSE(Works(Catalogues::Register(_server.Address("/game/list.json"))));
    for (const char* name : {"../outside.svg", "/etc/x", "img/../../x", "img//x"}) {
        Publish(name, Star);
        EXPECT_FALSE(Works(Catalogues::Register(_server.Address("/game/list.json")))) << name;
    }
    // Publish always announces the true length, so these lists are written by hand.
    for (const char* size : {"-1", "1000000000000"}) {
        _files["/game/list.json"] =
            std::string(R"({"Events/Star": [{"file": "img/x.svg", "size": )") + size + "}]}";
        EXPECT_FALSE(Works(Catalogues::Register(_server.Address("/game/list.json")))) << size;
    }
    // The list itself is well formed and registers; the wrong sum shows once the file has arrived,
    // and then nothing may remain on disk.
    Publish("img/x.svg", "something else");
    EXPECT_TRUE(Works(Catalogues::Register(_server.Address("/game/list.json"))));
    EXPECT_FALSE(Works(Catalogues::Fetch("Events/Star")));
    EXPECT_FALSE(Files::FolderExists(Folders::Fetched()));
}
