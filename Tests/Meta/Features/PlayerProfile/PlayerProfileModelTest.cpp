#include "PlayerProfile/PlayerProfileModel.h"

#include "Equipment/EquipmentModel.h"
#include "Features/PlayedGame.h"

namespace Kvd::Test {

using PlayerProfiles = PlayedGame;

TEST_F(PlayerProfiles, ShowWhatIsWornAndTheActiveSets) {
    const Ref<EquipmentSetRef> set = reference->GetAll<EquipmentSetRef>()[0];
    for (const Ref<EquipmentInventoryRef> item : reference->GetAll<EquipmentInventoryRef>())
        if (item->itemRef->equipmentSetRef == set) Grant(item->id.id.CString(), 1);
    PlayerProfileModel model(meta, game->transport, "me");
    EXPECT_TRUE(model.GetLocalPlayerProfileData().activeSets.IsEmpty());
    auto& equipment = Get<EquipmentModel>();
    for (const EquipmentId item : equipment.rules.GetAll())
        if (!equipment.rules.IsEquipped(item)) equipment.Equip(item);

    const auto answer = model.GetPlayerProfileData("me", {});
    const PlayerProfileData& profile = answer.Result();
    EXPECT_TRUE(profile.activeSets.Contains(set));
    EXPECT_TRUE(profile.activeSetBonuses.Contains(set->bonusRefs[0]));
    EXPECT_EQ(profile.outfitSummary.gearScore(), equipment.rules.GetOutfitSummary().gearScore());
    EXPECT_EQ(game->json->Encode(profile), game->json->Encode(model.GetLocalPlayerProfileData()));
    EXPECT_THROW(model.GetPlayerProfileData("me", CancellationToken::Cancelled()).Result(), OperationCanceledException);
}

} // namespace Kvd::Test
