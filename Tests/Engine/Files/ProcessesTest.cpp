#include "Files/AtomicFile.h"
#include "Files/Preferences.h"
#include "Support/ChildProcess.h"
#include "Support/TempFolder.h"

#include <gtest/gtest.h>
#include <unistd.h>

using Tests::ChildProcess;
using Tests::TempFolder;

namespace {

Bytes Long(int number) {
    Bytes text;
    for (int i = 0; i < 1000; i++) text += std::to_string(number) + "\n";
    return text;
}

} // namespace

TEST(Processes, KilledWritersLeaveOldOrNew) {
    const TempFolder folder;
    const String state = folder / "state", preferences = folder / "preferences";
    const auto store = [&](int number) {
        Files::Write(state, Long(number));
        Preferences changed(preferences);
        changed.SetInt("number", number);
        changed.SetText("text", Long(number));
        changed.Save();
    };
    // Each is whole; the answer is the number in the preferences, which are written last.
    const auto load = [&] {
        const Preferences found(preferences);
        const int number = found.GetInt("number");
        EXPECT_EQ(found.GetText("text"), Long(number));
        const Bytes text = Files::Read(state);
        EXPECT_EQ(text, Long(std::stoi(text)));
        EXPECT_GE(std::stoi(text), number);
        return number;
    };
    store(0);
    int last = 0;
    for (int round = 0; round < 20 && !HasFailure(); round++) {
        ChildProcess writer([&](const ChildProcess::Report& report) {
            for (int number = last + 1;; number++) {
                store(number);
                report(number);
            }
        });
        last = writer.Next().value();
        // What is there at any moment is what a death at this moment would leave.
        for (int look = 0; look < 10; look++) load();
        writer.Kill();
        while (const auto reported = writer.Next()) last = *reported;
        const int found = load();
        EXPECT_TRUE(found == last || found == last + 1) << found << " after " << last;
        last = found;
    }
    store(0);
    EXPECT_EQ(folder.Names(), "preferences state");
}

TEST(Processes, LocksFallWithTheirOwner) {
    const TempFolder folder;
    const String path = folder / "file";
    ChildProcess child([&](const auto& report) {
        LockFile lock(folder / "lock");
        AtomicFile file(path, ".download");
        file.Write("left over, and longer");
        report(1);
        pause();
    });
    ASSERT_TRUE(child.Next());
    EXPECT_THROW(LockFile(folder / "lock"), IOException);
    EXPECT_THROW(AtomicFile(path, ".download", {}), IOException);
    EXPECT_EQ(folder.Names(), "file.download lock");
    child.Kill();
    {
        LockFile lock(folder / "lock");
        EXPECT_THROW(LockFile(folder / "lock"), IOException);
        AtomicFile file(path, ".download", {});
        file.Write("new");
        file.Commit();
    }
    EXPECT_EQ(folder.Names(), "file");
    EXPECT_EQ(Files::Read(path), "new");
}

TEST(Processes, PreferencesChangedAtTheSameTimeAreAllKept) {
    const TempFolder folder;
    const String path = folder / "preferences";
    constexpr int last = 50;
    {
        std::vector<std::unique_ptr<ChildProcess>> writers;
        for (int writer = 0; writer < 3; writer++)
            writers.push_back(std::make_unique<ChildProcess>([&](const ChildProcess::Report&) {
                Preferences preferences(path);
                for (int value = 1; value <= last; value++) {
                    preferences.SetInt(std::to_string(writer * 1000 + value), value);
                    preferences.Save();
                }
            }));
        for (const auto& writer : writers) EXPECT_FALSE(writer->Next());
    }
    const Preferences preferences(path);
    for (int writer = 0; writer < 3; writer++)
        for (int value = 1; value <= last; value++)
            ASSERT_EQ(preferences.GetInt(std::to_string(writer * 1000 + value)), value) << writer;
    EXPECT_EQ(folder.Names(), "preferences");
}
