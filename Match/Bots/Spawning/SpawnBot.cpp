#include "Bots/Spawning/SpawnBot.h"

#include "BehaviourTree/BehaviourTreeOwner.h"
#include "Bots/Flying/FlyingBots.h"
#include "Bots/Mind/AIConsts.h"
#include "Bots/Mind/Mind.h"
#include "Bots/Movement/BoidsAgent.h"
#include "Bots/Movement/PveBotNavigation.h"
#include "Bots/Spawning/BotView.h"
#include "Combat/Buffs/Modifiers.h"
#include "Combat/Characters/CharacterEntityController.h"
#include "Combat/Movement/CharacterControllers.h"
#include "Core/Characters.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/Singleton.h"
#include "Core/Events/CreateEvent.h"
#include "Core/Lifetime/EntityObjects.h"
#include "Core/MatchState.h"
#include "Core/NavMeshInfo.h"
#include "Core/RunData/CheatConfig.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/ServiceLocator.h"
#include "Core/Vfx/VfxEntityFactory.h"
#include "Core/Views/ShieldAssetsProvider.h"
#include "Diagnostics/Log.h"
#include "Physics/Casts.h"
#include "Physics/CharacterController.h"
#include "RecordHelpers/RefUtils.h"
#include "Records/Bots.h"
#include "Records/Damage.h"
#include "Records/Maps.h"
#include "Scene/Application.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay {

