#include "Helion/PostProcess/PostProcessConfiguration.h"

#include "Diagnostics/Log.h"
#include "Types/Describe.h"

namespace Kvd::Helion {

DESCRIBE(PostProcessConfiguration::Step::Type,
    VALUES(SSAO, Bloom, Sepia, GaussianBlur, RadialBlur, DepthOfField)
        VALUES(Vignette, ColorGrading, ColorCorrection, Dithering, EdgeDetection))
// clang-format off
DESCRIBE(PostProcessConfiguration::Step, FIELDS(type, isEnabled)
    FIELDS(ssaoSampleRadius, ssaoBrightness, ssaoContrast, ssaoGeometryBlurSize, ssaoGeometryBlurRounds)
    FIELDS(ssaoSphereSamplesCount, colorGradingPostExposure, colorGradingContrast, colorGradingSaturation)
    FIELDS(colorGradingHueShift, colorGradingColorFilter)
    FIELDS(colorCorrectionCurveR, colorCorrectionCurveG, colorCorrectionCurveB, colorCorrectionLUT)
    FIELDS(gaussianBlurRounds, gaussianBlurSize, radialBlurCenterX, radialBlurCenterY, radialBlurSpread)
    FIELDS(dofFocusDistance, dofFocusRange, dofBlurSize)
    FIELDS(edgeDetectionEdgeColor, edgeDetectionOutlineThickness, edgeDetectionNormalThreshold)
    FIELDS(edgeDetectionDepthThreshold, edgeDetectionDepthScale, edgeDetectionNormalDepthThreshold)
    FIELDS(edgeDetectionNormalDepthScale, edgeDetectionShowDebugNormalTest, edgeDetectionShowDebugDepthTest)
    FIELDS(bloomBlurRounds, bloomBlurSize, bloomBlackThreshold, bloomSaturationColor, bloomLensTexture)
    FIELDS(vignetteSharpness, vignetteEccentricity, vignetteBorder, vignetteColor)
    FIELDS(sepiaSaturationColor, sepiaModulationColor, ditheringColorDark, ditheringColorBright))
// clang-format on
DESCRIBE(PostProcessConfiguration, FIELDS(steps))

PostProcessConfiguration::StepsByType PostProcessConfiguration::EnabledSteps(const List<Step::Type>& types) {
    StepsByType enabled{};
    for (Step& step : steps) {
        if (!step.isEnabled || (types != nullptr && !types.Contains(step.type))) continue;
        if (uint32_t(step.type) < enabled.size())
            enabled[uint32_t(step.type)] = &step;
        else
            LOG(Error, "Unknown type of PostProcess step");
    }
    return enabled;
}

} // namespace Kvd::Helion
