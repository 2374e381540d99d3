#include "UiExt/UIMaterialSaturation.h"

#include "Diagnostics/Log.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Kvd::UiExt {

DESCRIBE(UIMaterialSaturation, BASE(Component) FIELDS(_saturation))

std::unique_ptr<Material> MakeSaturationMaterial(const Graphic& graphic) {
    std::unique_ptr<Material> copy =
        graphic.material() ? graphic.material()->Clone()
                           : std::make_unique<Material>(Application::Get().GetAssets().Get<Shader>("Shaders/Ui"));
    if (!copy->shader->keywords.Contains("SATURATION")) return nullptr;
    copy->keywords.Add("SATURATION");
    if (!graphic.material()) copy->keywords.Add("GLYPHS");
    return copy;
}

void UIMaterialSaturation::Update() {
    if (!_mtr) {
        Graphic* const graphic = Object().GetComponent<Graphic>();
        if (!graphic) return Fail("Graphic");
        if (!(_mtr = MakeSaturationMaterial(*graphic))) return Fail("material shader property '_Saturation'");
        _sourceMtr = graphic->material();
        graphic->material(_mtr.get());
    }
    _mtr->values.Set(SaturationProperty, _saturation);
}

void UIMaterialSaturation::OnDisable() {
    if (auto* const graphic = Object().GetComponent<Graphic>(); graphic && _mtr) graphic->material(_sourceMtr);
    _mtr.reset();
}

void UIMaterialSaturation::Fail(const char* missing) {
    LOG(Error, "UIMaterialSaturation.Update() >> failed to find {0} on gameObject '{1}'", missing, Object().Path());
    enabled(false);
}

} // namespace Kvd::UiExt
