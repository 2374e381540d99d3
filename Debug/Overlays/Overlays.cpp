#include "Overlays/Overlays.h"

#include "Overlays/BuildTagView.h"
#include "Overlays/OnScreenLog.h"
#include "Scene/Instantiate.h"

namespace Roomfall {

void AddOverlays(std::shared_ptr<const Kvd::BuildTag::BuildTagModel> buildTags, bool withMonitors) {
    Application& application = Application::Get();
    std::unique_ptr<SceneObject> overlays = Copy(application.GetTemplates().Get("Debug/Overlays"));
    overlays->FindChild("BuildTags")->GetComponent<Kvd::BuildTag::BuildTagView>()->model = std::move(buildTags);
    SceneObject& monitors = *overlays->FindChild("Monitors");
    monitors.activeSelf(withMonitors);
    monitors.FindChild("Log")->GetComponent<Kvd::Diagnostics::OnScreenLog>()->Collect();
    application.LastingScene().Add(std::move(overlays));
}

void ShowMonitors(bool isShown) {
    for (const auto* tags : Application::Get().FindComponents<Kvd::BuildTag::BuildTagView>())
        tags->Object().Parent()->FindChild("Monitors")->activeSelf(isShown);
}

} // namespace Roomfall
