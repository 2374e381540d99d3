#include "Hero/Player.h"

#include "Combat/Buffs/Modifiers.h"
#include "Combat/Characters/CharacterBody.h"
#include "Combat/Characters/CharacterEntityController.h"
#include "Combat/Healing/HealChange.h"
#include "Combat/Movement/CharacterContacts.h"
#include "Combat/Movement/CharacterControllers.h"
#include "Combat/Skills/Skills.h"
#include "Combat/Weapons/Ammo.h"
#include "Combat/Weapons/CreateWeapon.h"
#include "Combat/Weapons/WeaponSlots.h"
#include "Core/Characters.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/CharacterViews.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Drops.h"
#include "Core/Components/Entities.h"
#include "Core/Components/HUD.h"
#include "Core/Components/Player.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/Room.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Components/Singleton.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/ProjectileConfiguration.h"
#include "Core/Events/SelectAbilityDialogParameters.h"
#include "Core/Lifetime/EntityObjects.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/ServiceLocator.h"
#include "Core/Views/IFirstPersonView.h"
#include "Records/Armory.h"
#include "Records/Challenges.h"
#include "Records/Drops.h"
#include "Records/Heroes.h"
#include "Records/Maps.h"
#include "Records/Weapons.h"
#include "Render/Camera.h"
#include "Scene/SceneObject.h"

