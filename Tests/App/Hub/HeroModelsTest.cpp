#include "Animation/Animator.h"
#include "Bindings/ResourcesAssetProvider.h"
#include "Files/Folders.h"
#include "Models/Figure.h"
#include "Scene/FindObject.h"
#include "Scene/Instantiate.h"
#include "Screens/Lobby/EquipmentsHelper.h"

#include <gtest/gtest.h>

namespace {

struct HeroModelsTest : testing::Test {
    HeroModelsTest() { Folders::SetCurrent({"", "", "", Folders::FindContent()}); }
    SceneObject& Add(const char* hero) { return Instantiate(application.GetTemplates().Get(hero)); }

    Application application;
};

TEST_F(HeroModelsTest, ACapeHangsOnTheHeroAndGoesWithAllItsBones) {
    Kvd::Mvvm::ResourcesAssetProvider assets;
    SceneObject& hero = Add("Characters/AdaWren");
    Disposable cape = Kvd::LandingScreen::EquipmentsHelper::LoadAndAttachEquipment(
        hero, {.path = "Equipment/OperaCape.prefab"}, assets);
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

TEST_F(HeroModelsTest, APieceTakesTheBlendShapesThatItHas) {
    Kvd::Mvvm::ResourcesAssetProvider assets;
    SceneObject& hero = Add("Characters/BrunoKettle");
    const Disposable pack = Kvd::LandingScreen::EquipmentsHelper::LoadAndAttachEquipment(hero,
        {.path = "Equipment/BellhopPack.prefab", .blendShapeWeights = {{"belly", 100.0f}, {"hump", 50.0f}}}, assets);
    const Figure& figure = *FindDescendant(hero, "BellhopPack")->GetComponent<Figure>();
    EXPECT_TRUE(figure.blendShapeWeights.Contains("belly"));
    EXPECT_FALSE(figure.blendShapeWeights.Contains("hump"));
}

TEST_F(HeroModelsTest, HeroesSideBySideDoNotStandInStep) {
    const SceneObject &first = Add("Characters/AdaWren"), &second = Add("Characters/AdaWren");
    application.RunFrame(0);
    application.RunFrame(0);
    EXPECT_NE(
        first.GetComponent<Animator>()->CurrentState().time, second.GetComponent<Animator>()->CurrentState().time);
}

} // namespace
