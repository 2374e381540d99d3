#include "Diagnostics/Log.h"
#include "Hud/HudSystem.h"
#include "Screens/HudCustomization/AdjustableHudViewElement.h"

namespace Gameplay::ECS::Systems {

namespace {

namespace Customization = Kvd::Features::Gameplay::HudCustomization;

// Applies the player's layout whenever it or the screen has changed. A run without the meta game keeps the template's.
struct UpdateHudLayoutSystem final : HudSystem {
    using HudSystem::HudSystem;

    void Update(HUDEntity hud, GameEntity) override {
        if (!_model) _model = _contexts.singleton.services().TryResolve<Customization::IHudCustomizationModel>();
        if (!_model) return;
        const auto& root = hud.Get<GameObjectComponent>().go;
        const RectTransform& screen = *root->GetComponent<RectTransform>();
        const std::pair current(_model->version(), screen.rect().Size());
        if (std::exchange(_applied, current) == current) return;
        for (const auto* element : root->GetComponent<Customization::AdjustableHudView>()->elements()) {
            const auto entry = _model->hudElementModels().find(element->elementName());
            if (entry != _model->hudElementModels().end())
                element->Apply(entry->second, screen);
            else
                LOG(Warn, "Hud customization model is missing an entry for '{0}'", element->elementName());
        }
    }

    std::shared_ptr<Customization::IHudCustomizationModel> _model;
    std::pair<int32_t, Vector2> _applied; // the version, on a screen of this size
};
const MatchSystem<UpdateHudLayoutSystem> updateHudLayoutSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
