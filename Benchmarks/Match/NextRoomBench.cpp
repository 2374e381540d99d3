#include "Benchmarks/Match/BenchRun.h"
#include "Benchmarks/Support/Compare.h"
#include "Benchmarks/Support/Yardstick.h"
#include "Core/MatchState.h"
#include "Records/Campaign.h"

#include <thread>

// Passes every room of the last region, at 60 frames a second and without drawing.
BENCH(match, NextRoom) {
    using Bench::BenchRun;
    BenchRun game("region=region_06,seed=1");
    const auto& outcome = *game.outcome;

    Bench::MemoryWalk walk;
    int32_t frames = 0, mostFrames = 0;
    Bench::Time longestFrame;
    const auto playUntilRoomAfter = [&](SingletonEntity left) {
        while (!outcome.IsCompleted() && (left || !BenchRun::GetStartedMatch())) {
            const auto start = BenchRun::Clock::now();
            frames++;
            longestFrame = std::max(longestFrame, walk.Judge(game.RunFrame()));
            std::this_thread::sleep_until(start + std::chrono::microseconds(16667));
        }
    };
    playUntilRoomAfter(nullptr);
    longestFrame = {}; // the first room also reads the models and templates
    while (!outcome.IsCompleted()) {
        walk.Measure();
        const SingletonEntity match = BenchRun::GetStartedMatch();
        Gameplay::RequestMatchEnd(Gameplay::EcsGameplay::Current()->contexts.singleton, RoomEndReasonTypes::Passed);
        frames = 0;
        playUntilRoomAfter(match);
        mostFrames = std::max(mostFrames, frames);
    }
    outcome.Result();
    Bench::Count("From the exit to play in the next room, most frames", mostFrames, 35);
    Bench::Count("Longest frame between two rooms", longestFrame, 35);
}
