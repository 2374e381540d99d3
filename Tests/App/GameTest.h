#pragma once
#include "App/DrawnScreen.h"
#include "Audio/AudioOutput.h"
#include "Composition/RootMain.h"
#include "Current/Forward.h"
#include "Diagnostics/Log.h"
#include "Files/Folders.h"
#include "Files/Preferences.h"
#include "Fonts/Font.h"
#include "Render/SystemInfo.h"
#include "Rules/MetaModel.h"
#include "Scene/StartupHook.h"
#include "Settings/TutorialSwitches.h"
#include "Shell/Common/MetaNavigator.h"
#include "Shell/Dialogs/RootViewModel.h"
#include "Support/TempFolder.h"
#include "Tasks/Workers.h"
#include "Ui/Arrival.h"
#include "Ui/Button.h"
#include "UiSupport/UiTest.h"

#include <gtest/gtest.h>

namespace Diagnostics = Kvd::Diagnostics;
namespace Ibo = Kvd::Ibo;
namespace Meta = Kvd::Meta;
using Ibo::UI::Root::RootViewModel;

// The whole game, but for a window to show it in, on an English machine with a graphics card, as most players have one.
// No error may come into the log.
struct GameTest : UiTest, Diagnostics::ILogHandler {
    GameTest() {
        setenv("LC_ALL", "en_US.UTF-8", true);
        SystemInfo::Current().SetGraphicsDevice("AMD", "AMD Radeon RX 6800 XT (radeonsi, navi21)", "4.6");
        Diagnostics::Logging::SetLogHandler("Test", {std::shared_ptr<void>(), this});
        Folders::SetCurrent({_folder.Path(), _folder.Path(), _folder.Path(), Folders::FindContent()});
        Font::standard = &application.GetAssets().Get<Font>("Fonts/RobotoCondensed");
        input.screen = {1280, 720, 160, {0, 0, 1280, 720}};
        _drawing = DrawToFindLateFrames(ui, [this] { return game ? Shown() : ""; });
    }

    ~GameTest() override {
        Diagnostics::Logging::SetLogHandler("Test", nullptr);
        game.reset(); // it still saves into the folder
        Workers::Finish();
    }
    void Handle(const Diagnostics::LogRecord& record) override {
        // The watchdog goes by the real clock, so it would report a busy machine.
        if (record.message == "The application does not respond") return;
        if (record.level >= Diagnostics::LogLevel::Error) ADD_FAILURE() << record.message.View();
    }

    void EndGame() {
        if (!game) return;
        game.reset();
        RunFrame(); // its last views go, and its services with them
    }
    // Ends the game that there is, and creates one that has not started.
    void CreateGame() {
        EndGame();
        game.emplace([this] { return now; });
        game->GetRootScope().Resolve<TutorialSwitches>()->skipsTutorial = skipsTutorial;
    }
    // Plays by this clock until the first screen is there. A new player is asked how well he knows shooters.
    void Start(int32_t daysLater = 0) {
        CreateGame();
        StartCreatedGame(daysLater);
    }
    void StartCreatedGame(int32_t daysLater = 0) {
        game->GetRootScope().Resolve<Preferences>()->SetInt("UseStateCheckerId", !FindsLateFrames()); // it takes long
        if (daysLater) {
            const auto time = game->GetRootScope().Resolve<Meta::TimeManager>();
            time->SetTrustDeviceTime(true);
            time->SetTimeOffset(daysLater * TimeSpan::Day);
        }
        game->Start().Detach();
        const int32_t patience = FindsLateFrames() ? 1000 : 30; // shaders and light are prepared by workers
        for (int32_t i = 0; i < patience && !game->GetMetaScope(); i++) {
            RunFrame();
            if (!FindButton("Newbie")) continue;
            ClickOn("Newbie");
            ClickOn("Confirm");
        }
        ASSERT_TRUE(game->GetMetaScope());
        // While this mark is held, neither the store nor the subscription opens an offer by itself.
        noOffers = game->GetMetaScope()->Resolve<MetaNavigator>()->SetSubscriptionPopupShown();
        for (int i = 0; i < 5; i++) RunFrame();
    }
    RootViewModel& Root() { return *game->GetRootScope().Resolve<RootViewModel>(); }
    const GameState& GetState() const { return *game->GetMetaScope()->Resolve<PlayRules>()->gameState; }
    // What is on the screen, from back to front.
    String Shown() {
        std::string names;
        for (const auto& dialog : Root().dialogs())
            if (dialog->isVisible) names += (names.empty() ? "" : " ") + std::string(dialog->type.name.View());
        return names;
    }
    // Returns nullptr while there is no such button, as in a window that is still opening.
    const Button* FindButton(std::string_view name) const {
        for (const Button* button : application.FindComponents<Button>())
            if (button->Object().name == name) return button;
        return nullptr;
    }
    // What has only just appeared takes no press.
    void WaitForArrivals() {
        const auto isAnyUnderWay = [this] {
            return std::ranges::any_of(application.FindComponents<Arrival>(), &Arrival::isUnderWay);
        };
        for (int i = 0; i < 10 && isAnyUnderWay(); i++) RunFrame();
    }
    void ClickOn(std::string_view name) {
        WaitForArrivals();
        const Button* button = FindButton(name);
        if (!button) {
            ADD_FAILURE() << "There is no " << name;
            return;
        }
        const auto find = [&] { return button->Object().GetComponent<RectTransform>()->WorldCorners(); };
        auto corners = find();
        for (int i = 0; i < 30 && corners[0].x == corners[2].x; i++, corners = find()) RunFrame(); // it arrives late
        Click(Vector2((corners[0].x + corners[2].x) / 2, (corners[0].y + corners[2].y) / 2));
        for (int i = 0; i < 5; i++) RunFrame();
    }
    // One press closes one window at most.
    void PressBack() {
        const auto countClosing = [this] {
            return std::ranges::count_if(Root().dialogs(), [](const auto& data) {
                const auto* dialog = dynamic_cast<const Ibo::UI::ICloseableNoRxViewModel*>(data->dialog.get());
                return dialog && dialog->closeRequested();
            });
        };
        WaitForArrivals();
        const auto closing = countClosing();
        input.KeyDown(Key::Escape);
        RunFrame();
        EXPECT_LE(countClosing(), closing + 1) << Shown().View();
        input.KeyUp(Key::Escape);
        for (int i = 0; i < 5; i++) RunFrame();
    }

    bool skipsTutorial = true; // for the next game that is created
    DateTime now = DateTime(2026, 3, 2, 12, 0, 0, DateTimeKind::Utc);
    std::optional<Ibo::RootMain> game;
    Disposable noOffers;
    std::vector<float> heard; // the samples of the last frame

private:
    Tests::TempFolder _folder;
    Disposable _drawing;
    // Sounds play and end as on a sound device.
    const Disposable _hearing = application.Frames(Phase::End).Subscribe([this] {
        heard.resize(2 * std::lround(application.GetTime().unscaledDelta * AudioOutput::Rate));
        AudioOutput::Render(heard);
    });
};
