#include "Files/AtomicFile.h"
#include "Files/Folders.h"
#include "Support/TempFolder.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <unistd.h>

#include <csignal>
#include <future>

using Tests::TempFolder;

namespace {

int Mode(const String& path) {
    struct stat status;
    return stat(path.CString(), &status) == 0 ? status.st_mode & 0777 : -1;
}

// A variable of the environment, for as long as it lives.
class Variable {
public:
    Variable(const char* name, const String& value) : _name(name), _before(getenv(name)) {
        setenv(name, value.CString(), 1);
    }
    ~Variable() { _before == nullptr ? unsetenv(_name) : setenv(_name, _before.CString(), 1); }

private:
    const char* _name;
    String _before;
};

} // namespace

TEST(Files, RefusesNamesThatLeaveTheFolder) {
    for (const std::string_view name : {"a", "a/b.txt", "..a", "a..", "...", "ä b"})
        EXPECT_EQ(Files::PathBelow("/x", name), "/x/" + String(name));
    using namespace std::string_view_literals;
    for (const std::string_view name : {""sv, "/a"sv, ".."sv, "../a"sv, "a/../b"sv, "a/.."sv, "a/./b"sv, "a//b"sv,
             "a/"sv, "a\nb"sv, "a\0b"sv, "a\x7F"sv})
        EXPECT_THROW(Files::PathBelow("/x", name), InvalidDataException) << name;
}

TEST(Files, ReadsListsMovesAndRemoves) {
    const TempFolder folder;
    Files::Write(folder / "b/c/two", "22");
    Files::Write(folder / "one", "1");
    Files::Write(folder / "b/two", "old");
    EXPECT_EQ(folder.Names(), "b/c/two b/two one");
    Files::Move(folder / "b/c/two", folder / "b/two");
    EXPECT_EQ(Files::Read(folder / "b/two", 2), "22");
    EXPECT_EQ(Files::Size(folder / "b/two"), 2);
    const timespec times[] = {{1000000000, 0}, {1000000000, 5000000}};
    utimensat(AT_FDCWD, (folder / "one").CString(), times, 0);
    EXPECT_EQ(Files::Time(folder / "one").UnixMilliseconds(), 1000000000005);
    EXPECT_THROW(Files::Read(folder / "b/two", 1), InvalidDataException);
    EXPECT_THROW(Files::Read(folder / "none"), IOException);
    EXPECT_THROW(Files::Read(folder / "b"), IOException);
    EXPECT_TRUE(Files::Exists(folder / "one"));
    EXPECT_FALSE(Files::Exists(folder / "b"));
    EXPECT_FALSE(Files::Exists(folder / "none"));
    Files::Remove(folder / "b");
    Files::Remove(folder / "b");
    EXPECT_EQ(folder.Names(), "one");
    EXPECT_TRUE(Files::Below(folder / "b").IsEmpty());
}

TEST(AtomicFile, ReplacesTheFileOnlyWhenItIsWhole) {
    const TempFolder folder;
    const String path = folder / "deep/state";
    {
        AtomicFile file(path);
        file.Write("one");
        file.Write(" two");
        EXPECT_FALSE(Files::Exists(path));
        file.Commit();
        EXPECT_THROW(file.Write("three"), InvalidOperationException);
    }
    {
        AtomicFile abandoned(path);
        abandoned.Write("new");
    }
    EXPECT_EQ(Files::Read(path), "one two");
    EXPECT_EQ(folder.Names(), "deep/state");
    EXPECT_EQ(Mode(path), 0600);
    EXPECT_EQ(Mode(folder / "deep"), 0700);
}

TEST(AtomicFile, KeepsTheOldFileWhenThereIsNoSpace) {
    const TempFolder folder;
    Files::Write(folder / "state", "old");
    AtomicFile file(folder / "state");
    rlimit before;
    getrlimit(RLIMIT_FSIZE, &before);
    const rlimit small{1000, before.rlim_max};
    const auto handler = signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &small);
    EXPECT_THROW(file.Write(Bytes(5000, 'x')), IOException);
    setrlimit(RLIMIT_FSIZE, &before);
    signal(SIGXFSZ, handler);
    EXPECT_THROW(file.Commit(), InvalidOperationException) << "what is in place must be whole";
    EXPECT_EQ(Files::Read(folder / "state"), "old");
    EXPECT_EQ(folder.Names(), "state");
}

TEST(AtomicFile, LetsOneWriteAtATime) {
    const TempFolder folder;
    const auto write = [&] {
        for (int i = 0; i < 1000; i++) {
            std::optional<AtomicFile> file;
            try {
                file.emplace(folder / "state", ".tmp", std::chrono::milliseconds());
            } catch (const IOException&) {
                continue; // another has it
            }
            file->Write("whole");
            file->Commit();
        }
    };
    std::future<void> writers[4];
    for (auto& writer : writers) writer = std::async(std::launch::async, write);
    for (auto& writer : writers) EXPECT_NO_THROW(writer.get());
    EXPECT_EQ(Files::Read(folder / "state"), "whole");
    EXPECT_EQ(folder.Names(), "state");
}

TEST(Folders, FollowTheUsersChoiceAndArePrivate) {
    const TempFolder home;
    const Variable variables[] = {
        {"HOME", home.Path()},
        {"XDG_DATA_HOME", ""},
        {"XDG_CONFIG_HOME", "not/absolute"},
        {"XDG_CACHE_HOME", home / "elsewhere"},
    };
    Files::CreateFolder(home / "elsewhere/game");
    chmod((home / "elsewhere/game").CString(), 0755);
    const Folders folders = Folders::OfUser("game");
    EXPECT_EQ(folders.data, home / ".local/share/game");
    EXPECT_EQ(folders.config, home / ".config/game");
    EXPECT_EQ(folders.cache, home / "elsewhere/game");
    for (const String& folder : {folders.data, folders.config, folders.cache}) EXPECT_EQ(Mode(folder), 0700);
    EXPECT_TRUE(folders.content.EndsWith("/Content"));
}
