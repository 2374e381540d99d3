#include "Armory/ArmoryModel.h"
#include "Features/PlayedGame.h"

namespace Kvd::Test {

using OwnedWeapons = PlayedGame;

TEST_F(OwnedWeapons, GoIntoARunOnceTheyAreUnlockedAndEquipped) {
    int32_t tried = 0;
    for (const Ref<WeaponSkinRef> skin : reference->GetAll<WeaponSkinRef>()) {
        const WeaponSkinId id = Get<ArmoryModel>().rules.GetSkinByRef(skin);
        if (Get<ArmoryModel>().rules.CanEquipResult(id) != CanEquipCheckResult::Locked) continue;
        EXPECT_ANY_THROW(Get<ArmoryModel>().Equip(id));
        Grant(skin->id.id.CString(), 1);
        auto& armory = Get<ArmoryModel>();
        if (!armory.rules.IsEquipped(id)) armory.Equip(id);
        EXPECT_TRUE(armory.rules.GetGameplayData(nullptr).Contains(skin)) << skin->id.id.CString();
        EXPECT_TRUE(IsInSync());
        if (++tried == 3) break;
    }
    EXPECT_GT(tried, 0);
}

TEST_F(OwnedWeapons, GetIntoTheHandUnlessOneOfTheirGroupIsThere) {
    Grant("skin_valets", 1);
    EXPECT_EQ(Get<ArmoryModel>().equippedSidearm(), Record<WeaponSkinRef>("skin_valets"));
}

} // namespace Kvd::Test
