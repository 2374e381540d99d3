#include "Files/Files.h"
#include "Files/Folders.h"
#include "Render/MeshRenderer.h"
#include "Scene/Application.h"
#include "Support/TempFolder.h"
#include "Utilities/AuxRender.h"
#include "Utilities/EnvironmentHelper.h"
#include "Utilities/ListAssetsInResources.h"
#include "Utilities/SpritesCounter.h"

#include <gtest/gtest.h>

#include <deque>

using namespace Roomfall;
using namespace Kvd::PackagesEx;

TEST(EnvironmentHelper, ReadsFlagsAndNumbers) {
    constexpr const char* key = "ROOMFALL_TEST_VARIABLE";
    const struct {
        const char* value;
        bool flag;
        int32_t number;
    } cases[] = {{"YeS", true, 7}, {"1", false, 1}, {"12x", false, 7}, {"", true, 7}};
    for (const auto& [value, flag, number] : cases) {
        setenv(key, value, true);
        EXPECT_EQ(EnvironmentHelper::GetBool(key, true), flag) << value;
        EXPECT_EQ(EnvironmentHelper::GetInt(key, 7), number) << value;
    }
    unsetenv(key);
}

TEST(SpritesCounter, LaysOutItsDigitsAndAuxRenderMeasuresThem) {
    Application application;
    std::deque<Sprite> sprites;
    SceneObject& object = application.ActiveScene().Add("Counter");
    object.AddComponent<MeshRenderer>();
    auto& counter = object.AddComponent<SpritesCounter>();
    for (int32_t digit = 0; digit < 10; digit++) // a digit is 1 + digit units wide
        counter.digits.Add(&sprites.emplace_back(Texture::White(), Rect{0, 0, 100.0f * float(1 + digit), 100}));
    EXPECT_TRUE(AuxRender::GetBoundsByRenderer(&object).IsEmpty());

    using enum SpritesCounter::Alignment;
    for (const auto& [count, alignment, left, right] :
        {std::tuple(120, AlignLeft, 0, 6), {120, AlignCenter, -3, 3}, {-5, AlignRight, -1, 0}}) {
        counter.count(count);
        counter.alignment(alignment);
        application.RunFrame(0.02);
        const Aabb box = AuxRender::GetBoundsByRenderer(&object);
        EXPECT_NEAR(box.min.x, left, 1e-4);
        EXPECT_NEAR(box.max.x, right, 1e-4);
    }
}

TEST(AuxRender, OrdersCornersAndRepeatsItsColours) {
    EXPECT_EQ(AuxRender::GetBoundsPoints({{0, 0, 0}, {1, 2, 3}})[1], (Vector3{0, 0, 3}));
    EXPECT_EQ(AuxRender::GetDistinctColor(127), (Color{1, 1, 0, 1}));
}

TEST(ListAssetsInResources, NamesEachFileAndTheComponentsOfTemplates) {
    const Tests::TempFolder folder;
    Folders::SetCurrent({folder.Path(), folder.Path(), folder.Path(), Folders::FindContent()});
    Application application;
    const String list(Files::Read(ListAssetsInResources::ProcessResourcesPath("Debug")));
    EXPECT_TRUE(list.Contains("Debug/ColliderOutline.json\n    LineRenderer\n")) << list.View();
    EXPECT_EQ(String(Files::Read(ListAssetsInResources::ProcessResourcesPath("Nowhere"))),
        "Loading all resources from path = \"Nowhere\"...\n0 assets found\n\n");
}
