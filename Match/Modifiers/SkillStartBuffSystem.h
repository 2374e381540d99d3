#pragma once
#include "Core/Components/Characters.h"
#include "Core/Components/SkillBuffs.h"
#include "Core/Components/Skills.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

// Buffs of one kind change a skill in the pass in which it starts. Those of all characters count.
template<class Buff, class Skill> class SkillStartBuffSystem : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() final {
        if (_buffs.IsEmpty()) return;
        for (const GameEntity character : _characters)
            if (IsStarting(character)) Change(character, character.Get<Skill>());
    }

protected:
    virtual void Change(GameEntity character, Skill& skill) = 0;

    float Sum(float Buff::* value) const {
        float sum = 0;
        for (const ModifiersEntity buff : _buffs) sum += buff.Get<Buff>().*value;
        return sum;
    }
    const Buff& FirstBuff() const { return (*_buffs.begin()).template Get<Buff>(); }

    const ModifiersGroup _buffs = _contexts.modifiers.GetGroup<AllOf<Buff>>();

private:
    static bool IsStarting(GameEntity character) {
        if constexpr (std::is_same_v<Skill, FlamethrowerSkillComponent>)
            return character.Get<Skill>().state == FlamethrowerState::Init;
        else
            return character.Has<KatanaSkillStateComponent>() &&
                   character.Get<KatanaSkillStateComponent>().state == KatanaState::Init;
    }

    const GameGroup _characters = _contexts.game.GetGroup<AllOf<Skill, CharacterComponent>>();
};

template<class Buff> using KatanaStartBuffSystem = SkillStartBuffSystem<Buff, KatanaSkillComponent>;
template<class Buff> using FlamethrowerStartBuffSystem = SkillStartBuffSystem<Buff, FlamethrowerSkillComponent>;

} // namespace Gameplay::ECS::Systems
