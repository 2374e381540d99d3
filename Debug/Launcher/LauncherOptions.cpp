/*
 * Defines the start options that open the launcher, play one run, walk around a room or add the
 * scripted player. The first three give a coroutine to run instead of the game, and the last a
 * plain function to apply. --play and --walk both parse their choices against the offline
 * reference and build a LaunchedRun from them.
 */
#include "Input/Input.h"
#include "Launcher/Launcher.h"
#include "ReferenceFactory/IReferenceFactory.h"
#include "Scene/Application.h"
#include "ScriptedPlayer/ScriptedPlayer.h"
#include "Startup/StartOption.h"

namespace Roomfall {

namespace {

using Kvd::Features::ReferenceFactory::GetOfflineReference;

Async<> ShowLauncher(Jub::DI::IScope& root, String) {
    Launcher::Open(root, GetOfflineReference());
    co_return;
}

Async<> PlayDirectly(Jub::DI::IScope& root, String choices) {
    const auto reference = GetOfflineReference();
    // The choices are parsed before the run is built, so a mistake in the text throws without
    // starting one. The run is a local of the coroutine and lives across the awaits below. It is
    // destroyed before `reference`, which is declared first.
    LaunchedRun run(root, reference, ParseLaunchChoices(choices, *reference));
    co_await run.ShowLoading();
    co_await run.Play();
    Application::Get().Quit();
}

Async<> WalkAround(Jub::DI::IScope& root, String choices) {
    const auto reference = GetOfflineReference();
    LaunchedRun run(root, reference, ParseLaunchChoices(choices, *reference));
    // The preview replaces both loading and playing. The loop then looks for Escape once a frame.
    co_await run.Preview();
    while (!Input::Get().WentDown(Key::Escape)) co_await Application::Get().NextFrame();
    Application::Get().Quit();
}

void StartScriptedPlayer(Jub::DI::IScope&, const String&) {
    Application::Get().LastingScene().Add("ScriptedPlayer").AddComponent<ScriptedPlayer>();
}

const StartOption launcherOption(
    "--launcher", {.help = "choose a hero, a weapon and a room, and play it instead", .instead = ShowLauncher});
const StartOption playOption(
    "--play", {.valueName = "CHOICES",
                  .help = "play one run instead, with the launcher's choices: room=3,weapon=shotgun,seed=1",
                  .instead = PlayDirectly});
const StartOption walkOption(
    "--walk", {.valueName = "CHOICES",
                  .help = "look around one room instead: W A S D walk, the arrows turn, Space jumps",
                  .instead = WalkAround});
const StartOption autoplayOption(
    "--autoplay", {.help = "let the scripted player play the rooms", .apply = StartScriptedPlayer});

} // namespace

} // namespace Roomfall
