#include "UiExt/CanvasScalerAdvancedPresetsProvider.h"

#include "Render/SystemInfo.h"
#include "Scene/Application.h"
#include "Scene/AssetReader.h"
#include "Text/Format.h"
#include "Types/Describe.h"

namespace Kvd::ScreenTools {

DESCRIBE(ScreenOrientation, VALUES(Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight, AutoRotation))

} // namespace Kvd::ScreenTools

namespace Kvd::Packages::CanvasTools {

namespace ScreenInfo = ScreenTools::ScreenInfo;
using Provider = CanvasScalerAdvancedPresetsProvider;

DESCRIBE(SizeReferences, VALUES(height, width, minSide, maxSide))
DESCRIBE(Preset,
    FIELDS(name, deviceModel, screenResolution, sizeInch, sizeUnits, pixelsPerUnit, screenOrientations, safeAreaRect))
DESCRIBE(CanvasScalerAdvancedPresetsData, FIELDS(sizeReference, aspectRatioLimitation, presets))
static const AssetKind canvasScalerPresetsKind{Tag<CanvasScalerAdvancedPresetsData>()};

CanvasScalerAdvancedPresetsData::CanvasScalerAdvancedPresetsData(const String& path) {
    const AuthoredFile file = ReadContent(path);
    AssetReader(file).ReadInto(file.Root(), TypeOf<CanvasScalerAdvancedPresetsData>(), this);
}

Provider Provider::Current() {
    return Provider(
        Application::Get().GetAssets().Get<CanvasScalerAdvancedPresetsData>("Theme/CanvasScalerAdvancedPresets"));
}

Provider::CanvasScalerAdvancedPresetsProvider(const CanvasScalerAdvancedPresetsData& data) {
    using enum SizeReferences;
    if (data.presets.IsEmpty()) throw ArgumentException("presetsData.presets cannot be null or empty", "data");
    _isWidthReference =
        data.sizeReference == width || data.sizeReference == (_resolution.x <= _resolution.y ? minSide : maxSide);
    const auto match = std::ranges::find_if(data.presets, [this](const Preset& preset) { return Matches(preset); });
    if (match == data.presets.end()) {
        Interpolate(data);
        return;
    }
    _preset = &*match;
    _sizeUnits = _preset->sizeUnits;
    _pixelsPerUnit = _preset->pixelsPerUnit;
}

bool Provider::Matches(const Preset& preset) const {
    constexpr float tolerance = 0.1f;
    const float ratio = preset.screenResolution.x / preset.screenResolution.y, own = _resolution.x / _resolution.y;
    return (std::abs(ratio - own) <= tolerance || std::abs(ratio - 1 / own) <= tolerance) &&
           preset.screenOrientations.Contains(ScreenInfo::orientation()) && !preset.deviceModel.IsNull() &&
           preset.deviceModel.ToLower() == SystemInfo::Current().deviceModel.ToLower();
}

void Provider::Interpolate(const CanvasScalerAdvancedPresetsData& data) {
    const float side = Side(ScreenInfo::physicalSize());
    const Preset *below = nullptr, *above = nullptr;
    for (const Preset& preset : data.presets) {
        const float own = Side(preset.sizeInch);
        if (own <= side && (!below || own >= Side(below->sizeInch))) below = &preset;
        if (own > side && (!above || own < Side(above->sizeInch))) above = &preset;
    }
    const Preset &from = below ? *below : *above, &to = above ? *above : *below;
    const float t = &from == &to ? 0 : (side - Side(from.sizeInch)) / (Side(to.sizeInch) - Side(from.sizeInch));
    _sizeUnits = std::lerp(from.sizeUnits, to.sizeUnits, t);
    _pixelsPerUnit = std::lerp(from.pixelsPerUnit, to.pixelsPerUnit, t);

    const Vector2 limit = data.aspectRatioLimitation;
    if (limit.x > 0 && limit.y > 0)
        _sizeUnits *= std::max(1.f, CrossSide(limit) * Side(_resolution) / (Side(limit) * CrossSide(_resolution)));
}

float Provider::GetScaleFactor() const { return Side(_resolution) / _sizeUnits; }

static Rect RelativeTo(const Rect& pixels, Vector2 size) {
    return {pixels.x / size.x, pixels.y / size.y, pixels.width / size.x, pixels.height / size.y};
}

Rect Provider::GetSafeAreaRect() const {
    if (_preset && _preset->safeAreaRect != Rect()) return _preset->safeAreaRect;
    return _resolution.x > 0 && _resolution.y > 0 ? RelativeTo(ScreenInfo::safeArea(), _resolution) : Rect{0, 0, 1, 1};
}

String FormatRect(const Rect& rect) {
    return Format("({0:0.######}, {1:0.######}, {2:0.######}, {3:0.######})", rect.x, rect.y, rect.width, rect.height);
}

String Provider::GetInfoString() const {
    const Vector2 inches = ScreenInfo::physicalSize();
    return String::Join("\n",
        List<String>{"Device model: " + SystemInfo::Current().deviceModel,
            Format("Native screen (resolution, size, orientation): {0} x {1}; {2:0.######} x {3:0.######}; {4}",
                _resolution.x, _resolution.y, inches.x, inches.y,
                TypeOf<ScreenTools::ScreenOrientation>().NameOf(int64_t(ScreenInfo::orientation()))),
            Format("Taken size inch: {0:0.######}", Side(inches)), Format("Used size units: {0:0.######}", _sizeUnits),
            "Device safe area abs: " + FormatRect(ScreenInfo::safeArea()),
            "Device safe area rel: " + FormatRect(RelativeTo(ScreenInfo::safeArea(), _resolution)),
            "Used safe area rel: " + FormatRect(GetSafeAreaRect()),
            "Is forced preset: " + (_preset ? "True (" + _preset->name + ")" : String("False")),
            Format("Used PPU: {0:0.######}", _pixelsPerUnit), Format("Used Scale: {0:0.######}", GetScaleFactor())});
}

} // namespace Kvd::Packages::CanvasTools
