#include "Bench/Match/BenchRun.h"
#include "Bench/Support/Compare.h"
#include "Core/MatchState.h"
#include "Records/Campaign.h"

#include <thread>

// Passes every room of the last region, at 60 frames a second and without drawing.
BENCH(match, NextRoom) {
    using Bench::BenchRun;
    BenchRun game("region=region_06,seed=1");
    const auto& outcome = *game.outcome;

    double longestLoad = 0, longestFrame = 0;
    const auto playUntilRoomAfter = [&](SingletonEntity left) {
        while (!outcome.IsCompleted() && (left || !BenchRun::GetStartedMatch())) {
            const auto start = BenchRun::Clock::now();
            longestFrame = std::max(longestFrame, game.RunFrame());
            std::this_thread::sleep_until(start + std::chrono::microseconds(16667));
        }
    };
    playUntilRoomAfter(nullptr);
    longestFrame = 0; // the first room also reads the models and templates
    while (!outcome.IsCompleted()) {
        const auto start = BenchRun::Clock::now();
        const SingletonEntity match = BenchRun::GetStartedMatch();
        Gameplay::RequestMatchEnd(Gameplay::EcsGameplay::Current()->contexts.singleton, RoomEndReasonTypes::Passed);
        playUntilRoomAfter(match);
        longestLoad = std::max(longestLoad, BenchRun::GetMillisecondsSince(start));
    }
    outcome.Result();
    Bench::Count("From the exit to play in the next room, longest in milliseconds", longestLoad, 1500);
    Bench::Count("Longest frame between two rooms in milliseconds", longestFrame, 100);
}
