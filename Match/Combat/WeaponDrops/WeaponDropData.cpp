#include "Combat/WeaponDrops/WeaponDropData.h"

#include "Records/Armory.h"
#include "Records/Damage.h"
#include "Records/GameConfig.h"
#include "Text/Parse.h"

namespace Gameplay {

Color ParseColorString(Ref<ColorRef> color) { return TryParse<Color>(color->codeHex).value_or(Color{0, 0, 0, 0}); }

Ref<VisualDamageTagRef> FindElementalVisual(const WeaponRef& weapon) {
    const Ref<ElementalDamageRef> damage = weapon.elementalDamageRef;
    return damage && !damage->tags.IsEmpty() ? damage->tags[0]->visualRef : nullptr;
}

} // namespace Gameplay

namespace Kvd::Features::Gameplay::Drop::Presentation {

IWeaponDropData::IWeaponDropData(
    std::shared_ptr<WeaponConfiguration> config, float powerMultiplier, const WeaponsConfigRef& weapons)
    : WeaponStatData(*config->weaponRef->rarityRef, config->weaponRef->baseStatsRef, powerMultiplier, weapons,
          WeaponStatRangeMode::Total),
      weaponConfig(std::move(config)), clipSize(static_cast<int32_t>(weaponConfig->GetValue(WeaponStats::clipSize))),
      ammoAmount(clipSize) {}

} // namespace Kvd::Features::Gameplay::Drop::Presentation
