#include "Saves/SavedStateFile.h"

#include "Current/GameState.h"
#include "Current/Store.h"
#include "GameState/Saves/StateFixture.h"
#include "Saves/StatePacker.h"
#include "Support/ChildProcess.h"
#include "Support/TempFolder.h"

#include <random>

namespace Kvd::Test {

namespace {

using Tests::ChildProcess;

struct SavedStateFiles : testing::Test {
    SavedStateFile File(std::string_view name = "save") const {
        return {folder / name, codec, std::make_shared<Cryptographer>(folder / "key")};
    }
    void Save(int number, std::string_view name = "save") const {
        GameState state = GameState::Create(DateTime::UnixEpoch);
        state.nickname = std::to_string(number);
        File(name).Save(state);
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

    // A damaged key is kept and replaced, so that it does not lock the game.
    Files::Write(folder / "key", "short");
    Save(3);
    EXPECT_EQ(File().Load()->nickname, "3");
    EXPECT_EQ(Files::Read(folder / "key.damaged"), "short");
}

TEST_F(SavedStateFiles, NeverLoadWithOtherContentsAfterAFlippedBit) {
    GameState state = GameState::Create(DateTime::UnixEpoch);
    for (int id = 0; id < 50; id++) {
        const auto& row = state.storePendingRewardStateTable.items.Add(
            StorePendingRewardId(id), std::make_shared<StorePendingRewardState>());
        row->creationTimestamp = row->priceCents = id + 1;
    }
    File().Save(state);
    const std::string text = R"({"version":"2.3.2","adRevenueState":{"intermediateAccumulatedRevenue":"0.5"}})";
    const Bytes former = Cryptographer(folder / "key").Encrypt("\xEF\xBB\xBF" + text);
    std::mt19937 random(1);
    for (const Bytes& saved : {Files::Read(folder / "save"), former}) {
        Files::Write(folder / "save", saved);
        const std::string content = codec->Encode(*File().Load());
        int refused = 0;
        for (int i = 0; i < 1000; i++) {
            Bytes damaged = saved;
            damaged[random() % damaged.size()] ^= 1 << random() % 8;
            Files::Write(folder / "save", damaged);
            try {
                EXPECT_EQ(codec->Encode(*File().Load()), content);
            } catch (const OfflineSaveException& error) {
                if (error.kind != OfflineSaveException::Kind::NewerVersion) Files::Remove(error.path);
                refused++;
            }
        }
        EXPECT_GT(refused, 900);
    }
}

TEST_F(SavedStateFiles, OutliveTheirProgram) {
    std::mt19937 random(1);
    int last[8] = {};
    const auto nameOf = [](int game) { return "save" + std::to_string(game); };
    for (int round = 0; round < 25 && !HasFailure(); round++) {
        std::vector<std::unique_ptr<ChildProcess>> writers;
        for (int game = 0; game < 8; game++)
            writers.push_back(std::make_unique<ChildProcess>([&, life = 1 + random() % 2000](const auto& report) {
                for (int number = last[game] + 1;; number++) {
                    Save(number, nameOf(game));
                    report(number);
                    if (number == last[game] + 1) ualarm(life, 0); // kills it in so many microseconds
                }
            }));
        for (int game = 0; game < 8; game++) {
            while (const auto reported = writers[game]->Next()) last[game] = *reported;
            const int found = std::stoi(std::string(File(nameOf(game)).Load()->nickname.View()));
            EXPECT_TRUE(found == last[game] || found == last[game] + 1) << found << " after " << last[game];
            last[game] = found;
        }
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
