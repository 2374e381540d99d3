#pragma once
#include "Physics/CharacterController.h"
#include "Scene/Application.h"
#include "Utils/Scene/LayerConsts.h"

#include <map>
#include <vector>

// Every place of a level to which a hero can walk or fall, found by real moves of a body like his.
class WalkedLevel {
public:
    explicit WalkedLevel(Vector3 start) : _body(AddBody()) {
        Reach(start, -1);
        for (int32_t i = 0; i < static_cast<int32_t>(_places.size()); i++)
            for (const Vector3 direction : Directions) Reach(Walk(_places[i].position, direction), i);
    }
    ~WalkedLevel() { _body->Object().Destroy(); }

    // Returns the places from which he can't come back to the goal.
    std::vector<Vector3> FindTraps(Vector3 goal) const {
        std::vector<bool> leadsOn(_places.size());
        std::vector<int32_t> open;
        for (size_t i = 0; i < _places.size(); i++)
            if (Distance(_places[i].position, goal) < 1) open.push_back(static_cast<int32_t>(i));
        while (!open.empty()) {
            const int32_t place = open.back();
            open.pop_back();
            if (leadsOn[place]) continue;
            leadsOn[place] = true;
            open.insert(open.end(), _places[place].comesFrom.begin(), _places[place].comesFrom.end());
        }
        std::vector<Vector3> traps;
        for (size_t i = 0; i < _places.size(); i++)
            if (!leadsOn[i]) traps.push_back(_places[i].position);
        return traps;
    }

private:
    static constexpr float CellSize = 0.4f, FloorHeight = 0.6f;
    static constexpr Vector3 Directions[] = {
        {1, 0, 0}, {0, 0, 1}, {-1, 0, 0}, {0, 0, -1}, {1, 0, 1}, {-1, 0, 1}, {1, 0, -1}, {-1, 0, -1}};

    struct Place {
        Vector3 position;
        std::vector<int32_t> comesFrom;
    };

    static Handle<CharacterController> AddBody() {
        SceneObject& hero = Application::Get().LastingScene().Add("Walker");
        hero.layer(Common::LayerConsts::PlayerLayer);
        auto& body = hero.AddComponent<CharacterController>();
        body.radius(0.4f);
        body.height(1.8f);
        return &body;
    }

    Vector3 Walk(Vector3 from, Vector3 direction) {
        constexpr float step = 0.25f, deepestFall = 10;
        Transform& transform = _body->Object().transform;
        transform.position(from);
        for (int32_t i = 0; i < 2; i++) _body->Move(Normalize(direction) * step - Vector3{0, step, 0});
        for (float fall = 0; fall < deepestFall && !_body->isGrounded(); fall += step) _body->Move({0, -step, 0});
        return transform.position();
    }
    void Reach(Vector3 position, int32_t from) {
        const auto cell = [](float value, float size) { return static_cast<int32_t>(std::floor(value / size)); };
        const std::array key{
            cell(position.x, CellSize), cell(position.y + 0.1f, FloorHeight), cell(position.z, CellSize)};
        const auto [found, isNew] = _cells.try_emplace(key, static_cast<int32_t>(_places.size()));
        if (isNew) _places.push_back({position, {}});
        if (from >= 0) _places[found->second].comesFrom.push_back(from);
    }

    Handle<CharacterController> _body;
    std::map<std::array<int32_t, 3>, int32_t> _cells;
    std::vector<Place> _places;
};
