#include "Helion/PostProcess/PostProcessPass.h"

namespace Kvd::Helion {

void PostProcessPass::Process(RenderContext& context, const PostProcessConfiguration::StepsByType& steps,
    const Camera& camera, Texture* depthTexture, Vector4 zBufferParams) {
    const Vector2Int size = _draw.BackBuffer()->Size();
    _halfSize = {size.x / 2, size.y / 2};
    _quarSize = {size.x / 4, size.y / 4};
    _context = &context;
    _camera = &camera;
    _zBufferParams = zBufferParams;
    Set<String>& keywords = _draw.composerMaterial().keywords;
    keywords.Clear();
    context.SetGlobal("_depthTexture", Handle(depthTexture));
    for (Step* step : steps)
        if (step) ProcessStep(*step);
    // The composer's target has depth, so it is never one of these.
    for (const int32_t id : std::exchange(_clearListRT, {})) _rtCache.Release(id);
    if (keywords.Count() > 0) _draw.RenderComposerPhase(context);
}

void PostProcessPass::ProcessStep(Step& step) {
    switch (step.type) {
    case Step::Type::SSAO: return ProcessSSAO(step);
    case Step::Type::Bloom: return RenderBloom(step);
    case Step::Type::GaussianBlur: return ProcessGaussianBlur(step);
    case Step::Type::DepthOfField: return RenderDepthOfField(step);
    case Step::Type::ColorGrading: return SetupColorGrading(step);
    case Step::Type::ColorCorrection: return SetupColorCorrection(step);
    case Step::Type::EdgeDetection: return SetupEdgeDetection(step);
    case Step::Type::RadialBlur:
        _context->SetGlobal(
            "_radialBlurParams", Vector4{step.radialBlurCenterX, step.radialBlurCenterY, step.radialBlurSpread});
        return _draw.RenderToNextBackBuffer(*_context, Pass::RadialBlur);
    case Step::Type::Sepia:
        _context->SetGlobalColor("_sepiaSaturationColor", step.sepiaSaturationColor);
        _context->SetGlobalColor("_sepiaModulationColor", step.sepiaModulationColor);
        return Compose("SEPIA");
    case Step::Type::Vignette:
        _context->SetGlobalColor("_vignetteColor", step.vignetteColor);
        _context->SetGlobal("_vignetteParams",
            Vector4{_camera->Aspect(), step.vignetteSharpness, step.vignetteEccentricity, step.vignetteBorder});
        return Compose("VIGNETTE");
    case Step::Type::Dithering:
        _context->SetGlobalColor("_ditheringColorDark", step.ditheringColorDark);
        _context->SetGlobalColor("_ditheringColorBright", step.ditheringColorBright);
        return Compose("DITHERING");
    }
}

void PostProcessPass::Compose(const String& keyword) {
    _draw.composerMaterial().keywords.Add("KVD_POSTPROCESS_" + keyword);
}

void PostProcessPass::SetBlurSize(float size) {
    _blurBrightParams.x = size;
    _context->SetGlobal("_blurBrightParams", _blurBrightParams);
}

int32_t PostProcessPass::Filter(int32_t source, Vector2Int size, Pass pass) {
    const int32_t target = _rtCache.Obtain(size, true, false);
    const bool hasSource = source != RTCache::INVALID_ID;
    _draw.RenderScreen(*_context, hasSource ? _rtCache.GetRTData(source).color.get() : nullptr,
        _rtCache.GetRTData(target).AsTarget(), pass);
    if (hasSource) _rtCache.Release(source);
    return target;
}

int32_t PostProcessPass::FilterBackBuffer(Vector2Int size, Pass pass) {
    const int32_t target = _rtCache.Obtain(size, true, false);
    _draw.RenderScreen(*_context, _draw.BackBuffer()->color.get(), _rtCache.GetRTData(target).AsTarget(), pass);
    return target;
}

void PostProcessPass::Publish(const String& name, int32_t id) {
    _context->SetGlobal(name, Handle(_rtCache.GetRTData(id).color.get()));
    _clearListRT.push_back(id);
}

void PostProcessPass::ProcessSSAO(const Step& step) {
    const float radius = step.ssaoSampleRadius;
    _context->SetGlobal("_ssaoSphereSamplesCount", step.ssaoSphereSamplesCount);
    _context->SetGlobal(
        "_ssaoParams0", Vector4{radius, _zBufferParams.w * radius, step.ssaoBrightness, 1 - step.ssaoBrightness});
    _context->SetGlobal("_ssaoParams1", Vector4{1 - step.ssaoContrast});
    SetBlurSize(step.ssaoGeometryBlurSize);
    _noise.SetupNoiseParams(*_context, {float(_halfSize.x), float(_halfSize.y)});
    int32_t occlusion = FilterBackBuffer(_halfSize, Pass::SSAOCalcCoef);
    for (int32_t round = 0; round < step.ssaoGeometryBlurRounds; round++)
        occlusion = Filter(Filter(occlusion, _halfSize, Pass::GeometryBlurX), _halfSize, Pass::GeometryBlurY);
    // At once, and not by the composer: what is drawn later, such as flames, must not be darkened by what is behind.
    Publish("_normalsAndSsaoTexture", occlusion);
    _draw.RenderToNextBackBuffer(*_context, Pass::ApplyOcclusion);
}

void PostProcessPass::RenderBloom(const Step& step) {
    _blurBrightParams.y = step.bloomBlackThreshold;
    SetBlurSize(step.bloomBlurSize);
    _context->SetGlobalColor("_brightnessFilterColor", step.bloomSaturationColor);
    if (step.bloomLensTexture) {
        _context->SetGlobal("_lensTexture", step.bloomLensTexture);
        Compose("USE_LENS_TEXTURE");
    }
    int32_t bloom = FilterBackBuffer(_halfSize, Pass::Brightness);
    for (int32_t round = 0; round < std::max(step.bloomBlurRounds, 1); round++)
        bloom = Filter(Filter(bloom, _quarSize, Pass::BlurColorX), _quarSize, Pass::BlurColorY);
    Publish("_bloomTexture", bloom);
    Compose("BLOOM");
}

void PostProcessPass::ProcessGaussianBlur(const Step& step) {
    SetBlurSize(step.gaussianBlurSize);
    for (int32_t round = 0; round < step.gaussianBlurRounds; round++) {
        _draw.RenderToNextBackBuffer(*_context, Pass::BlurColorX);
        _draw.RenderToNextBackBuffer(*_context, Pass::BlurColorY);
    }
}

void PostProcessPass::RenderDepthOfField(const Step& step) {
    const float focus = _camera->focusDistance > 0 ? _camera->focusDistance : step.dofFocusDistance;
    if (focus <= 0) return;
    _context->SetGlobal("_dofParams", Vector4{focus, step.dofFocusRange});
    SetBlurSize(step.dofBlurSize);
    const int32_t half = Filter(FilterBackBuffer(_halfSize, Pass::BlurColorX), _halfSize, Pass::BlurColorY);
    Publish("_blurTexture", Filter(Filter(half, _quarSize, Pass::BlurColorX), _quarSize, Pass::BlurColorY));
    Compose("DEPTH_OF_FIELD");
}

void PostProcessPass::SetupColorGrading(const Step& step) {
    _context->SetGlobalColor("_colorGradingColor", step.colorGradingColorFilter);
    _context->SetGlobal(
        "_colorGradingParams", Vector4{std::exp2(step.colorGradingPostExposure), 1 + step.colorGradingContrast * 0.01f,
                                   step.colorGradingHueShift / 360, 1 + step.colorGradingSaturation * 0.01f});
    Compose("COLOR_GRADING");
}

void PostProcessPass::SetupColorCorrection(Step& step) {
    constexpr int32_t width = 256, height = 64;
    if (!step.colorCorrectionLUT) {
        std::vector<Color32> row;
        for (int32_t i = 0; i < width; i++) {
            const float level = i / (width - 1.0f);
            row.push_back(Color{step.colorCorrectionCurveR.Evaluate(level), step.colorCorrectionCurveG.Evaluate(level),
                step.colorCorrectionCurveB.Evaluate(level)});
        }
        step.generatedLUT = std::make_unique<Texture>("ColorCorrection", width, height);
        for (int32_t y = 0; y < height; y++)
            step.generatedLUT->Write(0, y, width, 1, {&row[0].r, width * sizeof(Color32)});
        step.colorCorrectionLUT = step.generatedLUT.get();
    }
    _context->SetGlobal("_colorCorrectionLUT", step.colorCorrectionLUT);
    Compose("COLOR_CORRECTION");
}

void PostProcessPass::SetupEdgeDetection(const Step& step) {
    _context->SetGlobalColor("_edgeDetectionColor", step.edgeDetectionEdgeColor);
    _context->SetGlobal(
        "_edgeDetectionParams0", Vector4{step.edgeDetectionOutlineThickness, step.edgeDetectionNormalThreshold,
                                     step.edgeDetectionDepthThreshold, step.edgeDetectionDepthScale});
    _context->SetGlobal("_edgeDetectionParams1",
        Vector4{step.edgeDetectionNormalDepthThreshold, step.edgeDetectionNormalDepthScale,
            float(step.edgeDetectionShowDebugNormalTest), float(step.edgeDetectionShowDebugDepthTest)});
    Compose("EDGE_DETECTION");
}

} // namespace Kvd::Helion
