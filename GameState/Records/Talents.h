#pragma once
#include "Records/Forward/Combat.h"
#include "Records/Forward/Conditions.h"
#include "Records/Forward/Game.h"
#include "Records/InventoryRewards.h"

namespace Kvd::Features::TalentsCommon::Reference {

// Something that the player buys once and has for good.
struct TalentBaseRef : EntityRef {
    LocalizedStringId lidDescription;
    LocalizedStringId lidName;
    List<Ref<ModifierRef>> modifiers;
    InventoryItemsPrice purchaseCost;
    int32_t sortingOrder = 0;
    String sprite;

protected:
    TalentBaseRef() = default;
};

} // namespace Kvd::Features::TalentsCommon::Reference

namespace Kvd::Features::HeroTalents::Reference {

// Can be bought after its parent.
struct HeroTalentRef : TalentBaseRef {
    Ref<HeroTalentRef> childTalentRef;
    Ref<HeroRef> heroRef;
    Ref<HeroTalentRef> parentTalentRef;
};

} // namespace Kvd::Features::HeroTalents::Reference

namespace Kvd::Features::PlayerTalents::Reference {

// Can be bought after its parent.
struct PlayerTalentRef : TalentBaseRef {
    Ref<PlayerTalentRef> childTalentRef;
    Ref<PlayerTalentRef> parentTalentRef;
    int32_t requiredLevelIndex = 0; // level that the player must have, from 0
};

} // namespace Kvd::Features::PlayerTalents::Reference

namespace Portable::Reference {

// Reminds the player of talents before a run.
struct CheckTalentsRef : EntityRef {
    Ref<ConditionRef> activityCondition;
    Ref<GenericWindowResultRef> fight;   // the answer that starts the run
    int32_t maxCheckCount = 0;           // how often at most
    Ref<GenericWindowResultRef> talents; // the answer that leads to the talents
    Ref<GenericWindowRef> window;
};

} // namespace Portable::Reference
