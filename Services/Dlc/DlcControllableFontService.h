#pragma once
#include "Localization/Localization.h"

namespace Kvd::Features::DLC {

// Chooses the fallback font for the player's language. The content file "Fonts/LocalizedFontMapping", if there is one,
// lists {"localeAsset": a file of texts, "font": a path} under "associations".
class DlcControllableFontService final {
public:
    explicit DlcControllableFontService(std::shared_ptr<Localization::Localization> localization)
        : _localization(std::move(localization)) {}

    // Call it when bundles or texts have come or gone.
    void Update() const;

private:
    std::shared_ptr<Localization::Localization> _localization;
};

} // namespace Kvd::Features::DLC
