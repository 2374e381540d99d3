#include "Files/Files.h"
#include "Files/Folders.h"
#include "Localization/Localization.h"
#include "Mvvm/ValueConverter.h"
#include "RecordHelpers/ModifiersHelper.h"
#include "RecordHelpers/RefUtils.h"
#include "Records/Abilities.h"
#include "Scene/Application.h"
#include "Support/ExpectedLog.h"
#include "Support/TempFolder.h"
#include "Text/Authored.h"
#include "Utils/Animation/StateBehaviours.h"
#include "Utils/Scene/LayerConsts.h"

#include <gtest/gtest.h>

using namespace Common;

static_assert(LayerConsts::DropLayer > 0 && FindLayer("Nothing") == -1 && std::size(LayerNames) <= 32);
static_assert(LayerConsts::WeaponShootMask == (LayerConsts::BodyPartsMask | LayerConsts::HitableObjectMask |
                                                  LayerConsts::ShootColliderMask | LayerConsts::MoveShootColliderMask));

TEST(ModifiersHelper, FillsDescriptions) {
    ModifiersHelper::ModifierRef first, second, old;
    first.buffParam1 = 25;
    second.triggerParam3 = 1.5f;
    old.buffParam2 = 12.34f;
    const ModifiersHelper::Modifiers current = {&first, &second}, former = {&old};
    const std::pair<const char*, const char*> cases[] = {
        {"Deals {0.buffParam1}%", "Deals 25%"},
        {"{curMods.1.triggerParam3} and {oldMods.0.buffParam2:F1}", "1.5 and 12.3"},
        {"{} first", "{} first"},
        {"} and {0.buffParam1", "} and {0.buffParam1"},
    };
    for (const auto& [text, filled] : cases)
        EXPECT_EQ(ModifiersHelper::GenerateDescription(text, current, former), filled);
    const Tests::ExpectedLog log{"GenerateDescriptionImpl"};
    for (const char* faulty : {"{0.buffParam1} {0.speed}", "{5.buffParam1}", "{-1.buffParam1}", "{x.buffParam1}",
             "{oldMods.1.buffParam1}", "{buffParam1}", "{0.buffParam1:F99999999999}"})
        EXPECT_EQ(ModifiersHelper::GenerateDescription(faulty, current, former), faulty);

    const List<String> names = {"a", "b"};
    EXPECT_EQ(ModifiersHelper::GetVFX(names, 1), "b");
    EXPECT_EQ(ModifiersHelper::GetVFX(names, 2), nullptr);
    EXPECT_EQ(ModifiersHelper::GetVFX(nullptr, 0), nullptr);
}

TEST(AbilityRefToDescriptionConverter, DescribesTheFirstLevel) {
    struct Texts : ILocalization {
        const Kvd::Localization::Locale& locale() const override { return _locale; }
        Observable<> stringsChanged() const override { return {}; }
        String TryGetString(const LocalizedStringId& id) const override {
            return id.id == "burn" ? "Burns for {0.buffParam1} s" : "";
        }

        Kvd::Localization::Locale _locale;
    };
    Kvd::Mvvm::BindingContext context;
    context.Register<ILocalization>(std::make_shared<Texts>());
    ModifiersHelper::ModifierRef modifier;
    modifier.buffParam1 = 4;
    Portable::Reference::Gameplay::AbilityLevelRef first, second;
    first.description = LocalizedStringId("burn");
    first.modifiers.Add(&modifier);
    Portable::Reference::Gameplay::AbilityRef ability;
    ability.levels.Add(&first);
    ability.levels.Add(&second);
    const auto file = AuthoredFile("View.json", R"({ "@type": "AbilityRefToDescriptionConverter" })");
    const auto converter = AuthoredReader(file).Read<std::unique_ptr<Kvd::Mvvm::ValueConverter>>(file.Root());
    EXPECT_EQ(converter->Convert(Ref(&ability), context), "Burns for 4 s");
}

TEST(RefUtils, ChoosesEffectsBySize) {
    Utils::RefUtils::SizeDependablePresentationRef effects;
    effects.prefabCommon = "common";
    effects.prefabLarge = "large";
    effects.justAppliedPrefabSmall = "small";
    EXPECT_EQ(Utils::RefUtils::GetVfxPathByCharacterSizeName(effects, CharacterSizeType::Large), "large");
    EXPECT_EQ(Utils::RefUtils::GetVfxPathByCharacterSizeName(effects, CharacterSizeType(7)), "common");
    EXPECT_EQ(Utils::RefUtils::GetJustAppliedVfxPathByCharacterSizeName(effects, CharacterSizeType::Small), "small");
}

TEST(StateBehaviours, SetParameters) {
    const Tests::TempFolder folder;
    Folders::SetCurrent({"", "", "", folder.Path()});
    Files::Write(folder / "Clip.json", R"({ "length": 2 })");
    Files::Write(folder / "Controller.json", R"({
        "parameters": [["Random"], ["SpeedMultiplier", "Float", 1], ["PlaybackDuration", "Float", 1], ["fov", "Float", 60],
            ["mode", "Int"], ["kind", "Int"]],
        "layers": [ { "name": "Base", "states": [ { "name": "Idle" }, { "name": "Shot", "clip": "Clip", "behaviours": [
            { "@type": "Common.SmbRandomizer" },
            { "@type": "SpeedMultipierAdjuster" },
            { "@type": "OverrideFloatParameter", "parameterName": "fov", "overrideValue": 40 },
            { "@type": "SetIntParameterBehaviour", "parameterName": "mode", "overrideValue": 3, "overrideOnStateExit": true },
            { "@type": "SmbValueSetterRandomizer", "valueId": "kind", "value": 5 } ] } ] } ] })");
    Application application;
    auto& animator = application.ActiveScene().Add("object").AddComponent<Animator>();
    animator.controller(&application.GetAssets().Get<AnimatorController>("Controller"));
    animator.Set("Random", -1);
    animator.Play("Shot");
    EXPECT_GE(animator.Get("Random"), 0);
    EXPECT_EQ(animator.Get("SpeedMultiplier"), 2);
    EXPECT_EQ(animator.Get("fov"), 40);
    EXPECT_EQ(animator.Get("mode"), 0);
    EXPECT_EQ(animator.Get("kind"), 5);
    animator.Play("Idle");
    EXPECT_EQ(animator.Get("fov"), 60);
    EXPECT_EQ(animator.Get("mode"), 3);
}
