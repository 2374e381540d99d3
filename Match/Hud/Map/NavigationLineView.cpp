#include "Core/Components/Player.h"
#include "Core/Components/Room.h"
#include "Core/Components/Singleton.h"
#include "Core/Lifetime/EntityObjects.h"
#include "Core/MatchState.h"
#include "Core/NavMeshInfo.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/Views/DropHudViews.h"
#include "Hud/Elements/HUDMain.h"
#include "Hud/HudSystem.h"
#include "Navigation/Navigation.h"
#include "Particles/RibbonRenderer.h"
#include "Physics/Casts.h"
#include "Rooms/Level/LevelExit.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay {

// A line that follows the walkable ground from a source to a target. Lengths are in metres.
struct NavigationLineView final : Component, INavigationLineView, IUpdate {
    void Init(Handle<SceneObject> from, Handle<SceneObject> to) override {
        _source = std::move(from);
        _target = std::move(to);
    }
    void SetVisibility(bool isVisible) override { Object().activeSelf(isVisible); }
    Handle<SceneObject> GetTarget() const override { return _target; }
    // Returns the first place of the line that is so far from its source, or else its end.
    Vector3 PlaceAhead(float distance) const {
        const Vector3 from = _source->transform.position();
        const auto point =
            std::ranges::find_if(_points, [&](Vector3 each) { return Distance(each, from) >= distance; });
        return point != _points.end() ? *point : _target->transform.position();
    }

    void Update() override {
        if (!_source || !_target) return;
        const Vector3 from = _source->transform.position(), to = _target->transform.position();
        const float moved = std::max(Distance(from, _lastFrom), Distance(to, _lastTo));
        if (moved * moved < updateThreshold) return;
        _lastFrom = from;
        _lastTo = to;
        const NavPath path = Navigation::FindPath(from, to, Ground | Common::NavMeshInfo::JumpAreaNavMeshMask);
        if (path.corners.size() < 2) return;
        FollowGround(path.corners, to);
        List<Vector3>& line = Object().RequireComponent<LineRenderer>().positions;
        line.Clear();
        line.Add(_points.back());
        for (size_t i = _points.size() - 2; i > 0; i--)
            CutCorner(line, _points[i + 1], _points[i], _points[i - 1], deepOfIteration);
        line.Add(_points.front());
        AddEndCap(line, 0, 1);
        AddEndCap(line, line.Count() - 1, line.Count() - 2);
    }

    float upOffset = 0, raycastDist = 1;
    float updateThreshold = 0.1f; // squared distance that an end must move before the line is computed again
    float chamberAmount = 0.1f;   // how far a corner is cut towards its neighbours
    float lineSegmentSize = 0.3f; // a shorter piece is not lifted over slopes
    float endCapLength = 1;
    int32_t deepOfIteration = 2; // each corner becomes 2 to the power of this many points

private:
    static constexpr int32_t Ground = Common::NavMeshInfo::AreaMasks[0];

    // Fills _points with the corners and with a point for every metre between them, each on the floor.
    void FollowGround(const std::vector<Vector3>& corners, Vector3 end) {
        _points.clear();
        for (size_t i = 1; i < corners.size(); i++) {
            _points.push_back(corners[i - 1]);
            const Vector3 segment = corners[i] - corners[i - 1];
            for (int32_t step = 1; float(step) < Length(segment) - 1; step++)
                if (const auto point =
                        Navigation::Sample(corners[i - 1] + Normalize(segment) * float(step), 10, Ground))
                    _points.push_back(*point);
        }
        _points.push_back(end);
        LiftOverSlopes();
        const Vector3 up = {0, raycastDist, 0};
        for (Vector3& point : _points)
            if (const RaycastHit floor = Physics::Linecast(point + up, point - up * 2, Common::LayerConsts::MoveMask);
                floor.collider)
                point = floor.point + Vector3{0, upOffset, 0};
    }

