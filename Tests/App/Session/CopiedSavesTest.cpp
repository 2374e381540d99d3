#include "App/CampaignTest.h"
#include "Current/GameState.h"
#include "Files/Files.h"
#include "LoginFlow/AccountFile.h"
#include "Server/OfflineServer/OfflineSaveStorage.h"

namespace {

struct CopiedSaves : CampaignTest {
    // Plays on another computer from now on.
    void MoveTo(const Tests::TempFolder& computer) {
        EndGame();
        Workers::Finish();
        Folders::SetCurrent({computer / "data", computer / "config", computer / "cache", Folders::FindContent()});
    }
    static void CopyFiles(const String& from, const String& to) {
        for (const String& path : Files::Below(from)) Files::Write(path.Replace(from, to), Files::Read(path));
    }
};

} // namespace

TEST_F(CopiedSaves, ArePlayedOnWhereAYoungerGameLies) {
    const Tests::TempFolder old, replaced, merged, withoutAccount;
    MoveTo(old);
    StartGame();
    const DateTime begun = GetState().creationTime;
    for (const Tests::TempFolder* computer : {&replaced, &withoutAccount, &merged}) {
        now = now + TimeSpan::Day;
        MoveTo(*computer);
        StartGame();
        EnterRun(); // it stays unfinished
        EXPECT_EQ(GetState().creationTime, now);
        EndGame();
        Workers::Finish();
        if (computer == &replaced) Files::Remove(*computer / "data");
        const Bytes account = computer == &withoutAccount ? Files::Read(*computer / "data/account") : Bytes();
        CopyFiles(old / "data", *computer / "data");
        if (computer == &withoutAccount) Files::Write(*computer / "data/account", account);
        for (int i = 0; i < 2; i++) {
            StartGame();
            EXPECT_EQ(GetState().creationTime, begun) << i;
        }
    }
    // The way back, with what the younger game has left.
    MoveTo(old);
    CopyFiles(merged / "data", old / "data");
    StartGame();
    EXPECT_EQ(GetState().creationTime, begun);
}

TEST_F(CopiedSaves, ThatGotLostCanBeCopiedAgain) {
    const Tests::TempFolder old, other;
    MoveTo(old);
    StartGame();
    const DateTime begun = GetState().creationTime;
    const String save = Get<OfflineSaveStorage>()->path().Replace(old.Path(), other.Path());
    now = now + TimeSpan::Day;
    MoveTo(other);
    StartGame(); // a younger game lies here
    for (int i = 0; i < 2; i++) {
        EndGame();
        Workers::Finish();
        CopyFiles(old / "data", other / "data");
        StartGame();
        EXPECT_EQ(GetState().creationTime, begun) << i;
        EndGame();
        Workers::Finish();
        Files::Remove(save);
        StartGame();
        EXPECT_EQ(GetState().creationTime, now) << i;
    }
}

TEST_F(CopiedSaves, WithoutTheirKeyReplaceNoGame) {
    const Tests::TempFolder old, other, replaced;
    MoveTo(old);
    StartGame();
    const String copy = Get<OfflineSaveStorage>()->path().Replace(old.Path(), replaced.Path());
    now = now + TimeSpan::Day;
    MoveTo(other);
    StartGame();
    EndGame();
    Workers::Finish();
    const Bytes key = Files::Read(other / "data/offlineGameState.key");
    CopyFiles(old / "data", other / "data");
    Files::Write(other / "data/offlineGameState.key", key);
    StartGame();
    EXPECT_EQ(GetState().creationTime, now);

    // Where no other game is left, they are loaded, so that the player is told what is missing.
    MoveTo(replaced);
    StartGame();
    EndGame();
    Workers::Finish();
    Files::Remove(replaced / "data");
    CopyFiles(old / "data", replaced / "data");
    Files::Remove(replaced / "data/offlineGameState.key");
    CreateGame();
    const auto settings = game->GetRootScope().Resolve<Preferences>();
    Kvd::LoginFlow::FollowCopiedSaves(settings);
    EXPECT_EQ(OfflinePlayerIdStorage::SavePath(OfflinePlayerIdStorage(settings).GetPlayerId()), copy);
}
