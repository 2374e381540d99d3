/*
 * Implements what weapon scripts share: the frame update that fetches the weapon's numbers and
 * passes them to Show, helpers for layers, colours and digits, and sounds kept in slots. Sounds
 * need the context that Init supplies, and until then the calls do nothing.
 */
#include "Presentation/WeaponModels/WeaponScript.h"

#include "Diagnostics/Log.h"
#include "Models/Figure.h"
#include "Types/Describe.h"

namespace Gameplay {

namespace SfxContextExtensions = Kvd::Features::Gameplay::SFX::Context;

DESCRIBE(WeaponScript, BASE(Component))

void WeaponScript::LateUpdate() {
    if (const auto* weapon = Object().GetComponent<IWeaponParameters>()) return Show(weapon->parameters());
    LOG(Error, "{0} has no IWeaponParameters", Object().name);
    // Stops further updates, so the error is not logged again in each frame.
    enabled(false);
}

int32_t WeaponScript::FindLayer(const String& name) const {
    const int32_t layer = animator().LayerIndex(name);
    if (layer < 0) throw InvalidOperationException("Cannot get index for layer with name \"" + name + "\"");
    return layer;
}

void WeaponScript::SetColor(Renderer& renderer, Color color) {
    static const String name = "_Color";
    if (auto* figure = renderer.As<Figure>())
        figure->tint = color;
    else
        renderer.values.Set(name, Vector4{color.r, color.g, color.b, color.a});
}

void WeaponScript::ShowDigits(
    const List<Handle<SceneObject>>& tens, const List<Handle<SceneObject>>& ones, int32_t value) {
    // A value of 47 activates tens[4] and ones[7]. With ten objects in each list, 123 would look
    // for tens[12], so no tens digit is lit, while ones[3] is.
    for (int32_t i = 0; i < tens.Count(); i++) tens[i]->activeSelf(i == value / 10);
    for (int32_t i = 0; i < ones.Count(); i++) ones[i]->activeSelf(i == value % 10);
}

void WeaponScript::SetActive(const List<Handle<SceneObject>>& objects, bool isActive) {
    for (const Handle<SceneObject>& object : objects) object->activeSelf(isActive);
}

void SoundingWeaponScript::Play(const String& soundId, size_t slot) {
    if (_sfx) _sounds[slot] = CreatePlaySfx(*_sfx, soundId, Handle<SceneObject>(&Object()));
}

void SoundingWeaponScript::Stop(size_t slot) {
    // The exchange empties the slot, which allows a later Hum to start its loop again.
    if (_sfx && _sounds[slot].id != EntityId()) SfxContextExtensions::Stop(*_sfx, std::exchange(_sounds[slot], {}));
}

bool SoundingWeaponScript::IsPlaying(size_t slot) const {
    return _sfx && SfxContextExtensions::IsPlaying(*_sfx, _sounds[slot]);
}

void SoundingWeaponScript::Hum(const String& soundId, float volume, float pitch) {
    if (!_sfx) return;
    if (_sounds[0].id == EntityId()) Play(soundId);
    // A paused game silences the loop but keeps it in its slot, so it need not be started again
    // afterwards.
    const bool isPaused = Application::Get().GetTime().scale == 0;
    SetVolume(*_sfx, _sounds[0], isPaused ? 0 : volume);
    SetPitch(*_sfx, _sounds[0], pitch);
}

void SoundingWeaponScript::OnDisable() {
    for (size_t slot = 0; slot < _sounds.size(); slot++) Stop(slot);
}

} // namespace Gameplay
