/*
 * Tests file access, delayed disk writes and preferences against a real file system. Each test
 * works in a TemporaryFolder, which is also where Preferences look for their file while it lives.
 * Failures are brought about with killed child processes, resource limits, pipes, or errors
 * injected by PretendRefusal. Limits, signal handlers, the injected refusal and
 * TemporaryFolder::Place belong to the whole process, so a test that changes them must put them
 * back.
 */
#include "engine/data/Files.h"
#include "engine/NoMoreThreads.h"
#include "engine/core/LogRecorder.h"
#include "engine/data/DiskSync.h"
#include "engine/data/Folders.h"
#include "engine/data/Preferences.h"
#include "engine/data/TemporaryFolder.h"

#include <cerrno>
#include <csignal>
#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

TEST(Files, AProgramEndedWhileWritingLeavesAWholeFile) {
    const TemporaryFolder folder;
    const std::string path = folder / "profile";
    constexpr std::size_t Size = 1'000'000;
    Files::WriteBytes(path, std::string(Size, 'a'));
    int changes = 0;
    // The file is not reset between rounds: each one starts from whatever the last killed writer
    // left.
    for (int round = 0; round < 25; ++round) {
        int told[2];
        ASSERT_EQ(pipe(told), 0);
        const pid_t writer = fork();
        if (writer == 0) {
            for (char letter = 'b';; letter = letter == 'z' ? 'a' : static_cast<char>(letter + 1)) {
                const std::string content(Size, letter);
                // The mark is sent before the write, so a parent that has read n marks knows that
                // n - 1 writes are complete. In round 1 it reads two, so the 'b' file is surely in
                // place and `changes` cannot stay 0.
                if (write(told[1], "x", 1) != 1) _exit(1);
                Files::WriteBytes(path, content);
            }
        }
        // With the parent's copy of the writing end closed, a writer that dies early makes read
        // return 0 and the test fails instead of hanging.
        close(told[1]);
        char mark;
        for (int i = 0; i <= round % 3; ++i)
            ASSERT_EQ(read(told[0], &mark, 1), 1); // inside the next write now
        kill(writer, SIGKILL);
        // Kill only sends the signal; waiting makes sure that the writer is gone before the file
        // is read.
        waitpid(writer, nullptr, 0);
        close(told[0]);

        const std::string content = Files::ReadBytes(path);
        ASSERT_EQ(content.size(), Size);
        // One letter throughout means the content comes from a single write, not from a mix of
        // two.
        ASSERT_EQ(content, std::string(Size, content[0]));
        changes += content[0] != 'a';
    }
    EXPECT_GT(changes, 0);
    Files::WriteBytes(path, "after"); // what the ended writers left behind is no hindrance
    EXPECT_EQ(Files::ReadBytes(path), "after");
    EXPECT_EQ(Files::List(folder.path), std::vector<std::string>{"profile"});
}

TEST(Files, PipesAndLinksStayWhenTheyAreWrittenTo) {
    const TemporaryFolder folder;
    // Puts the pipe and the link outside the persistent folder. In the next test the pipe lies
    // inside it and is replaced by a file instead.
    Folders::SetPersistent(folder / "own");
    const std::string pipe = folder / "pipe", link = folder / "link", file = folder / "file";
    ASSERT_EQ(mkfifo(pipe.c_str(), 0600), 0);
    // Without O_NONBLOCK this open would wait for a writer, which only comes on the next line.
    const int reader = open(pipe.c_str(), O_RDONLY | O_NONBLOCK);
    Files::WriteBytes(pipe, "picture");
    char read[8] = "";
    EXPECT_EQ(::read(reader, read, 7), 7);
    EXPECT_STREQ(read, "picture");
    close(reader);

    Files::WriteBytes(file, "a long one");
    ASSERT_EQ(symlink(file.c_str(), link.c_str()), 0);
    // Shorter than the old content, so a tail that was not cut off would show.
    Files::WriteBytes(link, "short");
    EXPECT_EQ(Files::ReadBytes(file), "short");
}

TEST(Files, APipeAmongTheSavedFilesHoldsNobodyUp) {
    const TemporaryFolder folder;
    Folders::SetPersistent(folder.path);
    const std::string profile = folder / "profile";
    ASSERT_EQ(mkfifo(profile.c_str(), 0600), 0);
    // Nobody has the other end open, so an ordinary blocking open would never return.
    EXPECT_EQ(Files::ReadBytes(profile), "");
    Files::WriteBytes(profile, "new");
    // An unattended pipe keeps nothing, so reading "new" back shows that a regular file has taken
    // its place.
    EXPECT_EQ(Files::ReadBytes(profile), "new");
}

