#include "Files/Folders.h"
#include "Quality/QualityRegistration.h"
#include "QualitySettings/PerformanceAnalytics.h"
#include "QualitySettings/QualityDependentObject.h"
#include "Render/RenderPipeline.h"
#include "Render/RenderQuality.h"
#include "Scene/Application.h"
#include "Support/TempFolder.h"

#include <gtest/gtest.h>

namespace Common::QualitySettings {
namespace {

using namespace Kvd::QualitySettings;

struct QualitySettingsTest : testing::Test {
    QualitySettingsTest() { Folders::SetCurrent({"", "", "", Folders::FindContent()}); }
    ~QualitySettingsTest() override { SystemInfo::Current() = system; }

    std::shared_ptr<QelQualitySettings> StartOn(const String& gpuName) {
        SystemInfo::Current().gpuName = gpuName;
        const auto quality = std::make_shared<QelQualitySettings>(preferences);
        quality->Init(QelQualityConfiguration::BuiltIn());
        quality->SetDevicePresetFromPlayerPrefs();
        return quality;
    }

    const SystemInfo system = SystemInfo::Current();
    const Tests::TempFolder folder;
    Application application;
    const std::shared_ptr<Preferences> preferences = std::make_shared<Preferences>(folder / "preferences");
};

TEST_F(QualitySettingsTest, DeviceChoosesUntilThePlayerDoesAndThatLasts) {
    StartOn("Some graphics card");
    EXPECT_EQ(RenderQuality::Current().name, "High");
    const auto settings = MakeQualityPersistentSettings(preferences, StartOn("llvmpipe (LLVM 15.0.6, 256 bits)"));
    settings->selectedQualityPresetIndex().value(1);
    EXPECT_EQ(RenderQuality::Current().name, "Low");
    settings->isDefaultQuality().value(false);
    EXPECT_EQ(RenderQuality::Current().name, "Medium");
    EXPECT_EQ(Kvd::Qel::Graphics::currentEffectsQuality, EffectsQualityType::Good);

    EXPECT_EQ(StartOn("Some graphics card")->currentPreset()->_presetName, "Medium");
    SystemInfo::Current().gpuName = "llvmpipe";
    settings->isDefaultQuality().value(true);
    EXPECT_EQ(settings->currentQualityPresetNameRaw(), "Low");
    EXPECT_EQ(preferences->GetText("qualitySettings"), "");
}

TEST_F(QualitySettingsTest, MachinesStartWithThePresetThatTheyCanAfford) {
    struct Machine {
        const char* gpuName;
        int32_t processorCount, memoryMegabytes;
        const char* preset;
    };
    const Machine machines[] = {
        {"", 8, 15900, "Low"},
        {"llvmpipe (LLVM 15.0.6, 256 bits)", 16, 31900, "Low"},
        {"virgl (LLVMPIPE (LLVM 15.0.6, 256 bits))", 8, 15900, "Low"},
        {"Mesa Intel(R) UHD Graphics 600 (GLK 2)", 2, 3700, "Low"},
        {"Mesa Intel(R) HD Graphics 500 (APL 2)", 2, 3700, "Low"},
        {"AMD CEDAR (DRM 2.50.0 / 6.1.0-13-amd64, LLVM 15.0.6)", 4, 7900, "Low"},
        {"Mesa Intel(R) HD Graphics 3000 (SNB GT2)", 4, 7900, "Low"},
        {"Mesa Intel(R) HD Graphics (BYT)", 4, 3800, "Low"},
        {"AMD RS880 (DRM 2.50.0 / 6.1.0-13-amd64, LLVM 15.0.6)", 4, 7900, "Low"},
        {"NVA8", 4, 7900, "Low"},
        {"Mesa Intel(R) HD Graphics 4000 (IVB GT2)", 4, 7900, "Medium"},
        {"Mesa Intel(R) HD Graphics 4400 (HSW GT2)", 4, 3800, "Medium"},
        {"Mesa Intel(R) HD Graphics 520 (SKL GT2)", 4, 7800, "Medium"},
        {"Mesa Intel(R) UHD Graphics 620 (KBL GT2)", 8, 15900, "Medium"},
        {"Mesa Intel(R) Iris(R) Graphics 6100 (BDW GT3)", 4, 7900, "Medium"},
        {"AMD Radeon Vega 3 Graphics (raven2, LLVM 15.0.6, DRM 3.49, 6.1.0-13-amd64)", 4, 5900, "Medium"},
        {"NVIDIA GeForce MX150/PCIe/SSE2", 8, 7900, "Medium"},
        {"GeForce 940MX/PCIe/SSE2", 4, 7900, "Medium"},
        {"Quadro P620/PCIe/SSE2", 12, 31900, "Medium"},
        {"NV137", 8, 15900, "Medium"},
        {"virgl (NVIDIA GeForce RTX 3070/PCIe/SSE2)", 8, 15900, "Medium"},
        {"SVGA3D; build: RELEASE;  LLVM;", 8, 15900, "Medium"},
        {"D3D12 (NVIDIA GeForce RTX 3070)", 8, 15900, "Medium"},
        {"Mesa Intel(R) Iris(R) Xe Graphics (TGL GT2)", 8, 15700, "High"},
        {"Mesa Intel(R) Iris(R) Xe Graphics (TGL GT2)", 8, 3700, "Medium"},
        {"Mesa Intel(R) Arc(tm) Graphics (MTL)", 18, 31700, "High"},
        {"AMD Radeon Graphics (renoir, LLVM 15.0.6, DRM 3.49, 6.1.0-13-amd64)", 12, 15400, "High"},
        {"AMD Radeon RX Vega 10 Graphics (raven, LLVM 15.0.6, DRM 3.49, 6.1.0-13-amd64)", 8, 6900, "High"},
        {"Apple M1 (G13G B1)", 8, 7600, "High"},
        {"NVIDIA GeForce GTX 770/PCIe/SSE2", 8, 15900, "High"},
        {"NVIDIA GeForce GTX 1060 6GB/PCIe/SSE2", 8, 15900, "Ultra"},
        {"NVIDIA GeForce GTX 1060 6GB/PCIe/SSE2", 4, 15900, "High"},
        {"NVIDIA GeForce RTX 4060 Laptop GPU/PCIe/SSE2", 16, 15700, "Ultra"},
        {"AMD Radeon RX 580 Series (polaris10, LLVM 15.0.6, DRM 3.49, 6.1.0-13-amd64)", 8, 15900, "Ultra"},
        {"AMD Radeon RX 6700 XT (radeonsi, navi22, LLVM 17.0.6, DRM 3.57, 6.9.7-amd64)", 12, 31900, "Ultra"},
        {"Mesa Intel(R) Arc(tm) A770 Graphics (DG2)", 12, 31900, "Ultra"},
    };
    for (const auto& [gpuName, processorCount, memoryMegabytes, preset] : machines) {
        SystemInfo::Current().processorCount = processorCount;
        SystemInfo::Current().memoryMegabytes = memoryMegabytes;
        EXPECT_EQ(StartOn(gpuName)->currentPreset()->_presetName, preset) << gpuName << ", " << memoryMegabytes;
    }
}

TEST_F(QualitySettingsTest, OnlyGraphicsCardsAreOfferedUltraButAnyCanTryIt) {
    EXPECT_EQ(StartOn("Some graphics card")->GetPresetIndexById("Ultra"), 3);
    const auto quality = StartOn("llvmpipe");
    EXPECT_EQ(quality->GetPresetIndexById("Ultra"), -1);
    const RenderPipeline& stock = RenderPipeline::Active();
    quality->TryOut("Ultra");
    EXPECT_NE(&RenderPipeline::Active(), &stock);
    quality->SetPreset("High");
    EXPECT_EQ(&RenderPipeline::Active(), &stock);
    quality->TryOut("Ultra");
    quality->SetPreset("High"); // the choice that is stored already
    EXPECT_EQ(&RenderPipeline::Active(), &stock);
    EXPECT_THROW(quality->TryOut("Utter"), FormatException);
}

TEST_F(QualitySettingsTest, DownloadedConfigurationReplacesTheOldOneUnlessItIsFaulty) {
    const auto quality = StartOn("llvmpipe");
    SystemInfo::Current().deviceModel = "Grand Box";
    const auto withDefault = [](const std::string& position) {
        return QelQualityConfiguration::Deserialize(R"({ "data": {
            "presets": [{ "_presetName": "A" }, { "_presetName": "B" }, { "_presetName": "C", "effectsQuality": 1 }],
            "supersets": [{ "presetIds": [2, 0] }],
            "uniqueDevicesQualities": [{ "deviceModel": "grand box", "quality": { "defaultPresetId": )" +
                                                    position + "}}]}}");
    };
    EXPECT_ANY_THROW(quality->Init(withDefault("2")));
    EXPECT_EQ(quality->GetPreset(-1)->_presetName, "High");
    quality->Init(QelQualityConfiguration::Deserialize(withDefault("1")->Serialize()));
    EXPECT_EQ(quality->currentPreset()->_presetName, "A");
    EXPECT_EQ(quality->GetPreset(2)->effectsQuality, EffectsQualityType::Good);
}

TEST_F(QualitySettingsTest, FirstListWhoseOptionsAllHoldGivesTheTier) {
    using enum HardwareMap::OptionType;
    const SystemInfo machine{.deviceModel = "Box 3", .processorCount = 8, .gpuVendor = "ARM", .gpuName = "Mali-G78"};
    const std::pair<std::vector<HardwareMap::Option>, bool> cases[] = {{{}, true}, {{{NotAssigned}}, false},
        {{{NotAssigned}, {GpuVendorIs, "Mali"}}, true}, {{{GpuContains, "ARM"}}, false},
        {{{GpuRegexp, "G7[0-9]$"}}, true}, {{{GpuRegexp, "("}}, false},
        {{{DeviceModelIs, "Box"}, {CpuCountGreaterThan, "", 8}}, false}};
    for (const auto& [options, holds] : cases) {
        HardwareMap map;
        map._optionLists.Add({._resultingTier = 4})._options.AddRange(options);
        EXPECT_EQ(map.Evaluate(machine), holds ? 4 : -1);
    }
    EXPECT_TRUE(DeviceInfo::AnalyticDeviceId(machine).StartsWith("Box 3#A#M-G78#8#"));
    EXPECT_EQ(DeviceInfo::FindHardwareEntry("cores: 8\nHardware\t: Chip 9\nRevision: 1"), "Chip 9");
}

TEST_F(QualitySettingsTest, ObjectsAndLightsFollowThePreset) {
    const auto quality = StartOn("llvmpipe"); // with the scene level 100 and two lights
    SceneObject& root = application.ActiveScene().Add("Root");
    root.activeSelf(false);
    SceneObject extra("Extra");
    auto& kept = root.AddChild("Kept").AddComponent<QualityDependentObject>();
    kept.minimumSceneLOD = 100;
    kept._spawnObjects = {{100, &extra}, {101, &extra}};
    root.AddChild("Removed").AddComponent<ReverseQualityDependentObject>().maximumSceneLOD = 100;
    auto& lights = root.AddComponent<EnableLightsOnQualitySettings>();
    for (int32_t i = 0; i < 3; i++) lights._lights.Add(&root.AddComponent<Light>());
    root.activeSelf(true);
    application.RunFrame(0);

    ASSERT_EQ(root.Children().size(), 1);
    EXPECT_EQ(root.FindChild("Kept")->Children().size(), 1);
    EXPECT_EQ(Light::All().size(), 2);
    quality->SetPreset("Medium");
    EXPECT_EQ(Light::All().size(), 3);
}

TEST_F(QualitySettingsTest, EachWindowCountsItsOwnFramesOnceAlsoAtTheWrapOfTheRing) {
    using namespace PerformanceAnalytics;
    Init(4, 50, true);
    BeginFrametimeSampling("whole");
    for (const double seconds : {0.010, 0.020, 0.030}) application.RunFrame(seconds);
    BeginFrametimeSampling("late");
    application.RunFrame(0.1);
    const auto whole = EndFrametimeSampling("whole");
    EXPECT_NEAR(whole->averageFrametime, 40, 0.01f);
    EXPECT_NEAR(whole->medianFrametime, 25, 0.01f);
    EXPECT_EQ(whole->framesAboveThresholdRate, 0.25f);
    application.RunFrame(0.02);
    EXPECT_NEAR(EndFrametimeSampling("late")->averageFrametime, 60, 0.01f);
    EXPECT_FALSE(EndFrametimeSampling("late"));
}

} // namespace
} // namespace Common::QualitySettings
