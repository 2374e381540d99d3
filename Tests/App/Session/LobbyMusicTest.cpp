#include "App/CampaignTest.h"
#include "Audio/AudioSource.h"
#include "Shell/Navigation/NavigationInteractor.h"
#include "SoundManager/ISoundManager.h"

#include <set>

using LobbyMusicTest = CampaignTest;

TEST_F(LobbyMusicTest, TheRoomsSoundsAreFreedAfterARun) {
    const auto sounds = Get<Kvd::SoundManager::ISoundManager>();
    EnterRun();
    EXPECT_TRUE(sounds->IsPrefetched("Explosion"));
    EndRoom(RoomEndReasonTypes::Lose);
    CloseResult();
    EXPECT_FALSE(sounds->IsPrefetched("Explosion"));
}

TEST_F(LobbyMusicTest, PlaysOnEveryPageAndStopsForARun) {
    const auto loops = [this] {
        std::set<const AudioClip*> clips;
        for (const AudioSource* source : application.FindComponents<AudioSource>())
            if (source->IsPlaying() && source->loops) clips.insert(&*source->clip);
        return clips;
    };
    const auto atHome = loops();
    ASSERT_EQ(atHome.size(), 1);
    for (const MainPages page : {MainPages::Store, MainPages::Home}) {
        game->GetMetaScope()->Resolve<INavigationInteractor>()->NavigateTo(page);
        Play(1);
        EXPECT_EQ(loops(), atHome);
    }
    EnterRun();
    Play(3); // the music fades out
    EXPECT_FALSE(loops().contains(*atHome.begin()));
}
