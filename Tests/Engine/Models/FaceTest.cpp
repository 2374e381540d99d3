#include "Models/Face.h"

#include "ModelTest.h"
#include "Models/Figure.h"

namespace Tests {
namespace {

struct FaceTest : ModelTest {
    FaceTest() {
        WriteModels("model Head\nball #FFFFFF  0 0 0  1 1 1");
        figure = &Figure::AddTo(application.ActiveScene().Add("Head"), "Head");
        face = &figure->Object().AddComponent<Face>();
    }
    // Returns the least and the greatest weight of a blend shape in so many seconds.
    std::pair<float, float> Watch(const char* shape, float seconds) {
        std::pair<float, float> range{100, 0};
        for (int32_t frame = 0; frame < seconds * 60; frame++) {
            application.RunFrame(1.0 / 60);
            const float* weight = figure->blendShapeWeights.Find(shape);
            range = {std::min(range.first, weight ? *weight : 0), std::max(range.second, weight ? *weight : 0)};
        }
        return range;
    }

    Figure* figure;
    Face* face;
};

TEST_F(FaceTest, BlinksByItselfAndWincesForAMoment) {
    EXPECT_EQ(Watch("blink", 7), std::pair(0.0f, 100.0f));
    EXPECT_EQ(Watch("wince", 1).second, 0);
    face->Wince();
    EXPECT_EQ(Watch("wince", 1), std::pair(0.0f, 100.0f));
}

TEST_F(FaceTest, TalksWhileTheTimeStandsStill) {
    application.SetTimeScale(0);
    face->Talk(0.5f);
    EXPECT_GT(Watch("talk", 0.5f).second, 50);
    EXPECT_EQ(Watch("talk", 0.5f).second, 0);
}

} // namespace
} // namespace Tests
