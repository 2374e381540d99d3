#pragma once
#include "Core/RunData/CheatConfig.h"
#include "Files/Preferences.h"
#include "Hud/Statistics/PlayerDamageStatistics.h"
#include "MatchCheats/DamageInfoViewModel.h"
#include "MatchCheats/GameplayCheatsDialog.h"

namespace Gameplay::Cheats {

// The panels of text over a room. Those with a key stay switched on from one start of the program to the next.
class DebugOverlay final {
public:
    DebugOverlay(Contexts& contexts, const CheatConfig& config, std::shared_ptr<Preferences> preferences);
    DebugOverlay(const DebugOverlay&) = delete;
    ~DebugOverlay();

    // The texts of the panels that are shown, in two columns.
    String left = "", right = "";
    bool hasLeft() const { return !left.IsNullOrEmpty(); }
    bool hasRight() const { return !right.IsNullOrEmpty(); }

    // Adds the panels' switches.
    void Populate(GameplayCheatsDialog::GameplayCheatsDialog& dialog);
    // Call it once a frame.
    void Update();

private:
    bool IsShown(std::string_view key) const { return _preferences->GetInt(key) == 1; }
    void ShowDamageStatistics(bool isShown);
    GameEntity FindLastHitBot() const;
    String DamageInfo();
    // Shows what the hero has dealt in this room, and offers to store it as a file.
    void ShowDamageReport(GameplayCheatsDialog::GameplayCheatsDialog& dialog) const;

    Contexts& _contexts;
    const CheatConfig& _config;
    const std::shared_ptr<Preferences> _preferences;
    Tools::DebugOverlay::DamageInfoViewModel _damages;
    Handle<PlayerDamageStatistics> _statistics;
};
DESCRIBED(DebugOverlay)

} // namespace Gameplay::Cheats