namespace {

String ChooseSkin(SingletonContext& singleton, const BotAssemblyRef& assembly) {
    const List<String>& tags = GetCurrentMapRef(singleton)->botSkinTags;
    List<String> allowed;
    for (const Ref<BotSkinRef> skin : assembly.botSkinRefs)
        if (::Utils::RefUtils::IsSkinAvailableForMap(tags, skin->tag)) allowed.Add(skin->prefab);
    if (allowed.Count() == 0) throw InvalidDataException("It has no skin for this map.");
    return allowed[singleton.services().random->GetRange(0, allowed.Count())];
}

Quaternion FacePlayer(GameContext& game, Vector3 position) {
    const GameEntity player = GetActiveCharacter(game);
    const Vector3 toPlayer = player ? Flattened(GetPosition(player) - position) : Vector3();
    return toPlayer == Vector3() ? Quaternion() : Quaternion::LookRotation(toPlayer);
}

SceneObject& AddCharacterObject(GameEntity bot, const BotPrototypeRef& prototype) {
    if (prototype.pveBotType != BotType::Summoner) return InstantiatePrefab(bot, prototype.entityPath);
    SceneObject& object = Application::Get().ActiveScene().Add("SummonerCharacter");
    // On this layer its capsule stops nobody, but an intangible hero touches it as he runs through.
    object.layer(Common::LayerConsts::PlayerIntangibleLayer);
    object.AddComponent<CharacterController>();
    bot.Add<GameObjectComponent>(&object);
    bot.Add<TransformComponent>(&object);
    return object;
}

// Adds what moving and static bots have in common.
void AddBotBody(Contexts& contexts, GameEntity bot, const SpawnBotEventComponent& request) {
    const BotAssemblyRef& assembly = *request.botAssemblyRef;
    if (assembly.generic) throw InvalidDataException("It only stands for other bots.");
    const auto config =
        std::make_shared<AI::PveBotConfiguration>(request.botAssemblyRef, *contexts.singleton.services().random);
    const String skin =
        request.prefabName.IsNullOrEmpty() ? ChooseSkin(contexts.singleton, assembly) : request.prefabName;
    const Quaternion rotation =
        request.spawnRotation ? *request.spawnRotation : FacePlayer(contexts.game, request.spawnPosition);

    SceneObject& body = AddCharacterObject(bot, *assembly.prototype);
    body.transform.position(request.spawnPosition);
    body.transform.rotation(rotation);
    bot.Add<BotComponent>(config, skin);
    bot.Add<PveBotCharacterComponent>(assembly.prototype->pveBotType);
    bot.Add<CharacterVelocityComponent>().prevRotation = rotation;
    bot.Add<CommandInputComponent>().yRotation = body.transform.localEulerAngles().y;
    AddBotView(contexts, bot, request.spawnScale, request.skipEmergence);
}

void AddWalking(Contexts& contexts, GameEntity bot) {
    using Common::NavMeshInfo;
    const BotPrototypeRef& prototype = *bot.Get<BotComponent>().config->botPrototypeRef;
    SceneObject& body = *bot.Get<GameObjectComponent>().go;
    AddCharacterController(bot, body);
    const auto& parts = bot.Get<CharacterControllerComponent>();
    if (parts.entityController && parts.entityController->grenadeTarget)
        bot.Add<GrenadeTargetComponent>(parts.entityController->grenadeTarget);

    const BotNavMeshAreaProperties area = GetBotNavMeshAreaProperties(prototype);
    BoidsAgent* agent = body.GetComponent<BoidsAgent>();
    if (!agent) agent = &body.AddComponent<BoidsAgent>();
    agent->SetRadius(prototype.radiusOverride > 0 ? area.radius : std::max(area.radius, parts.controller->radius()));
    agent->agentTypeID = area.agentTypeID;
    agent->areaMask = area.areaMask | NavMeshInfo::JumpAreaNavMeshMask;

    const String& path = contexts.singleton.services().gameplayCommonRef->pveBotNavigationPrefab;
    auto* navigation = InstantiatePrefab(path, &body).GetComponent<PveBotNavigation>();
    if (!navigation) throw InvalidDataException("The template " + path + " has no PveBotNavigation.");
    navigation->ObstacleZoneActive(false);
    navigation->ObstacleZoneRadius(
        agent->radius() * navigation->DefaultObstacleRadius() / NavMeshInfo::DefaultAgentRadius);
    bot.Add<BoidsAgentComponent>(agent, navigation);
}

void AddMind(Contexts& contexts, GameEntity bot) {
    const auto mind = std::make_shared<AI::Mind>(bot, contexts);
    mind->Init();
    bot.Add<BotMindComponent>(mind);
    mind->StartNormal(mind->mc.isPreWanderingState());
}

void AddShield(Contexts& contexts, GameEntity bot, Ref<ElementalShieldRef> shield) {
    const Ref<ElementalDamageTagRef> tag = contexts.singleton.runData().elementalDamageTagRef;
    if (!shield || !tag) return;
    const auto visuals = contexts.singleton.services().Resolve<ShieldAssetsProvider>();
    bot.Add<ElementalShieldComponent>(ElementalShieldComponent{.hp = shield->hp,
        .maxHp = shield->hp,
        .shieldRef = shield,
        .damageTagRef = tag,
        .visualRef = visuals->GetVisualRef(bot.Get<PveBotCharacterComponent>().pveBotType, tag)});
}

void ShowArrival(Contexts& contexts, Vector3 position) {
    constexpr float deepestFloor = 20;
    const RaycastHit floor =
        Physics::Raycast({position + AI::AIConsts::OFFSET_UP, {0, -1, 0}}, deepestFloor, Common::LayerConsts::MoveMask);
    if (floor.collider) position.y = floor.point.y + AI::AIConsts::SPAWN_EFFECT_POSITION_OFFSET;
    VfxEntityFactory(contexts.vfx).Play(contexts.singleton.services().gameplayCommonRef->spawnFX, position, nullptr);
}

// The entity counts as a character and as an enemy only when nothing can fail any more.
GameEntity Spawn(
    Contexts& contexts, const SpawnBotEventComponent& request, const std::function<void(GameEntity)>& addBehaviour) {
    const GameEntity bot = contexts.game.CreateEntity();
    const EntityId id = bot.Add<EntityIdComponent>(contexts.game.entityIdFactory->Create()).id;
    try {
        bot.Add<BotSpawnDataComponent>(request.waveId, request.spawnId, request.shieldRef, request.repeatable);
        AddBotBody(contexts, bot, request);
        bot.Set<BossCharacterComponent>(request.botAssemblyRef->isBoss);
        AddShield(contexts, bot, request.shieldRef);
        addBehaviour(bot);
    } catch (const std::exception& error) {
        LOG_AS(SpawnBotEventComponent, Error, "The bot {0} cannot be spawned: {1}", request.botAssemblyRef->id,
            error.what());
        RemoveIfPresent<BotMindComponent>(bot);
        RemoveIfPresent<BotComponent>(bot);
        bot.Set<BossCharacterComponent>(false);
        bot.Set<ToDeleteComponent>(true);
        return nullptr;
    }
    bot.Set<CharacterComponent>(true);
    bot.Set<EnemyComponent>(true);
    CreateEvent<BotSpawnedEventComponent>(contexts.events, id);
    if (request.playFX) ShowArrival(contexts, request.spawnPosition);
    return bot;
}

void ProcessNumberOfAutoKilledBotForEach4(SingletonContext& singleton, GameEntity bot) {
    const int32_t killed = GetCheats(singleton).numberOfAutoKilledBotForEach4;
    if (killed <= 0) return;
    if (++singleton.uniqueEntity().Get<CheatsComponent>().spawnedBotsCount % 4 < killed) {
        bot.Set<ToDeleteComponent>(true);
        bot.Set<DeadComponent>(true);
    } else {
        const float health = bot.Get<HealthComponent>().maxHealth * (1 + 0.5f * killed);
        bot.Replace<HealthComponent>(health, health, health);
    }
}

} // namespace

