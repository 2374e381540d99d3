#pragma once
#include "Presentation/Hands/FirstPersonWeaponView2.h"
#include "Render/Renderer.h"
#include "Scene/Application.h"

namespace Gameplay {

// The base of scripts that bring a weapon's model to life. They stand beside its FirstPersonWeaponView2, run after the
// animations, and touch nothing but the model.
class WeaponScript : public Component, public ILateUpdate {
protected:
    virtual void Show(const WeaponIndicators& weapon) = 0;

    static float DeltaTime() { return Application::Get().GetTime().delta; }
    Animator& animator() const { return Object().RequireComponent<Animator>(); }
    // Throws when the animator has no such layer.
    int32_t FindLayer(const String& name) const;

    // Recolours a Figure, or sets "_Color" of any other renderer.
    static void SetColor(Renderer& renderer, Color color);
    // Activates the object of each digit of the value, and deactivates the others.
    static void ShowDigits(const List<Handle<SceneObject>>& tens, const List<Handle<SceneObject>>& ones, int32_t value);
    static void SetActive(const List<Handle<SceneObject>>& objects, bool isActive);

private:
    void LateUpdate() final;
};
DESCRIBED(WeaponScript)

// A weapon script with sounds, which it plays once the weapon's view has given it the context.
class SoundingWeaponScript : public WeaponScript, public IWeaponContextInitializer {
public:
    void Init(SfxContext& sfx) final { _sfx = &sfx; }

protected:
    using SfxEntityId = Kvd::Features::Gameplay::SFX::Context::SfxEntityId;

    // Starts a sound, which ends when the script is disabled at the latest. A slot holds one at a time.
    void Play(const String& soundId, size_t slot = 0);
    void Stop(size_t slot = 0);
    bool IsPlaying(size_t slot = 0) const;
    // Starts the sound of the first slot unless it has been started, and sets its volume and pitch.
    void Hum(const String& soundId, float volume, float pitch);

    void OnDisable() override;

private:
    SfxContext* _sfx = nullptr;
    std::array<SfxEntityId, 3> _sounds;
};

} // namespace Gameplay
