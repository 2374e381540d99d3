#pragma once
#include "BuildTag/BuildTagsFactory.h"
#include "Files/Preferences.h"
#include "Rules/TimeContext.h"
#include "Tasks/TaskScope.h"

namespace Kvd::BuildTag {

// The lines of the build tags, in their order. Several can be joined.
enum class BuildTagViewTextMode : int32_t {
    None = 0,
    Env = 1,
    ClientBuildTag = 2,
    ServerBuildTag = 4,
    ReferenceTag = 8,
    ResourceMapTag = 16,
    LocalizationTag = 32,
    TimeContext = 64,
};

// What the running game is made of, and which lines of that are visible. The latter is kept in the preferences
// "Cheats_BuildTagView_IsActive" (1 or 0) and "Cheats_BuildTagView_Mode" (the sum of the lines).
class BuildTagModel {
public:
    explicit BuildTagModel(std::shared_ptr<Preferences> preferences);

    bool isActive() const { return _isActive; }
    void SetActivity(bool newIsActive);
    BuildTagViewTextMode mode() const { return _mode; }
    void SetBuildTagViewTextMode(BuildTagViewTextMode newMode);

    // Asks the servers of another environment for the tags. Until they are there, the old ones stay.
    Async<> SetupEnv(String baseUrl, std::shared_ptr<ITimeContext> metaTimeContext, CancellationToken token = {});

    // Goes up when anything changes.
    int32_t version() const { return _version; }
    // All lines, the last one behind so many blanks; only the tag of the program while there is no environment.
    String GetBuildTagsString(int32_t lastLineSpaces) const;

    TaskScope& GetTaskScope() const { return _tasks; }

private:
    void Store(std::string_view key, int32_t value);

    std::shared_ptr<Preferences> _preferences;
    bool _isActive;
    BuildTagViewTextMode _mode;
    std::optional<BuildTags> _buildTags;
    std::shared_ptr<ITimeContext> _timeContext;
    int32_t _version = 0;
    mutable TaskScope _tasks;
};

} // namespace Kvd::BuildTag
