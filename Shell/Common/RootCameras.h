#pragma once
#include "Audio/AudioListener.h"
#include "Shell/Dialogs/RootViewModel.h"

namespace Kvd::Ibo::UI::Root {

// What is behind the root's screens: a run, the lobby, or nothing.
class RootCamerasViewModel final {
public:
    explicit RootCamerasViewModel(std::shared_ptr<RootViewModel> root);

    int32_t version() const { return _version; }
    bool isGameplayMode() const { return _isGameplayMode; }
    bool is3DBackgroundMode() const { return _is3DBackgroundMode; }
    // Do the cameras of the screens draw? Not during a run while none of them is shown over it.
    bool isUICamerasEnabled() const { return _isUICamerasEnabled; }
    bool isUIPostEffectEnabled() const { return _isUIPostEffectEnabled; }

    void SetGameplayMode() { SetModes(true); }
    void ResetGameplayMode() { SetModes(false); }
    void Set3DBackgroundMetaMode() { Set(_is3DBackgroundMode, true); }
    void Reset3DBackgroundMetaMode() { Set(_is3DBackgroundMode, false); }
    void EnableUIPostEffect() { Set(_isUIPostEffectEnabled, true); }
    void DisableUIPostEffect() { Set(_isUIPostEffectEnabled, false); }

private:
    void Set(bool& flag, bool value);
    void SetModes(bool isGameplayMode);

    int32_t _version = 0;
    bool _isGameplayMode = false, _is3DBackgroundMode = false, _isUICamerasEnabled = false;
    bool _isUIPostEffectEnabled = false;
    Disposable _watching;
};

// Has the audio listener while no scene has one. It has no cameras to switch, as a canvas is drawn without one.
class RootCamerasView final {
public:
    explicit RootCamerasView(std::shared_ptr<RootCamerasViewModel> viewModel);
    RootCamerasView(const RootCamerasView&) = delete;
    ~RootCamerasView();

private:
    Handle<SceneObject> _audioListener;
    Disposable _updating;
};

} // namespace Kvd::Ibo::UI::Root
