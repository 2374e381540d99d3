#pragma once
#include "Records/Forward.h"
#include "Records/InventoryRewards.h"

namespace Kvd::Features::TalentsCommon::Reference {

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

struct HeroTalentRef : TalentBaseRef {
    Ref<HeroTalentRef> childTalentRef;
    Ref<HeroRef> heroRef;
    Ref<HeroTalentRef> parentTalentRef;
};

} // namespace Kvd::Features::HeroTalents::Reference

namespace Kvd::Features::PlayerTalents::Reference {

struct PlayerTalentRef : TalentBaseRef {
    Ref<PlayerTalentRef> childTalentRef;
    Ref<PlayerTalentRef> parentTalentRef;
    int32_t requiredLevelIndex = 0;
};

} // namespace Kvd::Features::PlayerTalents::Reference

namespace Portable::Reference {

struct CheckTalentsRef : EntityRef {
    Ref<ConditionRef> activityCondition;
    Ref<GenericWindowResultRef> fight;
    int32_t maxCheckCount = 0;
    Ref<GenericWindowResultRef> talents;
    Ref<GenericWindowRef> window;
};

} // namespace Portable::Reference
