#include "App/GameTest.h"
#include "Current/GameState.h"
#include "Dlc/IDlcGateAssetManager.h"
#include "Files/Files.h"
#include "Files/SystemError.h"
#include "Saves/Cryptographer.h"
#include "Screens/Errors/FatalErrorViewModel.h"
#include "Server/OfflineServer/OfflinePlayerIdStorage.h"
#include "Types/Describe.h"

namespace {

// The whole game when a save or a view fails. Errors in the log are expected.
struct Failures : GameTest {
    void Handle(const Diagnostics::LogRecord&) override {}

    void Settle() {
        for (int i = 0; i < 35; i++) RunFrame();
    }
    String SavePath() { return OfflinePlayerIdStorage::SavePath(*game->GetMetaScope()->Resolve<String>("playerId")); }
    int32_t Claims() const { return GetState().dailyBonusState.totalDayClaims; }

    // Claims the first day, ends the game and returns the path of its save.
    String MakeSave() {
        Start();
        PressBack();
        EXPECT_EQ(Claims(), 1);
        const String path = SavePath();
        EndGame();
        return path;
    }
    // Replaces the text that follows a member's name in the save, up to the next comma or brace.
    static void ChangeSave(const String& path, std::string_view member, std::string_view value) {
        const auto cryptographer = Cryptographer::OfInstallation();
        std::string json = cryptographer->Decrypt(Files::Read(path));
        const size_t name = json.find(member);
        ASSERT_NE(name, std::string::npos) << member;
        const size_t from = name + member.size();
        Files::Write(path, cryptographer->Encrypt(json.replace(from, json.find_first_of(",}", from) - from, value)));
    }
    void StartIntoError() {
        CreateGame();
        game->Start().Detach();
        Settle();
    }

    std::shared_ptr<Ibo::UI::Root::FatalErrorViewModel> ErrorWindow() {
        return std::dynamic_pointer_cast<Ibo::UI::Root::FatalErrorViewModel>(Root().exceptions().value());
    }
    String ErrorMessage() {
        const auto window = ErrorWindow();
        if (!window) return "There is no error window.";
        using Text = Kvd::GenericWindow::Presentation::GenericWindowTextElementViewModel;
        return dynamic_cast<const Text&>(*window->errorDialog->bodyPrototype[0]).text;
    }
    void Acknowledge() {
        const auto window = ErrorWindow();
        ASSERT_TRUE(window);
        window->errorDialog->buttons[0]->OnClick();
        Settle();
    }
};

} // namespace

TEST_F(Failures, AFailedWriteStopsPlayAndReloadsTheSave) {
    Start();
    const String path = SavePath();
    Files::CreateFolder(path + ".tmp"); // blocks the write
    PressBack();                        // claims the day
    Settle();
    EXPECT_TRUE(ErrorMessage().Contains("could not be saved")) << ErrorMessage().View();
    Files::Remove(path + ".tmp");
    Acknowledge();
    ASSERT_FALSE(game->HasFailed());
    EXPECT_EQ(Claims(), 0);
    PressBack();
    Start();
    EXPECT_EQ(Claims(), 1);
}

TEST_F(Failures, AnUnusableSaveIsKeptAndThePlayerIsToldWhere) {
    const std::pair<const char*, std::function<void(const String&)>> faults[] = {
        {"lost key", [](const String&) { Files::Remove(Folders::Current().data + "/offlineGameState.key"); }},
        {"cut file", [](const String& path) { Files::Write(path, Files::Read(path).substr(0, 40)); }},
        {"wrong type", [](const String& path) { ChangeSave(path, R"("totalDayClaims":)", "[]"); }},
        {"refused by the rules", [](const String& path) { ChangeSave(path, R"("currencyRef":)", "null"); }},
    };
    for (const auto& [name, damage] : faults) {
        SCOPED_TRACE(name);
        const String path = MakeSave();
        damage(path);
        const Bytes damaged = Files::Read(path);
        StartIntoError();
        const String message = ErrorMessage();
        ASSERT_TRUE(message.Contains(path)) << message.View();
        EXPECT_EQ(Files::Read(String(message.View().substr(message.View().find(path.View())))), damaged);
        Acknowledge();
        ASSERT_FALSE(game->HasFailed());
        EXPECT_EQ(Claims(), 0);
    }
}

TEST_F(Failures, AFileThatCantBeUsedIsNamedWithWhatHelps) {
    Start();
    const String own = Folders::Current().data + "/preferences", part = Folders::Current().content + "/Views/A.json";
    const std::tuple<String, int, const char*> faults[] = {
        {own, ENOSPC, "Make some room"}, {own, EACCES, "permission"}, {own, EIO, "disk"}, {part, ENOENT, "Install"}};
    for (const auto& [path, code, help] : faults) {
        const auto cause = std::make_exception_ptr(FileException("", path, code));
        ReportUnhandled(std::make_exception_ptr(InvalidOperationException("A service can't start.", cause)));
        Settle();
        const String message = ErrorMessage();
        EXPECT_TRUE(message.Contains(path) && message.Contains(help)) << message.View();
        Acknowledge();
    }
}

TEST_F(Failures, ANewPlayerWhoCanNotBeGivenAnIdIsToldWhy) {
    Start();
    game->GetRootScope().Resolve<Preferences>()->Delete("PlayerInfoHolderPlayerId");
    Folders folders = Folders::Current();
    folders.data = "/dev/null";
    Folders::SetCurrent(folders);
    const String id = Folders::Current().data + "/device-id";
    ReportUnhandled(std::make_exception_ptr(FileException("", id, ENOSPC)));
    Settle();
    EXPECT_TRUE(ErrorMessage().Contains("The disk is full")) << ErrorMessage().View();
}

TEST_F(Failures, AFullDiskIsNamedWhateverItHasStopped) {
    using Kvd::Features::DLC::DlcErrorCodeException;
    Start();
    const auto full = std::make_exception_ptr(FileException("", "/cache/UnpackedBundles/a", ENOSPC));
    const auto unpacking = std::make_exception_ptr(Exception("Failed to load asset bundle", full));
    ReportUnhandled(std::make_exception_ptr(
        DlcErrorCodeException(DlcErrorCodeException::Type::UnknownError, "Dlc error", unpacking)));
    Settle();
    EXPECT_TRUE(ErrorMessage().Contains("The disk is full")) << ErrorMessage().View();
}

TEST_F(Failures, TheSaveOfANewerGameIsLeftUntouched) {
    const String path = MakeSave();
    ChangeSave(path, R"("version":)", R"("99.0.0","unknown":1)");
    const Bytes newer = Files::Read(path);
    StartIntoError();
    Acknowledge();
    EXPECT_TRUE(ErrorMessage().Contains("newer version")) << ErrorMessage().View();
    EXPECT_EQ(Files::Read(path), newer);
}

namespace Kvd::Test {
struct ViewlessViewModel final : Ibo::UI::RootDialog<> {
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogs; }
};
DESCRIBED(ViewlessViewModel)
DESCRIBE(ViewlessViewModel, BASE(Ibo::UI::IRootDialogNoRxViewModel))
} // namespace Kvd::Test

TEST_F(Failures, ADialogWhoseViewFailsEndsInTheErrorWindow) {
    Start();
    const Async<> shown = Root().ShowDialog(std::make_shared<Kvd::Test::ViewlessViewModel>());
    for (int i = 0; i < 5; i++) RunFrame();
    EXPECT_TRUE(shown.IsCompleted());
    Acknowledge();
    EXPECT_FALSE(game->HasFailed());
}
