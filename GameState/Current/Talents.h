#pragma once
#include "Current/Forward.h"
#include "Records/Forward/Items.h"

namespace Kvd::Features::HeroTalents::Rules {

struct HeroTalentState {
    Ref<HeroTalentRef> talentRef;
    HeroId heroId;
    bool isPurchased = false;
};

struct HeroTalentsState {
    int32_t totalPurchaseCount = 0;
};

} // namespace Kvd::Features::HeroTalents::Rules

namespace Kvd::Features::PlayerTalents::State {

struct PlayerTalentState {
    Ref<PlayerTalentRef> talentRef;
    bool isPurchased = false;
};

} // namespace Kvd::Features::PlayerTalents::State

namespace Kvd::Features::PlayerTalents::Scripts::Rules {

struct PlayerTalentsState {
    int32_t totalPurchaseCount = 0;
};

} // namespace Kvd::Features::PlayerTalents::Scripts::Rules

namespace Kvd::Features::TalentsReminder::State {

struct TalentsReminderState {
    int32_t reminderCounter = 0;
};

} // namespace Kvd::Features::TalentsReminder::State
