#pragma once
#include "Files/Preferences.h"

namespace Kvd::Features::Toggles {

// Switches that last between runs. Each write is saved at once.
class FeatureToggles {
public:
    // The function returns whether the active quality preset allows 3D backgrounds.
    FeatureToggles(std::shared_ptr<Preferences> preferences, std::function<bool()> allows3DBackground)
        : _preferences(std::move(preferences)), _allows3DBackground(std::move(allows3DBackground)) {}

    bool use3DBackground() const { return _allows3DBackground() && Read(Use3DBackgroundKey, true); }
    void use3DBackground(bool isOn) { Write(Use3DBackgroundKey, isOn); }
    bool femaleHands() const { return Read(FemaleHandsKey, false); }
    void femaleHands(bool isOn) { Write(FemaleHandsKey, isOn); }
    // Returns false whatever is stored.
    bool useStateChecker() const { return false; }
    void useStateChecker(bool isOn) { Write("UseStateCheckerId", isOn); }
    bool useBatching() const { return Read(UseBatchingKey, true); }
    void useBatching(bool isOn) { Write(UseBatchingKey, isOn); }

private:
    static constexpr std::string_view Use3DBackgroundKey = "Use3DBackgroundKey", FemaleHandsKey = "FemaleHandsPrefId",
                                      UseBatchingKey = "UseBatchingId";

    bool Read(std::string_view key, bool fallback) const;
    void Write(std::string_view key, bool isOn);

    std::shared_ptr<Preferences> _preferences;
    std::function<bool()> _allows3DBackground;
};

} // namespace Kvd::Features::Toggles

using Kvd::Features::Toggles::FeatureToggles;
