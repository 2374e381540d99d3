#pragma once
#include "Analytics/GameAnalyticsParams.h"
#include "Rules/SharedAnalytics.h"

namespace Kvd::Analytics {

// The six texts of every event; an absent one is sent as empty.
struct Envelope {
    String st1, st2, st3, st4, v, level;
    JSON::NodeMap additional; // follows the field groups, and replaces fields of the same name
};

// The common fields that follow the envelope.
enum class FieldGroups { None, Main, MainAndPlayer };

// Puts events together and hands them to the sink. Whatever fails on the way is logged, and never reaches the game.
class EventLog final : public IDisposable {
public:
    EventLog(std::shared_ptr<GameAnalyticsParams> parameters, std::shared_ptr<ISharedAnalytics> sink, OwnScope scope)
        : parameters(std::move(parameters)), _sharedAnalytics(std::move(sink)), _scope(scope) {}
    // Stops the sending of events.
    void Dispose() override { _isDisposed = true; }
    bool IsDisposed() const { return _isDisposed; }

    void LogEvent(const char* evtName, FieldGroups groups, const std::function<Envelope()>& describe) const;
    void LogEvent(const char* evtName, const std::function<Envelope()>& describe) const {
        LogEvent(evtName, FieldGroups::MainAndPlayer, describe);
    }
    // Sends "tech_stuff" with the description of the device and these technical values.
    void LogTechStuff(const char* type, Map<String, String> extraTechParams = {}, JSON::NodeMap extraParams = {}) const;
    void LogTutorialEvent(const String& tutorialName, const String& stepId) const;
    // Runs a report that takes more than one event.
    static void Guard(const std::function<void()>& report);

    // The item queries return JSON texts.
    String GetItemStatsString(Ref<EquipmentItemRef> item, int32_t fusionLevelIndex, int32_t upgradeLevelIndex) const {
        return GetItemStats(item, fusionLevelIndex, upgradeLevelIndex).Text();
    }
    String GetItemStatsString(EquipmentId item) const { return GetItemStats(item).Text(); }
    static String GetItemAnalyticsId(Ref<EntityRef> item);
    static String GetItemAnalyticsCategory(Ref<EntityRef> item);
    // Returns the first of each kind among the items with the number of its equals, in order of appearance.
    List<std::pair<EquipmentId, int32_t>> GroupItems(const List<EquipmentId>& items) const;

    const std::shared_ptr<GameAnalyticsParams> parameters;

private:
    void AddMainInfoFields(JSON::NodeMap& fields) const;
    void AddPlayerInfoFields(JSON::NodeMap& fields) const;
    JsonObject GetItemStats(Ref<EquipmentItemRef> item, int32_t fusionLevelIndex, int32_t upgradeLevelIndex) const;
    JsonObject GetItemStats(EquipmentId item) const;
    String GetItemGroupingKey(EquipmentId item) const;

    const std::shared_ptr<ISharedAnalytics> _sharedAnalytics;
    const OwnScope _scope;
    bool _isDisposed = false;
};

} // namespace Kvd::Analytics
