#pragma once
#include "Rules/Command.h"

namespace Kvd::Features::Meta::Cheats {

// The cheats that change the player's state. They are commands, so client and server stay equal, and a server that
// allows no cheats refuses them.
class CheatsRules final {
public:
    explicit CheatsRules(PlayRules& rules) : _rules(rules) {}

    // Returns whether it is a currency, experience, equipment, a hero, his parts or a weapon.
    static bool CanGive(Ref<InventoryRef> item);
    void Cheat_GiveItem(Ref<InventoryRef> item, int64_t count);
    // Counts the current region of the campaign as won.
    void Cheat_CompleteRegion();
    // Opens the features that the configuration lists for this.
    void Cheat_UnlockFeatures();

private:
    PlayRules& _rules;
};

class CheatsModel final : public FeatureModel<CheatsRules, "cheats"> {
public:
    using FeatureModel::FeatureModel;

    COMMAND(Cheat_GiveItem, item, count);
    COMMAND(Cheat_CompleteRegion);
    COMMAND(Cheat_UnlockFeatures);
};

} // namespace Kvd::Features::Meta::Cheats
