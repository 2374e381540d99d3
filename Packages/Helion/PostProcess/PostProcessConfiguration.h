#pragma once
#include "Render/Texture.h"
#include "Types/Color.h"
#include "Types/Curve.h"

namespace Kvd::Helion {

struct PostProcessConfiguration {
    // One effect. Only the members of its type count.
    struct Step {
        // Steps run in this order.
        enum class Type : int32_t {
            SSAO,
            Bloom,
            Sepia,
            GaussianBlur,
            RadialBlur,
            DepthOfField,
            Vignette,
            ColorGrading,
            ColorCorrection,
            Dithering,
            EdgeDetection
        };
        static constexpr int32_t TypeCount = 11;

        Type type = Type::SSAO;
        bool isEnabled = false;

        float ssaoSampleRadius = 0, ssaoBrightness = 0, ssaoContrast = 0, ssaoGeometryBlurSize = 0;
        int32_t ssaoGeometryBlurRounds = 0, ssaoSphereSamplesCount = 0;

        float colorGradingPostExposure = 0;                         // in stops
        float colorGradingContrast = 0, colorGradingSaturation = 0; // in percent
        float colorGradingHueShift = 0;                             // in degrees
        Color colorGradingColorFilter{0, 0, 0, 0};

        Curve colorCorrectionCurveR, colorCorrectionCurveG, colorCorrectionCurveB;
        Handle<Texture> colorCorrectionLUT; // without one, it is generated from the curves on first use
        std::unique_ptr<Texture> generatedLUT;

        int32_t gaussianBlurRounds = 1;
        float gaussianBlurSize = 1;
        float radialBlurCenterX = 0.5f, radialBlurCenterY = 0.5f, radialBlurSpread = 50;
        // Depth of field, in metres. A camera with a focus of its own replaces the distance; at 0 only such cameras
        // blur anything.
        float dofFocusDistance = 50, dofFocusRange = 1;
        float dofBlurSize = 1;

        Color edgeDetectionEdgeColor;
        float edgeDetectionOutlineThickness = 1, edgeDetectionNormalThreshold = 1, edgeDetectionDepthThreshold = 1;
        float edgeDetectionDepthScale = 100, edgeDetectionNormalDepthThreshold = 1, edgeDetectionNormalDepthScale = 100;
        bool edgeDetectionShowDebugNormalTest = false, edgeDetectionShowDebugDepthTest = false;

        int32_t bloomBlurRounds = 1;
        float bloomBlurSize = 1, bloomBlackThreshold = 0.9f;
        Color bloomSaturationColor{1, 1, 1, 1};
        Handle<Texture> bloomLensTexture;

        float vignetteSharpness = 0, vignetteEccentricity = 0, vignetteBorder = 1;
        Color vignetteColor;
        Color sepiaSaturationColor{0, 0, 0, 0}, sepiaModulationColor{0, 0, 0, 0};
        Color ditheringColorDark{0, 0, 0, 0}, ditheringColorBright{0, 0, 0, 0};
    };
    using StepsByType = std::array<Step*, Step::TypeCount>;

    List<Step> steps;

    // Returns those of the given types, or without a list all. Of two enabled steps of one type, the later one wins.
    StepsByType EnabledSteps(const List<Step::Type>& types = nullptr);
    // Frees the generated colour-correction textures.
    void Clear() {
        for (Step& step : steps) step.generatedLUT = nullptr;
    }
};
DESCRIBED(PostProcessConfiguration)
DESCRIBED(PostProcessConfiguration::Step)
DESCRIBED(PostProcessConfiguration::Step::Type)

} // namespace Kvd::Helion
