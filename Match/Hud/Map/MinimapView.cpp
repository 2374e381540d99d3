#include "Hud/Map/MinimapView.h"

#include "Core/Components/Player.h"
#include "Core/Components/Room.h"
#include "Hud/HudSystem.h"
#include "Render/Camera.h"
#include "Render/Sprite.h"

namespace Gameplay::HUD {

using MarkerKind = MinimapOutsideMarkerState;
constexpr float DegreesPerRadian = 57.29578f;

DESCRIBE(MinimapView, BASE(Component) FIELDS(marker, outsideMarker, fovImage, enemySprite, interactiveObjectSprite)
                          FIELDS(enemyColor, interactiveObjectColor, insideRadius, scale, outsideMarkersCount))

void MinimapView::Awake() { _sectors.resize(outsideMarkersCount); }

void MinimapView::Begin(Vector3 position, float heading, float fieldOfView) {
    while (_ring.size() < _sectors.size()) {
        const float angle = 360.f * float(_ring.size()) / float(_sectors.size());
        SetClockwiseAngle(*_ring.emplace_back(&CloneSample(*outsideMarker)), angle);
    }
    _center = position;
    _heading = heading;
    _usedMarkers = 0;
    std::ranges::fill(_sectors, MarkerKind::Inactive);
    fovImage->fillAmount(fieldOfView / 360);
    SetClockwiseAngle(*fovImage, -fieldOfView / 2);
}

void MinimapView::Mark(Vector3 position, float yaw, MarkerKind kind) {
    const Vector3 offset = Quaternion::Euler({0, -_heading, 0}) * (position - _center) * scale;
    const Vector2 onMap = {offset.x, offset.z};
    if (Length(onMap) > insideRadius) {
        const float turns = std::atan2(onMap.x, onMap.y) * DegreesPerRadian / 360 + 1;
        MarkerKind& sector = _sectors[std::lround(turns * float(_sectors.size())) % _sectors.size()];
        if (sector != MarkerKind::Enemy) sector = kind;
        return;
    }
    if (_usedMarkers == _markers.size()) _markers.emplace_back(&CloneSample(*marker));
    Image& image = *_markers[_usedMarkers++];
    image.sprite(kind == MarkerKind::Enemy ? enemySprite : interactiveObjectSprite);
    image.color(kind == MarkerKind::Enemy ? enemyColor : interactiveObjectColor);
    // Guests stand at the tips of their arrows, so those who attack the hero are seen around him.
    image.GetRect().pivot({0.5f, kind == MarkerKind::Enemy ? 0.9f : 0.5f});
    image.GetRect().anchoredPosition(onMap);
    SetClockwiseAngle(image, yaw - _heading);
}

void MinimapView::End() {
    for (size_t i = 0; i < _markers.size(); i++) SetActive(*_markers[i], i < _usedMarkers);
    for (size_t i = 0; i < _ring.size(); i++) {
        SetActive(*_ring[i], _sectors[i] != MarkerKind::Inactive);
        _ring[i]->color(_sectors[i] == MarkerKind::Enemy ? enemyColor : interactiveObjectColor);
    }
}

namespace {

struct UpdateMinimapSystem final : ECS::Systems::HudSystem {
    using HudSystem::HudSystem;

    void Update(HUDEntity hud, GameEntity player) override {
        MinimapView& map = *hud.Get<MinimapViewComponent>().view;
        const Camera& camera = *player.Get<CameraComponent>().camera;
        const float halfWidth = std::tan(camera.fieldOfView / 2 / DegreesPerRadian) * camera.Aspect();
        map.Begin(GetPosition(player), YawOf(player), 2 * std::atan(halfWidth) * DegreesPerRadian);
        for (const GameEntity enemy : _enemies) map.Mark(GetPosition(enemy), YawOf(enemy), MarkerKind::Enemy);
        for (const GameEntity object : _objects)
            if (object.Get<InteractiveObjectComponent>().state == InteractiveObjectState::Interactive)
                map.Mark(GetPosition(object), YawOf(object), MarkerKind::InteractiveObject);
        map.End();
    }

    static float YawOf(GameEntity entity) {
        return entity.Get<TransformComponent>().transform->transform.rotation().EulerAngles().y;
    }

    const GameGroup _enemies = _contexts.game.GetGroup<AllOf<CharacterComponent, TransformComponent>,
        NoneOf<ActiveCharacterComponent, DeadComponent, IgnoredByMinimapViewComponent>>();
    const GameGroup _objects =
        _contexts.game
            .GetGroup<AllOf<InteractiveObjectComponent, TransformComponent>, NoneOf<IgnoredByMinimapViewComponent>>();
};
const MatchSystem<UpdateMinimapSystem> updateMinimapSystem;

} // namespace

} // namespace Gameplay::HUD
