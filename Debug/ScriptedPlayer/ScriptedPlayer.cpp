#include "ScriptedPlayer/ScriptedPlayer.h"

#include "Core/Characters.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Cutscenes.h"
#include "Core/Components/Drops.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Components/Room.h"
#include "Core/Components/Singleton.h"
#include "Core/Components/Skills.h"
#include "Core/GameplayGeometry.h"
#include "Core/NavMeshInfo.h"
#include "Core/Views/DropHudViews.h"
#include "Core/Views/IFirstPersonView.h"
#include "Hero/Controls/DeskControls.h"
#include "Hud/Elements/CanvasGroupSimpleAnimator.h"
#include "Hud/Tutorial/HUDTutorial.h"
#include "Navigation/Navigation.h"
#include "Physics/Casts.h"
#include "Physics/CharacterController.h"
#include "Records/Skills.h"
#include "Rooms/Level/LevelExit.h"
#include "Run/EcsGameplay.h"
#include "Scene/Application.h"
#include "Shell/DialogViews/RootDialogView.h"
#include "Types/Describe.h"
#include "Ui/Button.h"
#include "Ui/Label.h"
#include "Utils/Scene/LayerConsts.h"

namespace Roomfall {

DESCRIBE(ScriptedPlayer,
    BASE(Component) FIELDS(aimError, turnSpeed, keptDistance, standsStill, dashes, usesSkill, entersExit, answers))

namespace {

constexpr Vector3 Flat{1, 0, 1};
constexpr int32_t Ground = Common::NavMeshInfo::AreaMasks[0];

IFirstPersonView& GetView(GameEntity hero) { return *hero.Get<FirstPersonViewComponent>().firstPersonView; }

Vector3 GetChest(GameEntity enemy) {
    constexpr float partOfHeight = 0.6f;
    const auto body =
        enemy.Has<CharacterControllerComponent>() ? enemy.Get<CharacterControllerComponent>().controller : nullptr;
    return Gameplay::GetPosition(enemy) + Vector3{0, body ? body->height() * partOfHeight : 1, 0};
}

bool IsInSight(GameEntity hero, GameEntity enemy) {
    return !Physics::Linecast(GetView(hero).viewPosition(), GetChest(enemy), Common::LayerConsts::MoveMask).collider;
}

// Returns the nearest enemy in sight, or else the nearest of all, or none. It goes for a boss unless others are much
// nearer, because his staff keeps coming while he stands.
GameEntity ChooseEnemy(Contexts& contexts, GameEntity hero) {
    constexpr float bossScale = 0.1f;
    GameEntity best;
    std::pair<bool, float> bestRank;
    for (const GameEntity bot :
        contexts.game.GetGroup<AllOf<EnemyComponent, TransformComponent>, NoneOf<DeadComponent, ToDeleteComponent>>()) {
        const float distance =
            Gameplay::GetSqrDistance(hero, bot) * (bot.Has<BossCharacterComponent>() ? bossScale : 1);
        const std::pair rank{!IsInSight(hero, bot), distance};
        if (!best || rank < bestRank) std::tie(best, bestRank) = std::pair(bot, rank);
    }
    return best;
}

// Returns how far the hero can strike with a blade that is charged, or 0.
float GetReachOfBlade(Contexts& contexts) {
    float reach = 0;
    for (const GameEntity skill : contexts.game.GetGroup<AllOf<SkillComponent, ChargerComponent>>())
        if (const auto blade = skill.Get<SkillComponent>().skillRef.As<KatanaSkillRef>())
            if (skill.Get<ChargerComponent>().currentCharges > 0) reach = blade->range;
    return reach;
}

// Returns the nearest thing that is worth walking to, or none.
GameEntity ChooseLoot(Contexts& contexts, GameEntity hero) {
    GameEntity best;
    const auto consider = [&](GameEntity thing) {
        if (!best || Gameplay::GetSqrDistance(hero, thing) < Gameplay::GetSqrDistance(hero, best)) best = thing;
    };
    for (const GameEntity object : contexts.game.GetGroup<AllOf<InteractiveObjectComponent, TransformComponent>>()) {
        const auto& state = object.Get<InteractiveObjectComponent>();
        if (state.state == InteractiveObjectState::Interactive && !state.isVIP) consider(object);
    }
    if (best) return best;
    for (const GameEntity drop : contexts.game.GetGroup<AllOf<DropItemViewComponent, TransformComponent>>())
        if (!drop.Has<AmmoDropComponent>() || !drop.Get<AmmoDropComponent>().ignore) consider(drop);
    if (const auto& life = hero.Get<HealthComponent>(); life.health < life.maxHealth)
        for (const GameEntity kit : contexts.game.GetGroup<AllOf<MedKitComponent, TransformComponent>>()) consider(kit);
    return best;
}

const Button* ChooseButton(const SceneObject& dialog, const List<String>& answers) {
    std::vector<Button*> buttons = dialog.GetComponentsInChildren<Button>();
    std::erase_if(buttons, [](const Button* button) { return !button->IsInteractable(); });
    for (const String& answer : answers)
        for (const Button* button : buttons)
            for (const Label* caption : button->Object().GetComponentsInChildren<Label>())
                if (caption->text() == answer) return button;
    // Neither gives up, nor watches adverts, nor spends amber, unless told to or nothing else is left.
    const std::array avoided{"GiveUp", "BuyAll", "Reroll", "Advert", "OfferSubscription", "Super", "OtherWays"};
    // The extra reward stands beside a button that comes later, and the corners of the launcher are invisible.
    std::erase_if(buttons, [](const Button* button) {
        return button->Object().name == "ExtraReward" || button->Object().Parent()->name == "SecretPageLauncher";
    });
    const Button* best = buttons.empty() ? nullptr : buttons.front();
    for (const Button* button : buttons)
        if (!std::ranges::count(avoided, button->Object().name)) best = button;
    return best;
}

} // namespace

void ScriptedPlayer::LateUpdate() {
    Gameplay::EcsGameplay* match = Gameplay::EcsGameplay::Current();
    const GameEntity hero = match ? Gameplay::GetActiveCharacter(match->contexts.game) : GameEntity();
    if (!hero) {
        _time = _lootTime = _unseenTime = 0;
        _progress = {};
    }
    if (!hero || AnswerDialog() || hero.Has<DeadComponent>()) return Hold({});
    _time += Application::Get().GetTime().delta;
    Act(hero, Decide(match->contexts, hero));
}

bool ScriptedPlayer::AnswerDialog() {
    constexpr float readingTime = 0.7f;
    std::vector<Kvd::Ibo::UI::Root::RootDialogView*> dialogs;
    for (const auto& root : Application::Get().LastingScene().Roots()) root->FindComponents(dialogs);
    std::erase_if(dialogs, [](const Component* dialog) { return dialog->Object().name == "TopBar"; });
    const Button* button = dialogs.empty() ? nullptr : ChooseButton(dialogs.back()->Object(), answers);
    _dialogTime = button ? _dialogTime + Application::Get().GetTime().unscaledDelta : 0;
    if (_dialogTime < readingTime) return button != nullptr;
    _dialogTime = 0;
    const auto corners = button->Object().GetComponent<RectTransform>()->WorldCorners();
    Input::Get().TouchDown(Input::Mouse, {(corners[0].x + corners[2].x) / 2, (corners[0].y + corners[2].y) / 2});
    Input::Get().TouchUp(Input::Mouse);
    return true;
}

ScriptedPlayer::Intent ScriptedPlayer::Decide(Contexts& contexts, GameEntity hero) {
    if (contexts.game.Has<TutorialComponent>()) return FollowHint(contexts, hero);
    if (const GameEntity enemy = ChooseEnemy(contexts, hero)) return Fight(contexts, hero, enemy);
    if (const Intent intent = Loot(contexts, hero); intent.lookAt) return intent;
    const SingletonEntity match = contexts.singleton.uniqueEntity();
    if (!match.Has<LevelDataComponent>()) return {};
    const Gameplay::LevelExit& exit = *match.Get<LevelDataComponent>().levelExit;
    if (exit.isOpen() && !entersExit) return {};
    const Vector3 door = exit.Object().transform.position();
    if (exit.isOpen()) return WalkTo(hero, door + exit.Object().transform.rotation() * Vector3{0, 0, 0.5f});
    // Some waves wait for the hero to come nearer.
    constexpr float patience = 3;
    return _time > patience && Distance(Gameplay::GetPosition(hero), door) > keptDistance ? WalkTo(hero, door)
                                                                                          : Intent();
}

// It goes by what is on the screen, not by the step of the script.
ScriptedPlayer::Intent ScriptedPlayer::FollowHint(Contexts& contexts, GameEntity hero) {
    const auto views = Application::Get().FindComponents<Gameplay::Tmp::HUD::HUDTutorial>();
    if (views.empty()) return {};
    const auto isShown = [&](std::string_view hint) {
        const auto* fader =
            views[0]->Object().FindChild(hint)->GetComponent<Gameplay::HUD::CanvasGroupSimpleAnimator>();
        return fader->TryGetIsViewEnabled() == true;
    };
    const IFirstPersonView& view = GetView(hero);
    const GameEntity enemy = ChooseEnemy(contexts, hero);

    if (isShown("Look")) return {view.viewPosition() + view.viewRotation() * Vector3{0.1f, 0, 1}};
    if (isShown("Dash")) return {.walk = {0, 0, -1}, .pressed = Key::Space};
    if (isShown("Grenade") && enemy) return {.lookAt = GetChest(enemy), .pressed = Letter('Q')};
    if ((isShown("Fire") || isShown("Fight")) && enemy) return Fight(contexts, hero, enemy);
    if (isShown("Walk") || isShown("Onward") || isShown("Lift"))
        return WalkTo(
            hero, hero.Get<NavigationLineViewComponent>().navigationLineView->GetTarget()->transform.position());
    if (!isShown("Weapon")) return {};
    for (const GameEntity weapon : contexts.game.GetGroup<AllOf<WeaponDropComponent>>()) {
        Intent intent = WalkTo(hero, Gameplay::GetPosition(weapon));
        intent.pressed = Letter('E');
        return intent;
    }
    return {};
}

ScriptedPlayer::Intent ScriptedPlayer::Fight(Contexts& contexts, GameEntity hero, GameEntity enemy) {
    constexpr float dangerDistance = 2, lookAhead = 1.5f, slack = 3, roundTheCorner = 1, closer = 0.75f;
    _lootTime = 0;
    const Vector3 position = Gameplay::GetPosition(hero), toEnemy = (Gameplay::GetPosition(enemy) - position) * Flat;
    if (standsStill) return {GetChest(enemy)};
    if (!IsInSight(hero, enemy)) {
        _unseenTime = _time;
        return WalkTo(hero, Gameplay::GetPosition(enemy));
    }

    Intent intent{.lookAt = GetChest(enemy), .pressed = usesSkill ? Letter('Q') : Key::None};
    const float distance = Length(toEnemy);
    const float reach = usesSkill ? GetReachOfBlade(contexts) : 0;
    if (reach > 0 && distance > reach * closer) {
        intent.pressed = Key::None;
        intent.walk = WalkTo(hero, Gameplay::GetPosition(enemy)).walk;
        return intent;
    }
    const bool justSeen = _unseenTime > 0 && _time < _unseenTime + roundTheCorner;
    if (distance > keptDistance + slack || (justSeen && distance > keptDistance * closer)) {
        intent.walk = WalkTo(hero, Gameplay::GetPosition(enemy)).walk;
        return intent;
    }
    const Vector3 forward = Normalize(toEnemy), right{forward.z, 0, -forward.x};
    const auto isFree = [&](Vector3 direction) {
        return !Navigation::Raycast(position, position + Normalize(direction) * lookAhead, Ground);
    };
    if (!isFree(right * _side) && isFree(right * -_side)) _side = -_side;
    intent.walk = right * _side;
    if (distance < keptDistance && isFree(intent.walk - forward)) intent.walk -= forward;
    if (dashes && distance < dangerDistance) intent.pressed = Key::Space;
    return intent;
}

ScriptedPlayer::Intent ScriptedPlayer::Loot(Contexts& contexts, GameEntity hero) {
    constexpr float longestSearch = 20; // for what lies out of reach
    const GameEntity thing = ChooseLoot(contexts, hero);
    if (!thing || (_lootTime > longestSearch && !thing.Has<MandatoryInteractiveObjectComponent>())) return {};
    _lootTime += Application::Get().GetTime().delta;
    Intent intent = WalkTo(hero, Gameplay::GetPosition(thing));
    if (thing.Has<CurrentInteractiveObjectComponent>()) intent.pressed = Letter('E');
    return intent;
}

ScriptedPlayer::Intent ScriptedPlayer::WalkTo(GameEntity hero, Vector3 goal) const {
    constexpr float reach = 4, arrival = 0.3f;
    const Vector3 position = Gameplay::GetPosition(hero);
    const auto onGround = [](Vector3 point) { return Navigation::Sample(point, reach, Ground).value_or(point); };
    const std::vector<Vector3> corners = Navigation::FindPath(onGround(position), onGround(goal), Ground).corners;
    Vector3 next = goal;
    for (size_t i = 1; i + 1 < corners.size() && next == goal; i++)
        if (Length((corners[i] - position) * Flat) > arrival) next = corners[i];
    const Vector3 direction = Normalize((next - position) * Flat);
    return {GetView(hero).viewPosition() + direction, direction};
}

Vector3 ScriptedPlayer::LeaveDeadEnd(GameEntity hero, Vector3 walk) {
    constexpr float progress = 0.7f, patience = 1.5f, detour = 0.7f, turn = 100;
    const Vector3 position = Gameplay::GetPosition(hero);
    if (walk == Vector3() || Distance(position, _progress.place) > progress) {
        _progress.place = position;
        _progress.time = _time;
    } else if (_time > _progress.time + patience) {
        _progress.time = _progress.detourEnd = _time + detour;
        _progress.detourAngle += turn;
    }
    return _time < _progress.detourEnd ? Quaternion::Euler({0, _progress.detourAngle, 0}) * walk : walk;
}

void ScriptedPlayer::Turn(GameEntity hero, Vector3 lookAt) const {
    const Vector3 toPoint = lookAt - GetView(hero).viewPosition();
    const Vector3 angles = GetView(hero).viewRotation().EulerAngles();
    const Vector2 wanted = Vector2{std::atan2(toPoint.x, toPoint.z), std::atan2(toPoint.y, Length(toPoint * Flat))} /
                           Gameplay::RadiansPerDegree;
    const Vector2 error = Vector2{std::sin(_time * 2.3f), std::sin(_time * 1.7f)} * aimError;
    const Vector2 turn{
        std::remainder(wanted.x + error.x - angles.y, 360.f), std::remainder(wanted.y + error.y + angles.x, 360.f)};
    const float most = turnSpeed * Application::Get().GetTime().unscaledDelta;
    Input::Get().MouseMoveBy(
        Normalize(turn) * std::min(Length(turn), most) / Gameplay::DeskControls::DegreesPerMouseCount);
}

void ScriptedPlayer::Act(GameEntity hero, const Intent& intent) {
    constexpr float threshold = 0.38f; // the sine of half the angle between two of the eight directions
    if (intent.lookAt) Turn(hero, *intent.lookAt);
    const float yaw = GetView(hero).viewRotation().EulerAngles().y;
    const Vector3 walk = Quaternion::Euler({0, -yaw, 0}) * Normalize(LeaveDeadEnd(hero, intent.walk));
    std::vector<Key> keys;
    if (std::abs(walk.z) > threshold) keys.push_back(Letter(walk.z > 0 ? 'W' : 'S'));
    if (std::abs(walk.x) > threshold) keys.push_back(Letter(walk.x > 0 ? 'D' : 'A'));
    // A key has to come up before it can be pressed again.
    if (intent.pressed != Key::None && !std::ranges::count(_held, intent.pressed)) keys.push_back(intent.pressed);
    Hold(std::move(keys));
}

void ScriptedPlayer::Hold(std::vector<Key> keys) {
    for (const Key key : _held)
        if (!std::ranges::count(keys, key)) Input::Get().KeyUp(key);
    for (const Key key : keys)
        if (!std::ranges::count(_held, key)) Input::Get().KeyDown(key);
    _held = std::move(keys);
}

} // namespace Roomfall