namespace Gameplay {

namespace {

constexpr int32_t WeaponSlotsCount = static_cast<int32_t>(WeaponSlot::SlotsCount);

template<class T> T& RequireComponent(SceneObject& object, const String& path) {
    T* component = object.GetComponent<T>();
    if (!component) throw InvalidDataException("The template " + path + " has no " + String(ShortName(FullName<T>())));
    return *component;
}

void AddBody(Contexts& contexts, GameEntity player, Vector3 position, float yaw) {
    const String& path = contexts.singleton.services().gameplayCommonRef->characterPlayerEntityPath;
    SceneObject& body = InstantiatePrefab(player, path);
    const auto& anchors = RequireComponent<CharacterEntityController>(body, path);
    if (!anchors.cameraRoot) throw InvalidDataException("The template " + path + " has no cameraRoot");
    body.AddComponent<ViewCharacterId>().entityCharacterId = player.Get<EntityIdComponent>().id;
    AddCharacterController(player, body);
    const float skinWidth = player.Get<CharacterControllerComponent>().controller->skinWidth;
    body.transform.position(position + Vector3{0, skinWidth, 0});
    body.transform.localEulerAngles({0, yaw, 0});

    player.Add<CharacterMoveSpeedComponent>(contexts.singleton.options().equipmentData.outfitSummary.speedForwardTotal);
    player.Add<CharacterVelocityComponent>().prevRotation = body.transform.rotation();
    player.Add<CharacterSlideOffComponent>(&body.AddComponent<CharacterSlideOff>());
    player.Add<CommandInputComponent>().yRotation = yaw;
    player.Add<AnimationMoveCacheDataComponent>(body.transform.position());
    player.Add<GrenadeTargetComponent>(anchors.grenadeTarget);
}

// The rig is a root object of its own. An entity of its own deletes it with the room.
IFirstPersonView& AddFirstPersonView(Contexts& contexts, GameEntity player) {
    const String& path = contexts.singleton.services().gameplayCommonRef->characterFPViewPath;
    auto& view = RequireComponent<IFirstPersonView>(InstantiatePrefab(contexts.game.CreateEntity(), path), path);
    view.Init(contexts);
    const Transform& eyes = player.Get<CharacterControllerComponent>().entityController->cameraRoot->transform;
    view.viewPosition(eyes.position());
    view.viewRotation(eyes.rotation());
    const EnvironmentMode mode = contexts.singleton.uniqueEntity().Get<EnvironmentModeComponent>().mode;
    view.flashlight(mode == EnvironmentMode::Night && !contexts.singleton.runData().map()->flashlightDisabled);

    player.Add<FirstPersonViewComponent>(&view);
    player.Add<CameraComponent>(view.viewCamera());
    player.Add<AutoAimComponent>().autoAimMagnetCoef = {1, 1};
    player.Add<AimPointComponent>();
    player.Add<MaterialReplacementsComponent>();
    return view;
}

void RequireComplete(const WeaponRef& weapon) {
    if (!weapon.ammoRef || !weapon.damageRef || !weapon.rarityRef || !weapon.assetsRef)
        throw InvalidDataException("The weapon " + weapon.id.id + " needs ammunition, damage, a rarity and assets.");
}

void AddWeapons(Contexts& contexts, GameEntity player, IFirstPersonView& view) {
    const RunDataManager& run = contexts.singleton.runData();
    player.Add<AmmoStatesComponent>(run.ammoStates.Clone());
    player.Add<WeaponRecoilComponent>().state = RecoilState::NONE;
    if (run.equippedGrenadeRef)
        player.Add<ProjectileConfigComponent>(std::make_shared<ProjectileConfiguration>(run.equippedGrenadeRef));

    // Any of these may drop in the fight.
    for (const auto& [skin, data] : run.weaponGameplayDataSet())
        for (const Ref<WeaponRef> variant : skin->weaponVariants) RequireComplete(*variant);

    auto& [currentSlot, slots] = player.Add<WeaponSlotsComponent>();
    for (int32_t i = 0; i < std::min(run.weaponStates.Count(), WeaponSlotsCount); i++) {
        const auto& [record, ammo, clipSize] = run.weaponStates[i];
        if (!record) continue;
        RequireComplete(*record);
        const auto config = CreateWeaponConfiguration(contexts.singleton, record);
        const bool isJustReceived = ammo < 0;
        // Clip size buffs are applied anew in each room, so the clip starts at the size of the record.
        const GameEntity weapon = CreateWeaponEntity(contexts, config, player, ammo, -1, isJustReceived);
        weapon.Replace<WeaponOwnerComponent>(player.Get<EntityIdComponent>().id);
        slots[i] = weapon.Get<EntityIdComponent>().id;
        view.CreateWeaponView(config);
        if (i == run.selectedWeapon) currentSlot = static_cast<WeaponSlot>(i);
    }
    const GameEntity weapon = GetCurrentWeapon(contexts.game, player);
    if (!weapon) throw InvalidDataException("The hero has no weapon.");
    AttachWeapon(contexts, weapon, player);
    view.SwitchToWeapon(weapon.Get<WeaponConfigComponent>().weaponConfig->weaponRef->id, false);
}

void AddModifiers(Contexts& contexts, GameEntity player) {
    const GameplayOptions& options = contexts.singleton.options();
    const auto add = [&](const List<Ref<ModifierRef>>& records) {
        for (const Ref<ModifierRef> record : records) CreateModifierEntity(contexts.modifiers, record, player);
    };
    add(options.equipmentData.perkModifiers);
    for (const Ref<MutatorRef> mutator : options.mutators)
        if (mutator) add(mutator->modifiers);
    add(options.heroInfo.heroRef->modifiers);
    ActivateModifiersForAbilitiesLevels(contexts, contexts.singleton.runData().ChosenAbilitiesLevels());
}

} // namespace

GameEntity SpawnPlayer(Contexts& contexts, Vector3 position, float yaw) {
    constexpr int32_t maxSkills = 2;
    const RunDataManager& run = contexts.singleton.runData();
    const GameEntity player = contexts.game.CreateEntity();
    const EntityId id = player.Add<EntityIdComponent>(contexts.game.entityIdFactory->Create()).id;
    player.Set<CharacterComponent>(true);
    player.Set<ActiveCharacterComponent>(true);
    player.Add<HealthComponent>(run.health, run.maxHealth, run.maxHealth);
    player.Add<EnergyComponent>();
    contexts.hUD.Replace<CurrentCharacterComponent>(id);

    AddBody(contexts, player, position, yaw);
    AddWeapons(contexts, player, AddFirstPersonView(contexts, player));
    AddModifiers(contexts, player);
    const List<Ref<SkillRef>>& skills = contexts.singleton.options().skills;
    for (int32_t i = 0; i < std::min(skills.Count(), maxSkills); i++) CreateSkillEntity(contexts.game, skills[i], id);
    return player;
}

// Returns what lies in the room or flies to the hero, and what a chest has still to throw.
static List<Ref<DropItemRef>> FindUntakenDrops(Contexts& contexts) {
    List<Ref<DropItemRef>> drops;
    for (const GameEntity drop : contexts.game.GetGroup<AllOf<DropItemViewComponent>>())
        if (!drop.Has<AmmoDropComponent>() || !drop.Get<AmmoDropComponent>().ignore)
            drops.Add(drop.Get<DropItemViewComponent>().dropItemRef);
    for (const GameEntity kit : contexts.game.GetGroup<AllOf<MedKitComponent>>())
        drops.Add(kit.Get<MedKitComponent>().itemRef);
    for (const EventsEntity request : contexts.events.GetGroup<AllOf<DropItemEventComponent>>())
        if (!request.Get<DropItemEventComponent>().ignore) drops.Add(request.Get<DropItemEventComponent>().dropItem);
    return drops;
}

// What was on its way to the hero when he left comes with him.
static void TakeMasteryAndAbilities(Contexts& contexts, RunDataManager& run, const List<Ref<DropItemRef>>& drops) {
    const int32_t level = run.currentMasteryLevel();
    for (const Ref<DropItemRef> drop : drops)
        if (const auto star = drop.As<MasteryDropItemRef>()) run.totalMastery += star->masteryAmount;
    for (const EventsEntity gift : contexts.events.GetGroup<AllOf<GiveMasterToPlayerEventComponent>>())
        run.totalMastery += gift.Get<GiveMasterToPlayerEventComponent>().masteryAmount;
    run.unchosenAbilities =
        run.currentMasteryLevel() - level + contexts.events.GetGroup<AllOf<LevelUpEventComponent>>().Count();
    run.unchosenAbilityTags.Clear();
    const auto add = [&run](Ref<AbilityTagRef> tag) {
        if (tag)
            run.unchosenAbilityTags.Add(tag);
        else
            run.unchosenAbilities++;
    };
    for (const Ref<DropItemRef> drop : drops)
        if (const auto book = drop.As<AbilitiesDropItemRef>()) add(book->abilityTagRef);
    for (const EventsEntity choice : contexts.events.GetGroup<AllOf<ShowSelectAbilityDialogEventComponent>>())
        add(choice.Get<ShowSelectAbilityDialogEventComponent>().parameters->abilityTagRef);
}

// The med kits and the ammunition in a won room fly to the hero a moment after its exit has opened. If he has left by
// then, they come with him, too.
static void TakeMedKitsAndAmmo(Contexts& contexts, GameEntity player, const List<Ref<DropItemRef>>& drops) {
    if (!contexts.game.Has<LevelCompletedComponent>()) return;
    auto& [health, maxHealth, baseMaxHealth] = player.Get<HealthComponent>();
    const HealChange change(contexts);
    for (const Ref<DropItemRef> drop : drops) {
        if (const auto kit = drop.As<MedKitItemRef>()) {
            const float heal = maxHealth * kit->medicineEffectStrength / 100.f;
            health = std::min(maxHealth, health + change.Apply(player, heal));
        } else if (const auto ammo = drop.As<AmmoDropItemRef>()) {
            TakeAmmo(player, *ammo);
        }
    }
}

float GetHealthWithoutBuffs(GameEntity player) {
    const auto& [health, maxHealth, baseMaxHealth] = player.Get<HealthComponent>();
    return health - (maxHealth - baseMaxHealth);
}

void StorePlayerInRunData(Contexts& contexts) {
    const GameEntity player = GetActiveCharacter(contexts.game);
    if (!player) return;
    RunDataManager& run = contexts.singleton.runData();
    const List<Ref<DropItemRef>> drops = FindUntakenDrops(contexts);
    TakeMedKitsAndAmmo(contexts, player, drops);
    run.health = GetHealthWithoutBuffs(player);
    TakeMasteryAndAbilities(contexts, run, drops);

    run.weaponStates.Clear();
    for (int32_t i = 0; i < WeaponSlotsCount; i++) {
        WeaponState& state = run.weaponStates.Add({});
        if (const GameEntity weapon = GetWeaponInSlot(contexts.game, player, static_cast<WeaponSlot>(i)))
            state = {weapon.Get<WeaponConfigComponent>().weaponConfig->weaponRef,
                weapon.Get<WeaponAmmoComponent>().ammo, weapon.Get<WeaponAmmoComponent>().clipSize};
    }
    run.selectedWeapon = static_cast<int32_t>(player.Get<WeaponSlotsComponent>().currentSlot);
    // The size of the stocks stays that of the records, since its buffs come anew in each room, too.
    const List<AmmoState>& stocks = player.Get<AmmoStatesComponent>().ammoStates;
    for (int32_t i = 0; i < run.ammoStates.Count(); i++)
        if (stocks[i].amount) run.ammoStates[i].amount = stocks[i].amount;
}

Map<Ref<AmmoRef>, int32_t> GetAmmoByType(const GameContext& game, GameEntity character) {
    Map<Ref<AmmoRef>, int32_t> held;
    for (const AmmoState& stock : character.Get<AmmoStatesComponent>().ammoStates)
        if (stock.ammoRef && stock.amount) held.Set(stock.ammoRef, *stock.amount);
    for (const EntityId id : character.Get<WeaponSlotsComponent>().weaponSlots)
        if (const GameEntity weapon = game.Find<EntityIdComponent>(id))
            if (int32_t* count = held.Find(weapon.Get<WeaponConfigComponent>().weaponConfig->weaponRef->ammoRef))
                *count += weapon.Get<WeaponAmmoComponent>().ammo;
    return held;
}

} // namespace Gameplay
