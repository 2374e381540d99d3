#include "Services/SavedStateFile.h"

#include "GameState/Services/StateFixture.h"
#include "Services/StatePacker.h"
#include "Support/Child.h"
#include "Support/TempFolder.h"

namespace Kvd::Test {

namespace {

struct SavedStateFiles : testing::Test {
    SavedStateFile File() const { return {folder / "save", codec, std::make_shared<Cryptographer>(folder / "key")}; }
    void Save(int number) const {
        GameState state;
        state.nickname = std::to_string(number);
        File().Save(state);
    }

    const Tests::TempFolder folder;
    const std::shared_ptr<StateCodec> codec = std::make_shared<StateCodec>(SmallReference());
};

} // namespace

TEST_F(SavedStateFiles, KeepWhatCannotBeRead) {
    EXPECT_EQ(File().Load(), nullptr);
    Save(1);
    EXPECT_EQ(File().Load()->nickname, "1");
    EXPECT_EQ(Files::Read(folder / "save").find("nickname"), std::string::npos);

    Bytes damaged = Files::Read(folder / "save");
    damaged.resize(damaged.size() / 2);
    for (int i = 0; i < 2; i++) {
        Files::Write(folder / "save", damaged);
        EXPECT_THROW(File().Load(), InvalidDataException);
        EXPECT_EQ(File().Load(), nullptr);
    }
    EXPECT_EQ(folder.Names(), "key save.damaged save.damaged2");
    EXPECT_EQ(Files::Read(folder / "save.damaged"), damaged);

    Save(2);
    Files::Remove(folder / "key"); // which makes a new one
    EXPECT_THROW(File().Load(), InvalidDataException);
    Files::Write(folder / "key", "short");
    EXPECT_THROW(File(), InvalidDataException);
}

TEST_F(SavedStateFiles, OutliveTheirProgram) {
    const auto load = [&] { return std::stoi(std::string(File().Load()->nickname.View())); };
    Save(0);
    int last = 0;
    for (int round = 0; round < 20 && !HasFailure(); round++) {
        Tests::Child writer([&](const auto& report) {
            for (int number = last + 1;; number++) {
                Save(number);
                report(number);
            }
        });
        last = writer.Next().value();
        // What is there at any moment is what a death at this moment would leave.
        for (int look = 0; look < 10; look++) {
            const int found = load();
            EXPECT_GE(found, last);
            last = found;
        }
        writer.Kill();
        while (const auto reported = writer.Next()) last = std::max(last, *reported);
        const int found = load();
        EXPECT_TRUE(found == last || found == last + 1) << found << " after " << last;
        last = found;
    }
}

TEST_F(SavedStateFiles, PackValues) {
    using Features::StatePacking::Utils::StatePacker;
    const StatePacker packer(std::make_shared<JSON::JSONCodec>(), std::make_shared<Cryptographer>(folder / "key"));
    const String packed = packer.Pack(List<int32_t>{3, 4});
    EXPECT_NE(packed, packer.Pack(List<int32_t>{3, 4}));
    EXPECT_EQ(packer.Unpack<List<int32_t>>(packed)[1], 4);
    for (const String& damaged : {packed.Substring(4), packed + "AAAA", String("?"), String("")})
        EXPECT_THROW(packer.Unpack<List<int32_t>>(damaged), Exception) << damaged.CString();
}

} // namespace Kvd::Test
