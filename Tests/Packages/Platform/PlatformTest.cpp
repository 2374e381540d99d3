#include "Files/Files.h"
#include "Files/Folders.h"
#include "Platform/Information.h"
#include "Platform/TaskExtensions.h"
#include "Platform/ThreadInfoService.h"
#include "Scene/Application.h"
#include "Support/TempFolder.h"

#include <gtest/gtest.h>

using namespace Kvd::Features::ThreadInfo::Runtime;

TEST(TaskExtensions, ACancelledTaskEndsWellAndAFailedOneFails) {
    const Completion<int32_t> cancelled, failed;
    const Async<> first = Kvd::Threading::SuppressTaskCanceledException(cancelled.Task());
    const Async<> second = Kvd::Threading::SuppressTaskCanceledException(failed.Task());
    EXPECT_FALSE(first.IsCompleted());
    cancelled.SetCanceled();
    failed.SetError(std::make_exception_ptr(FormatException("no")));
    EXPECT_NO_THROW(first.Result());
    EXPECT_THROW(second.Result(), FormatException);
}

TEST(Information, ADeviceKeepsItsId) {
    const Tests::TempFolder one, other;
    const auto idIn = [](const Tests::TempFolder& folder) {
        Folders::SetCurrent({.data = folder.Path()});
        return Jub::Platform::Information::androidId();
    };
    const String id = idIn(one);
    EXPECT_EQ(id.Length(), 16);
    EXPECT_NE(idIn(other), id);
    EXPECT_EQ(idIn(one), id);

    const std::pair<std::string, const char*> damaged[] = {{"damaged", ""}, {std::string(16, '\0'), "2"}};
    for (const auto& [text, number] : damaged) {
        Files::Write(one.Path() + "/device-id", text);
        EXPECT_NE(idIn(one).View(), text);
        EXPECT_EQ(idIn(one).Length(), 16);
        EXPECT_EQ(Files::Read(one.Path() + "/device-id.damaged" + number), text);
    }
}

TEST(ThreadInfoService, KeepsWhatHappenedLast) {
    Application application;
    const std::string before = ThreadInfoService::Description();
    ThreadInfoService off("7", 0);
    off.HandleAdShowStarted("X");
    EXPECT_EQ(ThreadInfoService::Description(), before);

    ThreadInfoService service("7", 3);
    service.Init();
    service.HandleAdShowStarted("X");
    service.HandleAdShowEnded(nullptr);
    application.paused.value(true);
    EXPECT_STREQ(ThreadInfoService::Description(), "Info: playerId:7; [adStart=X,adEnd=Unknown,paused = True,]");
    application.paused.value(false);
    EXPECT_STREQ(ThreadInfoService::Description(), "Info: playerId:7; [adEnd=Unknown,paused = True,paused = False,]");
    service.Dispose();
    application.paused.value(true);
    EXPECT_STREQ(ThreadInfoService::Description(), "Info: playerId:7; [adEnd=Unknown,paused = True,paused = False,]");
}
