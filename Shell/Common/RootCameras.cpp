#include "Shell/Common/RootCameras.h"

#include "Scene/Application.h"

namespace Kvd::Ibo::UI::Root {

RootCamerasViewModel::RootCamerasViewModel(std::shared_ptr<RootViewModel> root) {
    _watching = root->changed().Subscribe([this, &shown = *root] {
        const bool isNeeded = !_isGameplayMode || shown.cheats().value() || shown.debug().value() ||
                              shown.exceptions().value() || !shown.dialogs().empty();
        if (isNeeded != _isUICamerasEnabled) Set(_isUICamerasEnabled, isNeeded);
    });
}

void RootCamerasViewModel::Set(bool& flag, bool value) {
    flag = value;
    _version++;
}

void RootCamerasViewModel::SetModes(bool isGameplayMode) {
    Set(_isGameplayMode, isGameplayMode);
    Reset3DBackgroundMetaMode();
}

RootCamerasView::RootCamerasView(std::shared_ptr<RootCamerasViewModel> viewModel) {
    auto listener = std::make_unique<SceneObject>("RootListener");
    listener->AddComponent<AudioListener>();
    _audioListener = &Application::Get().LastingScene().Add(std::move(listener));
    _updating = Application::Get().Frames().Subscribe([this, viewModel] {
        if (_audioListener)
            _audioListener->activeSelf(!viewModel->isGameplayMode() && !viewModel->is3DBackgroundMode());
    });
}

RootCamerasView::~RootCamerasView() {
    if (_audioListener) _audioListener->Destroy();
}

} // namespace Kvd::Ibo::UI::Root
