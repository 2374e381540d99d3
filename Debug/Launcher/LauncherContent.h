#pragma once
#include "DI/Container.h"
#include "Environment/RuntimeGameProperties.h"
#include "Records/GameConfig.h"
#include "Screens/Dlc/DlcGateViewModel.h"

namespace Roomfall {

// The downloaded content of one launched run. Destroying it unloads all of it.
class LauncherContent {
public:
    LauncherContent(Jub::DI::IScope& root, Ref<GameConfigRef> config);
    LauncherContent(const LauncherContent&) = delete;
    ~LauncherContent();

    // Downloads and loads the first gate and then all others, unless the properties read the content folder directly.
    Async<> DownloadBundles(RuntimeGameProperties properties);
    // Makes the sounds that are kept in bundles playable. It is only a warning when there are none.
    void AddBundledSounds();
    // Returns the progress of the running download, from 0 to 1; none while nothing is downloaded.
    std::optional<float> GetDownloadProgress() const;

    TaskScope& GetTaskScope() const { return _tasks; }

private:
    const std::shared_ptr<Jub::DI::IConfigurableScope> _root;
    const Ref<GameConfigRef> _config;
    std::shared_ptr<Jub::DI::IConfigurableScope> _contentScope;
    std::shared_ptr<IDlcGateViewModel> _gate;
    Disposable _sounds;
    CancellationSource _ending;
    mutable TaskScope _tasks;
};

} // namespace Roomfall
