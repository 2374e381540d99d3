#pragma once
#include "Types/Handle.h"
#include "Types/List.h"
#include "UiExt/ScreenInfo.h"

namespace Kvd::Packages::CanvasTools {

// The side of the screen that sizes refer to.
enum class SizeReferences : int32_t { height, width, minSide, maxSide };
DESCRIBED(SizeReferences)

// How large the UI is on one kind of device.
struct Preset {
    String name, deviceModel;
    Vector2 screenResolution; // only its ratio counts
    Vector2 sizeInch;
    float sizeUnits = 1080; // canvas units along the reference side
    float pixelsPerUnit = 100;
    List<ScreenTools::ScreenOrientation> screenOrientations;
    Rect safeAreaRect; // relative to the screen; unless it is all zero, it replaces the device's
};
DESCRIBED(Preset)

class CanvasScalerAdvancedPresetsData final : public EngineObject {
public:
    // The fallback: one preset of 1080 units.
    CanvasScalerAdvancedPresetsData() { presets.Emplace(); }
    // Loads the presets from a JSON file of these members; the path starts at the content folder.
    explicit CanvasScalerAdvancedPresetsData(const String& path);

    SizeReferences sizeReference = SizeReferences::height;
    // An aspect ratio, such as 16, 9, whose canvas always has room when no preset matches: on a screen that is
    // narrower, all is drawn smaller. 0, 0 sets no limit.
    Vector2 aspectRatioLimitation;
    List<Preset> presets;
};
DESCRIBED(CanvasScalerAdvancedPresetsData)

// Decides how large the UI is drawn: by the preset of the device's model, or else by interpolating between the presets
// by the physical size of the screen. Each answer is for the screen as it is now.
class CanvasScalerAdvancedPresetsProvider final {
public:
    // Throws when the data has no presets.
    explicit CanvasScalerAdvancedPresetsProvider(const CanvasScalerAdvancedPresetsData& data);
    // Returns one for the game's own presets.
    static CanvasScalerAdvancedPresetsProvider Current();

    // Pixels of the screen in a canvas unit.
    float GetScaleFactor() const;
    float GetPixelsPerUnit() const { return _pixelsPerUnit; }
    // Relative to the screen, from 0 to 1.
    Rect GetSafeAreaRect() const;
    bool GetIsPresetFounded() const { return _preset; }
    // Returns a report of several lines, for diagnostics.
    String GetInfoString() const;

private:
    bool Matches(const Preset& preset) const;
    void Interpolate(const CanvasScalerAdvancedPresetsData& data);
    float Side(Vector2 size) const { return _isWidthReference ? size.x : size.y; }
    float CrossSide(Vector2 size) const { return _isWidthReference ? size.y : size.x; }

    const Vector2 _resolution = ScreenTools::ScreenInfo::resolution();
    bool _isWidthReference;
    const Preset* _preset = nullptr;
    float _sizeUnits = 0, _pixelsPerUnit = 0;
};

// Returns "(x, y, width, height)".
String FormatRect(const Rect& rect);

} // namespace Kvd::Packages::CanvasTools
