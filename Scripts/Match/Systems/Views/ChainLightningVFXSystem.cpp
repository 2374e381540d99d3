/*
 * Draws a chain-lightning hit as bolts between neighbours in its list of characters. Execute
 * passes each hit event to Show, which takes the ids in order and has FindNode turn each into a
 * point and a transform. The node of one step is kept as the start of the next bolt.
 */
#include "Match/Bots/PveBotConfiguration.h"
#include "Match/Characters/Characters.h"
#include "Match/Components/Bots.h"
#include "Match/Components/CharacterViews.h"
#include "Match/Components/Entities.h"
#include "Match/Components/ShotEvents.h"
#include "Match/Components/Vfx.h"
#include "Match/MatchSystem.h"
#include "Match/Sfx/PlaySfx.h"
#include "Match/Vfx/VfxEntityFactory.h"
#include "Match/Views/IThirdPersonView.h"
#include "Records/Bots.h"
#include "Scene/SceneObject.h"

namespace Gameplay::ECS::Systems {

namespace {

// Lightning flashes from each character of a chain to the next.
class ChainLightningVFXSystem final : public System {
public:
    explicit ChainLightningVFXSystem(Contexts& contexts) : _contexts(contexts) {}

    void Execute() override {
        for (const EventsEntity event : _hits) Show(event.Get<ChainLightingHitEventComponent>());
    }

private:
    struct Node {
        Vector3 position;
        // Stays empty for a bot without a third-person view, even if it has a TransformComponent,
        // and for other characters without a TransformComponent.
        Handle<SceneObject> transform;
    };

    void Show(const ChainLightingHitEventComponent& hit) {
        const VfxEntityFactory vfx(_contexts.vfx);
        // Name 0 is the bolt, name 1 the effect on the character it reaches. A shorter list gives
        // an empty name instead of a read past its end.
        const auto name = [&](int32_t index) { return index < hit.vfxNames.Count() ? hit.vfxNames[index] : String(); };
        std::optional<Node> start;
        for (const EntityId id : hit.characterIds) {
            const Node end = FindNode(_contexts.game.Find<EntityIdComponent>(id));
            // The first character only sets the start and plays the sound. Ids A, B, C give the
            // sound at A, then bolts A to B and B to C.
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
            // Raises the point by three quarters of the bot's height: a height of 2 adds 1.5.
            node.position.y += 0.75f * character.Get<BotComponent>().config->botPrototypeRef->height;
            if (character.Has<ThirdPersonViewComponent>())
                node.transform = character.Get<ThirdPersonViewComponent>().view->ChainLightningNode();
        } else if (character.Has<TransformComponent>()) {
            node.transform = character.Get<TransformComponent>().transform;
        }
        return node;
    }

    Contexts& _contexts;
    const EventsGroup _hits = _contexts.events.GetGroup<AllOf<ChainLightingHitEventComponent>>();
};
const MatchSystem<ChainLightningVFXSystem> entry;

} // namespace

} // namespace Gameplay::ECS::Systems
