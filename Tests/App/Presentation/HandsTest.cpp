#include "App/Bots/BotsTest.h"
#include "Combat/Weapons/CreateWeapon.h"
#include "Combat/Weapons/WeaponSlots.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/ServiceLocator.h"
#include "Models/Figure.h"
#include "Presentation/Hands/FirstPersonView2.h"
#include "Records/GameplayConfig.h"
#include "Records/Weapons.h"

struct HandsTest : BotsTest {
    // Where this part of the weapon that is shown is, in the space of the view.
    static std::optional<Vector3> Find(std::string_view part, const SceneObject& hands) {
        for (const Figure* figure : hands.GetComponentsInChildren<Figure>())
            if (const SceneObject* found = figure->enabled() ? figure->Find(part) : nullptr)
                return hands.transform.WorldToLocal().TransformPoint(found->transform.position());
        return {};
    }
};

TEST_F(HandsTest, AWeaponNeitherJumpsNorVanishesInSight) {
    frameTime = 1.0 / 60;
    auto& view =
        dynamic_cast<Gameplay::Views::FirstPersonView2&>(*Hero().Get<FirstPersonViewComponent>().firstPersonView);
    const auto create = [&](const char* id) {
        const EntityRefId weapon{String(id)};
        view.CreateWeaponView(Gameplay::CreateWeaponConfiguration(Room().singleton, reference->Get<WeaponRef>(weapon)));
        return weapon;
    };
    const EntityRefId first = create("wpn_m_mac10_default_none_v01_r01"), second = create("wpn_m_icebox_r01"),
                      third = create("wpn_m_chef_r01");
    std::map<std::string_view, std::optional<Vector3>> places{{"muzzle", {}}, {"free", {}}}; // that hand throws
    const auto follow = [&](const char* deed, double seconds) {
        constexpr float lowerEdge = -0.4f, longestStep = 0.2f; // metres
        for (int64_t remaining = std::llround(seconds / frameTime); remaining > 0; remaining--) {
            Step();
            for (auto& [part, last] : places) {
                const std::optional<Vector3> now = Find(part, *view.weaponRootTransform);
                if (last && std::max(last->y, now.value_or(*last).y) > lowerEdge)
                    EXPECT_LT(now ? Distance(*now, *last) : 1, longestStep) << part << ": " << deed;
                last = now;
            }
        }
    };
    view.SwitchToWeapon(first, true);
    follow("first draw", 0.6);
    view.SwitchToWeapon(second, false);
    follow("change during the first draw", 1);
    view.Reload(1, {});
    follow("reload", 0.4);
    view.SwitchToWeapon(first, false);
    follow("change during a reload", 0.05);
    view.SwitchToWeapon(third, false);
    follow("change to another one meanwhile", 0.04);
    view.SwitchToWeapon(second, false);
    follow("change back to the one that is seen", 1);
    view.StartThrowGrenade(0.7f);
    follow("throw", 0.2);
    view.SwitchToWeapon(first, false);
    follow("change during a throw", 1);

    const Ref<ActionHandsRef> skill = Room().singleton.services().gameplayCommonRef->deathHandsRef;
    view.Fire(0.2f);
    view.SwitchToActionHands(skill);
    follow("skill right after a shot", 0.5);
    view.SwitchToWeapon(second, false);
    view.Fire(0.2f);
    follow("shot right after a skill", 0.5);
    EXPECT_TRUE(places["muzzle"]);
}

TEST_F(HandsTest, AWeaponWhoseReloadEndsEarlyComesUpAtOnce) {
    const auto& view =
        dynamic_cast<Gameplay::Views::FirstPersonView2&>(*Hero().Get<FirstPersonViewComponent>().firstPersonView);
    const auto findMuzzle = [&] { return Find("muzzle", *view.weaponRootTransform).value(); };
    auto& clip = Gameplay::GetCurrentWeapon(Room().game, Hero()).Get<WeaponAmmoComponent>();
    Play(1);
    const Vector3 aimed = findMuzzle();
    const std::pair<const char*, std::function<void()>> ends[] = {
        {"loaded by a dash", [&] { clip.ammo = clip.clipSize; }},
        {"cancelled by a throw", [&] { Gameplay::TryCancelReload(Room().game, Hero()); }}};
    for (const auto& [name, end] : ends) {
        SCOPED_TRACE(name);
        clip.ammo = 1;
        Tap(Letter('R'));
        Play(0.6);
        EXPECT_GT(Distance(findMuzzle(), aimed), 0.1f);
        end();
        Play(0.3);
        EXPECT_LT(Distance(findMuzzle(), aimed), 0.03f);
    }
}

TEST_F(HandsTest, AReloadInTheFrameOfAShotIsSeen) {
    auto& view =
        dynamic_cast<Gameplay::Views::FirstPersonView2&>(*Hero().Get<FirstPersonViewComponent>().firstPersonView);
    const auto findMuzzle = [&] { return Find("muzzle", *view.weaponRootTransform).value(); };
    Play(1);
    const Vector3 aimed = findMuzzle();
    view.Fire(0.2f);
    view.Reload(1.2f, {});
    Play(0.6);
    EXPECT_GT(Distance(findMuzzle(), aimed), 0.1f);
}
