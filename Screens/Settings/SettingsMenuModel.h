#pragma once
#include "Feedback/InquirerModel.h"
#include "Rules/ILocalClientPrefs.h"

namespace Kvd::Ibo::UI::Meta {

// The Social tab is new from when a link first has a badge until the player has left the tab once.
class SettingsMenuModel final {
public:
    SettingsMenuModel(std::shared_ptr<ILocalClientPrefs> preferences, std::shared_ptr<InquirerModel> inquirers)
        : _preferences(std::move(preferences)), _inquirers(std::move(inquirers)) {}

    bool IsSocialNew() const { return _inquirers->rules.IsAnyNewBadgeVisible() && !_preferences->HasKey(SocialKey); }
    void MarkSocialAsShown() {
        if (IsSocialNew()) _preferences->SetInt(SocialKey, 0);
    }

private:
    static constexpr const char* SocialKey = "IsNewSettingsMenuSocial";

    const std::shared_ptr<ILocalClientPrefs> _preferences;
    const std::shared_ptr<InquirerModel> _inquirers;
};

} // namespace Kvd::Ibo::UI::Meta

using Kvd::Ibo::UI::Meta::SettingsMenuModel;
