#include "Screens/Lobby/EquipmentsHelper.h"

#include "Bindings/ResourcesAssetProvider.h"
#include "Files/Folders.h"
#include "Scene/FindObject.h"
#include "Scene/Instantiate.h"

#include <gtest/gtest.h>

namespace Kvd::LandingScreen::EquipmentsHelper {

TEST(EquipmentsHelper, ACapeHangsOnTheHeroAndGoesWithAllItsBones) {
    Folders::SetCurrent({"", "", "", Folders::FindContent()});
    Application application;
    Mvvm::ResourcesAssetProvider assets;
    SceneObject& hero = Instantiate(application.GetTemplates().Get("Characters/AdaWren"));
    Disposable cape = LoadAndAttachEquipment(hero, {.path = "Equipment/OperaCape.prefab"}, assets);
    application.RunFrame(0);
    const SceneObject* tip = FindDescendant(hero, "capeTip");
    ASSERT_TRUE(tip);
    const Vector3 before = tip->transform.position();
    FindDescendant(hero, "chest")->transform.localPosition({0, 5, 0});
    EXPECT_GT(tip->transform.position().y, before.y + 4);

    cape.Dispose();
    application.RunFrame(0);
    EXPECT_FALSE(FindDescendant(hero, "capeTip"));
}

} // namespace Kvd::LandingScreen::EquipmentsHelper
