#pragma once
#include "Rules/ILocalClientPrefs.h"
#include "Rules/MetaModel.h"

namespace Kvd::Features::Armory::Model {

// Remembers which unlocked skins the player has seen. A skin that is unlocked when it is first asked about counts as
// seen.
class ArmoryUIModel {
public:
    ArmoryUIModel(std::shared_ptr<MetaModel> meta, std::shared_ptr<ILocalClientPrefs> preferences)
        : _meta(std::move(meta)), _preferences(std::move(preferences)) {}

    void SetSkinPresented(Ref<WeaponSkinRef> skin);
    bool IsSkinPresented(Ref<WeaponSkinRef> skin);
    bool IsNewSkin(Ref<WeaponSkinRef> skin) { return !IsSkinPresented(skin) && IsUnlocked(skin); }

private:
    bool IsUnlocked(Ref<WeaponSkinRef> skin) const;

    std::shared_ptr<MetaModel> _meta;
    std::shared_ptr<ILocalClientPrefs> _preferences;
};

} // namespace Kvd::Features::Armory::Model

using Kvd::Features::Armory::Model::ArmoryUIModel;
