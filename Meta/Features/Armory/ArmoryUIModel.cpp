#include "Armory/ArmoryUIModel.h"

#include "Armory/ArmoryRules.h"
#include "Records/Armory.h"
#include "Rules/MetaScopeEntry.h"
#include "Text/Format.h"

namespace Kvd::Features::Armory::Model {

namespace {

const MetaScopeEntry armoryUIModelRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { scope.Bind<ArmoryUIModel>(); });

String GetSkinPresentedKey(Ref<WeaponSkinRef> skin) { return Format("armory_skin_revealed_{0}", skin->id); }

} // namespace

void ArmoryUIModel::SetSkinPresented(Ref<WeaponSkinRef> skin) {
    _preferences->SetBool(GetSkinPresentedKey(skin), true);
    _meta->NotifyChanged(); // the views read their badges again
}

bool ArmoryUIModel::IsSkinPresented(Ref<WeaponSkinRef> skin) {
    if (skin->autoEquip) return true;
    const String key = GetSkinPresentedKey(skin);
    if (!_preferences->HasKey(key)) _preferences->SetBool(key, IsUnlocked(skin));
    return _preferences->GetBool(key);
}

bool ArmoryUIModel::IsUnlocked(Ref<WeaponSkinRef> skin) const {
    const auto& armory = _meta->rules.Get<ArmoryRules>();
    return armory.IsUnlocked(armory.GetSkinByRef(skin));
}

} // namespace Kvd::Features::Armory::Model
