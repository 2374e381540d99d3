#include "Core/Characters.h"
#include "Core/Components/Bots.h"
#include "Core/Components/CharacterViews.h"
#include "Core/Components/Entities.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Components/Vfx.h"
#include "Core/Configurations/PveBotConfiguration.h"
#include "Core/MatchSystem.h"
#include "Core/Sfx/PlaySfx.h"
#include "Core/Vfx/VfxEntityFactory.h"
#include "Core/Views/IThirdPersonView.h"
#include "Records/Bots.h"
#include "Scene/SceneObject.h"

namespace Gameplay::ECS::Systems {

namespace {

// Lightning flashes from each character of a chain to the next.
class ChainLightningVFXSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const EventsEntity event : _hits) Show(event.Get<ChainLightingHitEventComponent>());
    }

private:
    struct Node {
        Vector3 position;
        Handle<SceneObject> transform;
    };

    void Show(const ChainLightingHitEventComponent& hit) {
        const VfxEntityFactory vfx(_contexts.vfx);
        const auto name = [&](int32_t index) { return index < hit.vfxNames.Count() ? hit.vfxNames[index] : String(); };
        std::optional<Node> start;
        for (const EntityId id : hit.characterIds) {
            const Node end = FindNode(_contexts.game.Find<EntityIdComponent>(id));
            if (start) {
                if (const VfxEntity lightning = vfx.Play(name(0), start->position, nullptr))
                    lightning.Add<Kvd::Features::Gameplay::Vfx::Components::LightningComponent>(
                        start->position, end.position, start->transform, end.transform);
                vfx.Play(name(1), {}, end.transform);
            } else {
                CreatePlaySfx(_contexts.sfx, hit.sfxName.id, end.position);
            }
            start = end;
        }
    }

    static Node FindNode(GameEntity character) {
        Node node{GetPosition(character)};
        if (character.Has<BotComponent>()) {
            node.position.y += 0.75f * character.Get<BotComponent>().config->botPrototypeRef->height;
            if (character.Has<ThirdPersonViewComponent>())
                node.transform = character.Get<ThirdPersonViewComponent>().view->ChainLightningNode();
        } else if (character.Has<TransformComponent>()) {
            node.transform = character.Get<TransformComponent>().transform;
        }
        return node;
    }

    const EventsGroup _hits = _contexts.events.GetGroup<AllOf<ChainLightingHitEventComponent>>();
};
const MatchSystem<ChainLightningVFXSystem> chainLightningVFXSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