GameEntity SpawnBot(Contexts& contexts, const SpawnBotEventComponent& request) {
    return Spawn(contexts, request, [&](GameEntity bot) {
        const AI::PveBotConfiguration& config = *bot.Get<BotComponent>().config;
        const float health = contexts.singleton.services().calculatedData->GetEnemyHpCoef(bot) * config.baseHp();
        bot.Add<HealthComponent>(health, health, health);
        bot.Add<CharacterMoveSpeedComponent>(config.moveSpeed);
        const BotType type = config.botPrototypeRef->pveBotType;
        if (AI::IsFlyingBotType(type))
            AI::AddFlying(contexts, bot);
        else if (type != BotType::Summoner)
            AddWalking(contexts, bot);
        AddMind(contexts, bot);
        for (const Ref<ModifierRef> modifier : config.botPrototypeRef->modifiers)
            CreateModifierEntity(contexts.modifiers, modifier, bot);
        ProcessNumberOfAutoKilledBotForEach4(contexts.singleton, bot);
    });
}

GameEntity SpawnStaticBot(Contexts& contexts, Ref<BotAssemblyRef> assembly, Vector3 position, Quaternion rotation,
    bool playFX, Ref<ElementalShieldRef> shield) {
    const SpawnBotEventComponent request{.botAssemblyRef = assembly,
        .spawnPosition = position,
        .spawnRotation = rotation,
        .spawnScale = 1,
        .playFX = playFX,
        .skipEmergence = true,
        .shieldRef = shield};
    return Spawn(contexts, request, [&](GameEntity bot) {
        const float health = assembly->prototype->baseHp;
        bot.Add<HealthComponent>(health, health, health);
        bot.Set<StaticBotComponent>(true);
        SceneObject& body = *bot.Get<GameObjectComponent>().go;
        // Without it a grenade's aim assistance would look at the bot's feet, and find the floor in the way.
        if (const auto* parts = body.GetComponent<CharacterEntityController>(); parts && parts->grenadeTarget)
            bot.Add<GrenadeTargetComponent>(parts->grenadeTarget);
        // Its tasks would need the mind that the bot doesn't have.
        if (auto* tree = body.GetComponent<BehaviourTreeOwner>()) tree->enabled(false);
    });
}

} // namespace Gameplay