    // Adds a point wherever a piece of the line runs into walkable ground.
    void LiftOverSlopes() {
        constexpr int32_t maxLifts = 10;
        constexpr float steepestNormal = 0.7071f; // 45 degrees
        for (size_t next = 1; next < _points.size(); next++)
            for (int32_t i = 0; i < maxLifts && Distance(_points[next - 1], _points[next]) > lineSegmentSize; i++) {
                const RaycastHit hit =
                    Physics::Linecast(_points[next - 1], _points[next], Common::LayerConsts::MoveMask);
                if (!hit.collider || hit.normal.y < steepestNormal) break;
                _points.insert(_points.begin() + next++, hit.point + Vector3{0, upOffset, 0});
            }
    }

    void AddEndCap(List<Vector3>& line, int32_t end, int32_t neighbour) const {
        const Vector3 toNeighbour = line[neighbour] - line[end];
        if (Length(toNeighbour) > endCapLength)
            line.Insert(std::max(end, neighbour), line[end] + Normalize(toNeighbour) * endCapLength);
    }

    void CutCorner(List<Vector3>& line, Vector3 previous, Vector3 corner, Vector3 next, int32_t depth) const {
        if (depth <= 0) {
            line.Add(corner);
            return;
        }
        const Vector3 first = corner + (previous - corner) * chamberAmount,
                      second = corner + (next - corner) * chamberAmount;
        CutCorner(line, previous, first, second, depth - 1);
        CutCorner(line, first, second, next, depth - 1);
    }

    Handle<SceneObject> _source, _target;
    Vector3 _lastFrom, _lastTo;
    std::vector<Vector3> _points;
};
DESCRIBED(NavigationLineView)
DESCRIBE(NavigationLineView, BASE(Component) FIELDS(upOffset, raycastDist, updateThreshold, chamberAmount,
                                 deepOfIteration, lineSegmentSize, endCapLength))

namespace {

// Creates the room's line, and after the fight points it at the chest that must be opened, or at the exit. A player who
// looks elsewhere sees an arrow to the line.
struct ShowExitNavigationLineSystem final : ECS::Systems::HudSystem {
    using HudSystem::HudSystem;

    void Update(HUDEntity hud, GameEntity player) override {
        if (!_line) {
            _line = InstantiatePrefab(Common().tutorialNavigationLinePath).GetComponent<NavigationLineView>();
            player.Add<NavigationLineViewComponent>(_line);
        }
        LeadOut(player);
        HUD::EdgeArrow& arrow = *hud.Get<HudRootsComponent>().hudRoots->wayArrow;
        constexpr float metresAhead = 4;
        if (_line->IsActive() && _line->GetTarget())
            arrow.PointAt(*player.Get<CameraComponent>().camera, _line->PlaceAhead(metresAhead));
        else
            HUD::SetActive(arrow, false);
    }

    void LeadOut(GameEntity player) {
        if (!_contexts.singleton.uniqueEntity().Has<ScenarioCompletedComponent>()) return;
        const Handle<SceneObject> target = FindTarget();
        if (!target) return;
        _line->Init(player.Get<TransformComponent>().transform, target);
        _line->SetVisibility(!AreHandsHidden(_contexts.game));
    }

    Handle<SceneObject> FindTarget() {
        if (Common().showNavLineToChest && !_chests.IsEmpty()) {
            for (const GameEntity chest : _chests)
                if (chest.Get<InteractiveObjectComponent>().state == InteractiveObjectState::Interactive)
                    return chest.Get<TransformComponent>().transform;
            return nullptr;
        }
        if (_contexts.singleton.options().gameplayType == GameplayType::HordeEvent &&
            _contexts.singleton.runData().roomIndex == 0)
            return nullptr;
        if (!_exit)
            for (const auto& exit : Application::Get().FindComponents<LevelExit>()) _exit = exit->exitPointTransform();
        return _exit;
    }

    const GameGroup _chests =
        _contexts.game
            .GetGroup<AllOf<InteractiveObjectComponent, MandatoryInteractiveObjectComponent, TransformComponent>>();
    Handle<NavigationLineView> _line;
    Handle<SceneObject> _exit;
};
const MatchSystem<ShowExitNavigationLineSystem> showExitNavigationLineSystem;

} // namespace

} // namespace Gameplay