TEST(Files, NoFileTakesThePlaceOfAClosedStandardOne) {
    const pid_t program = fork();
    if (program == 0) {
        // A new descriptor gets the lowest free number, so without a placeholder the next opened
        // file could become 1 and receive whatever is printed.
        for (const int file : {0, 1, 2}) close(file);
        Files::KeepStandardOnesTaken();
        char letter = 'x';
        const bool takesNothing =
            write(1, &letter, 1) < 0 && write(2, &letter, 1) < 0 && read(0, &letter, 1) < 0;
        // dup fails if 0 is closed and otherwise gives the lowest free number, so a result above 2
        // proves that all three are taken. The exit code carries the answer, as the child has no
        // output left.
        _exit(takesNothing && dup(0) > 2 ? 0 : 1);
    }
    int result = -1;
    waitpid(program, &result, 0);
    EXPECT_EQ(result, 0);
}

TEST(Files, AFullDiskChangesNothing) {
    const TemporaryFolder folder;
    const std::string path = folder / "log";
    Files::WriteBytes(path, "old");
    // Passing the size limit raises SIGXFSZ, which ends the process by default. Ignored, it turns
    // into an ordinary write error.
    const auto previous = std::signal(SIGXFSZ, SIG_IGN);
    rlimit unlimited;
    getrlimit(RLIMIT_FSIZE, &unlimited);
    // Only the soft limit is lowered, because a lowered hard limit could not be raised again
    // without privileges.
    const rlimit small{10'000, unlimited.rlim_max};
    setrlimit(RLIMIT_FSIZE, &small);
    EXPECT_THROW(Files::WriteBytes(path, std::string(20'000, 'x')), FileError);
    // After the 3 bytes of "old", another 9,997 fit below the limit, so an append that fails
    // halfway has to be taken back.
    EXPECT_THROW(Files::Append(path, std::string(20'000, 'x')), FileError);
    setrlimit(RLIMIT_FSIZE, &unlimited);
    std::signal(SIGXFSZ, previous);
    EXPECT_EQ(Files::ReadBytes(path), "old");
    EXPECT_EQ(Files::FolderSize(folder.path), 3);
}

TEST(Files, StoredTextsCarryMarksThatReadingTakesOff) {
    const TemporaryFolder folder;
    const std::string path = folder / "text";
    Files::WriteText(path, "café\n");
    // The literal is split because the letters after \xBF are hex digits and would be read as part
    // of the escape.
    EXPECT_EQ(Files::ReadBytes(path), "\xEF\xBB\xBF"
                                      "café\n\n");
    EXPECT_EQ(Files::ReadText(path), "café\n");
    const std::pair<const char*, const char*> cases[] = {
        {"plain", "plain"},   {"line\n", "line"}, {"line\r\n", "line"},
        {"\xEF\xBB\xBF", ""}, {"", ""},           {"\n\n", "\n"}};
    for (const auto& [stored, text] : cases) {
        Files::WriteBytes(path, stored);
        EXPECT_EQ(Files::ReadText(path), text);
    }
}

TEST(Files, ListsSizesAndErrors) {
    const TemporaryFolder folder;
    Files::MakeFolder(folder / "logs/old");
    Files::WriteBytes(folder / "logs/b.log", "12");
    Files::Append(folder / "logs/a.log", "1");
    Files::Append(folder / "logs/a.log", "23");
    Files::WriteBytes(folder / "logs/c.txt", "1234");
    EXPECT_EQ(Files::List(folder / "logs", "*.log"), (std::vector<std::string>{"a.log", "b.log"}));
    EXPECT_EQ(Files::ListFolders(folder / "logs"), std::vector<std::string>{"old"});
    // b.log has 2 bytes, a.log 1 + 2 and c.txt 4, which makes 9.
    EXPECT_EQ(Files::FolderSize(folder / "logs"), 9);
    EXPECT_TRUE(Files::List(folder / "missing").empty());
    EXPECT_THROW(Files::FolderSize(folder / "missing"), FileError);
    EXPECT_THROW(Files::Delete(folder / "missing"), FileError);
    EXPECT_THROW(Files::ReadBytes(folder.path), FileError);
    EXPECT_FALSE(Files::TryReadText(folder / "missing"));
    EXPECT_THROW(Files::WriteBytes(folder / "missing/file", ""), FileError);
}

TEST(Files, OnlyPlainNamesPass) {
    for (const char* name : {"items", "lang_en", "a.b", "2024-01-01 x", "кафе", "..."})
        EXPECT_TRUE(Files::IsPlainName(name)) << name;
    for (const char* name : {"", ".", "..", "../profile", "/etc", "a/b", "a\\b", "a\nb"})
        EXPECT_FALSE(Files::IsPlainName(name)) << name;
    // The length is given because a plain literal would end at the zero and pass as "a".
    EXPECT_FALSE(Files::IsPlainName(std::string_view("a\0b", 3)));
}

TEST(TemporaryFolder, SaysWhereNoneCanBeMade) {
    const std::string usual = std::exchange(TemporaryFolder::Place, "/proc");
    EXPECT_THROW(TemporaryFolder(), FileError);
    TemporaryFolder::Place = usual;
}

TEST(DiskSync, TheCallerWaitsForTheDiskWhenThereAreNoMoreThreads) {
    const TemporaryFolder folder;
    // IsBusy asks about all syncing, so work left by earlier tests has to be done first.
    DiskSync::Finish();
    Files::WriteText(folder / "profile", "new", Sync::Later);
    ASSERT_TRUE(DiskSync::IsDue(folder / "profile"));
    const NoMoreThreads none;
    // With no thread to be had, Begin does the work itself, so nothing is due or busy once it
    // returns.
    DiskSync::Begin();
    EXPECT_FALSE(DiskSync::IsDue(folder / "profile") || DiskSync::IsBusy());
}

TEST(Preferences, ComeBackAfterARestart) {
    const TemporaryFolder folder;
    // Written as a subtraction because 2147483648 alone does not fit an int.
    Preferences::SetNumber("time", -2147483647 - 1);
    Preferences::SetText("profile", "{\"name\":\"Аня\"}\n");
    Preferences::SetText("gone", "x");
    Preferences::Delete("gone");
    EXPECT_TRUE(Preferences::Flush());
    Preferences::SetNumber("unflushed", 1);
    {
        // A second folder takes the preferences elsewhere; when it goes, they are read from the
        // first folder's file again. This stands for the restart, and "unflushed" is lost in it.
        const TemporaryFolder other;
        EXPECT_FALSE(Preferences::Has("time"));
    }
    EXPECT_EQ(Preferences::GetNumber("time"), -2147483647 - 1);
    EXPECT_EQ(Preferences::GetText("profile"), "{\"name\":\"Аня\"}\n");
    EXPECT_EQ(Preferences::GetText("time", "none"), "none");
    EXPECT_EQ(Preferences::GetNumber("missing", 7), 7);
    EXPECT_FALSE(Preferences::Has("gone"));
    EXPECT_FALSE(Preferences::Has("unflushed"));
}

TEST(Preferences, ABrokenFileIsNamedAndKept) {
    const TemporaryFolder folder;
    const auto log = Make<LogRecorder>();
    Files::WriteBytes(folder / "preferences.json", "{\"a\":1,");
    EXPECT_FALSE(Preferences::Has("a"));
    // The text has 7 characters, so it breaks off at column 8.
    EXPECT_TRUE(log->Has("preferences.json:1:8"));
    Preferences::SetNumber("b", 2);
    EXPECT_TRUE(Preferences::Flush());
    EXPECT_EQ(Files::ReadBytes(folder / "preferences.json.broken"), "{\"a\":1,");
}

TEST(Preferences, AFileThatCannotBeOpenedStaysAsItIsUntilItCan) {
    const TemporaryFolder folder;
    Files::WriteBytes(folder / "preferences.json", R"({"a":1})");
    Files::PretendRefusal([](const std::string&, bool) { return EACCES; });
    EXPECT_FALSE(Preferences::Has("a"));
    EXPECT_TRUE(Preferences::IsClosed());
    Files::PretendRefusal({});
    Preferences::SetNumber("b", 2);
    // This flush still reports failure, but afterwards the file is open and its "a" is known. "b"
    // is set once more before the flush that must succeed, and the file then holds both.
    EXPECT_FALSE(Preferences::Flush());
    EXPECT_FALSE(Preferences::IsClosed());
    EXPECT_EQ(Preferences::GetNumber("a"), 1);
    Preferences::SetNumber("b", 2);
    EXPECT_TRUE(Preferences::Flush());
    EXPECT_EQ(Files::ReadBytes(folder / "preferences.json"), R"({"a":1,"b":2})");
}

TEST(Files, AClosedFolderKeepsNobodyFromStarting) {
    const TemporaryFolder folder;
    // Named so that the claim lasts; a temporary would be gone before the second attempt.
    const auto claim = Files::Claim(folder / "lock");
    EXPECT_FALSE(Files::Claim(folder / "lock")) << "another has it";
    for (const int refusal : {EACCES, EROFS, ENOSPC}) {
        Files::PretendRefusal([=](const std::string&, bool) { return refusal; });
        // The first claim still stands, yet a refusal by the system counts as success, unlike a
        // lock held by another.
        EXPECT_TRUE(Files::Claim(folder / "lock"));
    }
    Files::PretendRefusal({});
}

TEST(Files, WhatIsInTheWayIsPutAside) {
    const TemporaryFolder folder;
    // The inner folders keep both from being empty, so a simple removal of either would fail.
    Files::MakeFolder(folder / "profile.new/inner");
    Files::MakeFolder(folder / "profile/inner");
    Files::WriteBytes(folder / "profile", "new");
    EXPECT_EQ(Files::ReadBytes(folder / "profile"), "new");
    EXPECT_TRUE(Files::FolderExists(folder / "profile.broken/inner"));
    EXPECT_TRUE(Files::PutAside(folder / "profile"));
    // "profile.broken" is taken by the folder, so the next one gets a number.
    EXPECT_EQ(Files::ReadBytes(folder / "profile.broken2"), "new");
}
