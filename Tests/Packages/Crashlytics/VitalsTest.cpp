#include "Crashlytics/ANRController.h"
#include "Crashlytics/FreezeDetector.h"
#include "Scene/Application.h"
#include "Support/ExpectedLog.h"
#include "Support/TempFolder.h"

#include <gtest/gtest.h>

using namespace Kvd;

TEST(VitalsTest, AFreezeIsToldOnceAndKnownToTheNextRun) {
    const Tests::TempFolder folder;
    const String path = folder / "freeze";
    std::vector<double> freezes;
    auto tell = [&](double seconds) { freezes.push_back(seconds); };
    {
        Vitals::FreezeDetector detector(path);
        EXPECT_EQ(detector.lastFreezeDuration(), 0);
        for (const double seconds : {0.1, 4.4, 4.9, 5.4, 7.2}) detector.Check(seconds, tell);
        EXPECT_EQ(freezes, std::vector{4.9});

        const Vitals::FreezeDetector next(path); // as if the run had ended here
        EXPECT_EQ(next.lastFreezeDuration(), 7);
        EXPECT_TRUE(next.LastSessionFreezed());
        detector.Check(8, tell);
        detector.Check(0.2, tell);
        EXPECT_EQ(Files::Size(path), 0);
        detector.Check(9, tell);
    }
    EXPECT_EQ(Vitals::FreezeDetector(path).lastFreezeDuration(), 0);
    Files::Write(path, "damaged");
    EXPECT_EQ(Vitals::FreezeDetector(path).lastFreezeDuration(), 0);
}

TEST(VitalsTest, AFreezeIsToldWithoutItsFile) {
    const Tests::ExpectedLog log{"The next run won't know of a freeze"};
    const Tests::TempFolder folder;
    const UnhandledErrorHandler before =
        SetUnhandledErrorHandler([](const auto& error) { ADD_FAILURE() << ErrorText(error).View(); });
    int32_t told = 0;
    {
        Vitals::FreezeDetector detector(folder.Path()); // a folder can't be written
        detector.Check(5, [&](double) { told++; });
    }
    SetUnhandledErrorHandler(before);
    EXPECT_EQ(told, 1);
}

TEST(VitalsDeathTest, AHangingApplicationIsEnded) {
    const auto hang = [] {
        Application application;
        Features::AnrController::ANRController controller;
        controller.CauseAnr(); // not started: nothing happens
        controller.Start(true, true, 0);
        controller.CauseAnr(); // nor is there a watch without a time-out
        fputs("Still there. ", stderr);
        controller.Start(true, true, 1);
        controller.CauseAnr();
    };
    EXPECT_DEATH(hang(), "Still there.*The application does not respond");
}
