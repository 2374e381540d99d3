#include "Cutscenes/Triggers/CutsceneTriggers.h"
#include "Files/Files.h"
#include "Files/Folders.h"
#include "Timeline/Director.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <map>

using namespace Kvd::Features::Gameplay::Cutscenes;

// A player sees each scene once, which is remembered by its key.
TEST(Introductions, NoTwoShareAKey) {
    Folders::SetCurrent({"", "", "", Folders::FindContent()});
    Application application;
    std::map<std::string, std::string> timelines;
    for (const auto& file : std::filesystem::directory_iterator((Folders::FindContent() + "/Maps").CString())) {
        if (Files::Read(file.path().c_str()).find("CutsceneBotSpawnTrigger") == std::string::npos) continue;
        application.LoadScene(("Maps/" + file.path().stem().string()).c_str());
        for (const CutsceneBotSpawnTrigger* trigger : application.FindComponents<CutsceneBotSpawnTrigger>()) {
            const std::string timeline = trigger->director->timeline.CString(), key = trigger->triggerKey().CString();
            EXPECT_EQ(timelines.try_emplace(key, timeline).first->second, timeline) << key;
        }
    }
    EXPECT_GT(timelines.size(), 10);
}
