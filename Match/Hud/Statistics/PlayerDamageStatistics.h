#pragma once
#include "Hud/Statistics/InfoBase.h"
#include "Types/Describe.h"
#include "Ui/Label.h"

namespace Gameplay {

// Lists the damage that the player has dealt, by source.
struct PlayerDamageStatistics final : InfoBase {
    void TryActivate() override;
    void Reset();
    // Takes the seconds since the first hit, and a null source for an unknown one.
    void AddData(float time, const String& source, float amount);
    void ExportCSVRecordsToClipboard() const;
    void ExportCSVTotalToClipboard() const;

    Handle<Label> text;

private:
    struct Record {
        float time = 0;
        String source;
        float amount = 0;
    };

    float PerSecond(float amount) const { return _liveTime > 0 ? amount / _liveTime : 0; }
    void UpdateUI() const;
    void Export(const String& table) const;

    std::vector<Record> _records;
    std::vector<Record> _totalDamagePerSource; // the largest first
    float _liveTime = 0, _totalDamage = 0;
};
DESCRIBED(PlayerDamageStatistics)

} // namespace Gameplay
