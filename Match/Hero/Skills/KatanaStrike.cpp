#include "Hero/Skills/KatanaStrike.h"

#include "Combat/Characters/CharacterBody.h"
#include "Combat/Characters/CharacterEntityController.h"
#include "Core/Characters.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/CharacterViews.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Components/Skills.h"
#include "Core/Events/DamageEvents.h"
#include "Physics/Casts.h"
#include "Physics/Rigidbody.h"
#include "Records/Damage.h"
#include "Records/Skills.h"
#include "Render/Camera.h"
#include "Render/Frustum.h"
#include "Scene/SceneObject.h"
#include "Utils/Scene/LayerConsts.h"

#include <numbers>

namespace Gameplay {

namespace {

class KatanaStrike {
public:
    KatanaStrike(Contexts& contexts, GameEntity character)
        : _contexts(contexts), _character(character), _katana(character.Get<KatanaSkillComponent>()),
          _record(*_katana.skillRef), _look(GetLookRay(character)) {
        if (!character.Has<CameraComponent>()) return;
        const Camera& camera = *character.Get<CameraComponent>().camera;
        _sight.emplace(camera.Projection() * camera.View());
    }

    void Perform() {
        for (Collider* part : Physics::OverlapSphere(_look.origin, _record.range, Common::LayerConsts::BodyPartsMask))
            Consider(*part);
        if (_record.damageRef)
            for (const auto& [target, aim] : _targets) Hurt(target, *aim.part);
        CreateEvent<KatanaSkillStrikeEventComponent>(_contexts.events, _character.Get<EntityIdComponent>().id);
    }

private:
    struct Aim {
        Collider* part = nullptr;
        float pitchAngle = std::numeric_limits<float>::max();
    };

    // In degrees; 0 when either has no direction.
    static float AngleBetween(Vector3 a, Vector3 b) {
        return std::atan2(Length(Cross(a, b)), Dot(a, b) + 0.f) * 180 / std::numbers::pi_v<float>;
    }
    static float PitchOf(Vector3 direction) { return std::atan2(direction.y, std::hypot(direction.x, direction.z)); }

    // Returns the character whose part it is, unless the blade passes through such parts.
    GameEntity OwnerOf(const Collider& part) const {
        if (_katana.ignoredBodyParts.Contains(GetCharacterBodyPartData(part.Object()).characterBodyPartType))
            return nullptr;
        return GetCharacterEntityFromRootGameObject(_contexts.game, part.Object());
    }

    bool IsInReach(GameEntity target) const {
        if (!target.Has<CharacterComponent>() || !target.Has<TransformComponent>() ||
            target.Has<ActiveCharacterComponent>() || target.Has<DeadComponent>())
            return false;
        constexpr Vector3 flat = {1, 0, 1};
        constexpr float aboveFloor = 0.01f;
        const Vector3 toTarget = GetPosition(target) - _look.origin;
        return Length(toTarget) <= _record.range &&
               AngleBetween(_look.direction * flat, toTarget * flat) <= _record.spread / 2 &&
               !Physics::Raycast(
                   {_look.origin, toTarget}, Length(toTarget) - aboveFloor, Common::LayerConsts::ShootMask)
                    .collider;
    }

    void Consider(Collider& part) {
        if (_sight && !_sight->Touches(part.Bounds())) return;
        const GameEntity target = OwnerOf(part);
        if (!target || (!_targets.Contains(target) && !IsInReach(target))) return;
        const float angle = std::abs(PitchOf(part.Shape().center - _look.origin) - PitchOf(_look.direction));
        if (Aim& aim = _targets.GetOrAdd(target); angle < aim.pitchAngle) aim = {&part, angle};
    }

    void Hurt(GameEntity target, Collider& part) {
        const Vector3 center = part.Shape().center;
        // Another part of the target, such as a shield, may be in the way.
        RaycastHit hit = Physics::Linecast(_look.origin, center, Common::LayerConsts::BodyPartsMask,
            [&](const Collider& other) { return OwnerOf(other) != target; });
        if (!hit.collider) hit = {&part, part.ClosestPoint(_look.origin), Normalize(_look.origin - center)};
        const CharacterBodyPartData data = GetCharacterBodyPartData(hit.collider->Object());
        const HitEffectType type = GetHitEffectType(data.characterBodyPartType);
        const EntityId id = _character.Get<EntityIdComponent>().id, targetId = target.Get<EntityIdComponent>().id;
        const EventsEntity damage =
            CreateDamageEventEntity(_contexts, id, targetId, _record.damageRef->tags, &_record, _record.damageRef,
                HitDescriptor{Normalize(hit.point - _look.origin) * _record.hitFactor, part.Body(), hit.point,
                    GetPosition(_character), type});
        damage.Add<KatanaDamageDataComponent>(
            KatanaDamageDataComponent{.skillSingleTargetDamageCoef = _katana.singleTargetDamageCoef,
                .skillDamageCoef = _katana.damageCoef,
                .isSingleTargetStrike = _targets.Count() == 1,
                .characterBodyPartData = data,
                .damageData = _katana.damageData});
        damage.Set<InvokePlayBodyHitAnimationEventComponent>(true);
        CreateEvent<HitPresentationEventComponent>(_contexts.events, HitPresentationEventComponent{.shooterId = id,
                                                                         .targetId = targetId,
                                                                         .type = type,
                                                                         .position = hit.point,
                                                                         .normal = hit.normal,
                                                                         .invokerPos = _look.origin});
    }

    Contexts& _contexts;
    const GameEntity _character;
    const KatanaSkillComponent& _katana;
    const KatanaSkillRef& _record;
    const Ray _look;
    std::optional<Frustum> _sight; // of the character's camera; the strike reaches nothing outside
    Map<GameEntity, Aim> _targets;
};

} // namespace

void PerformKatanaStrike(Contexts& contexts, GameEntity character) { KatanaStrike(contexts, character).Perform(); }

} // namespace Gameplay
