#include "App/Arsenal/ArsenalTest.h"
#include "MetaCheats/CheatsModel.h"
#include "Models/Figure.h"

struct ArmsTest : ArsenalTest {
    void BecomeHero(const char* id) {
        Get<Kvd::Features::Meta::Cheats::CheatsModel>()->Cheat_GiveItem(Record<InventoryRef>(id), 1);
        Play(1);
        ClosePopups();
    }
    // Weapons, skills and the fall have arms of their own.
    void ExpectArms(std::string_view looks) {
        int32_t count = 0;
        for (const Figure* figure : application.FindComponents<Figure>(true)) {
            if (figure->Object().name != "Model" || !figure->Object().Path().Contains("WeaponRoot")) continue;
            EXPECT_TRUE(figure->model->name.Contains(looks)) << figure->model->name.View();
            count++;
        }
        EXPECT_GE(count, 3);
    }
};

TEST_F(ArmsTest, AreThoseOfTheHeroWithWhatHeWearsAlsoInAResumedRun) {
    StartWith({{"id_equipmentInventory_item_signet_ring_rarity_common_0", 1}});
    BecomeHero("id_hero_cook");
    Open(MainPages::Equipment);
    Push("EquipmentListItem");
    Push("Equip");
    Open(MainPages::Home);
    ClosePopups();
    EnterRun();
    ExpectArms("+BrunoKettle+MensHands+SignetRing");
    EndRoom(RoomEndReasonTypes::Passed);
    Start();
    Choose("Go on");
    ASSERT_TRUE(Enters());
    ExpectArms("+BrunoKettle+MensHands+SignetRing");

    EndRoom(RoomEndReasonTypes::UserExit);
    ASSERT_TRUE(Shows("LandingScreen"));
    ClosePopups();
    BecomeHero("id_hero_secretary");
    EnterRun();
    ExpectArms("+IrisQuill+SignetRing");
}
