#include "Overlays/BuildTagModel.h"

#include "BuildTag/BuildInfo.h"
#include "Text/Format.h"
#include "Types/List.h"

namespace Kvd::BuildTag {

namespace {

constexpr const char *ActivityKey = "Cheats_BuildTagView_IsActive", *ModeKey = "Cheats_BuildTagView_Mode";
constexpr int32_t DefaultMode = 91; // the environment, the program, the static data, the resource map and the time
constexpr const char* Platform = "android"; // the game uses this platform's data

} // namespace

BuildTagModel::BuildTagModel(std::shared_ptr<Preferences> preferences)
    : _preferences(std::move(preferences)), _isActive(_preferences->GetInt(ActivityKey, 1) == 1),
      _mode(BuildTagViewTextMode(_preferences->GetInt(ModeKey, DefaultMode))) {}

void BuildTagModel::SetActivity(bool newIsActive) {
    _isActive = newIsActive;
    Store(ActivityKey, newIsActive);
}

void BuildTagModel::SetBuildTagViewTextMode(BuildTagViewTextMode newMode) {
    _mode = newMode;
    Store(ModeKey, int32_t(newMode));
}

void BuildTagModel::Store(std::string_view key, int32_t value) {
    _version++;
    _preferences->SetInt(key, value);
    _preferences->Save();
}

Async<> BuildTagModel::SetupEnv(
    String baseUrl, std::shared_ptr<ITimeContext> metaTimeContext, CancellationToken token) {
    _tasks.Cancel(); // the request to an older environment may still run
    _timeContext = std::move(metaTimeContext);
    _buildTags = co_await BuildTagsFactory::RequestTagsAsync(std::move(baseUrl), std::move(token));
    _version++;
}

String BuildTagModel::GetBuildTagsString(int32_t lastLineSpaces) const {
    using enum BuildTagViewTextMode;
    if (!_isActive || _mode == None) return "";
    if (!_buildTags || !_timeContext) return EngineBuildSystem::BuildInfo::buildTag();
    List<String> lines;
    const auto add = [&](BuildTagViewTextMode line, const String& text) {
        if (int32_t(_mode) & int32_t(line)) lines.Add(text);
    };
    add(Env, _buildTags->env);
    add(ClientBuildTag, _buildTags->clientBuildTag);
    add(ServerBuildTag, "s:" + _buildTags->serverBuildTag);
    add(ReferenceTag, "c:" + _buildTags->referenceTag);
    add(ResourceMapTag, "b:" + BuildTags::TagOf(_buildTags->resourceMapTags, Platform));
    add(LocalizationTag, "l:" + BuildTags::TagOf(_buildTags->localizationTags, Platform));
    add(TimeContext, Format("{0:d/MMM/yy HH:mm:ss}", _timeContext->utcTime()));
    if (lines.IsEmpty()) return "";
    String& last = lines[lines.Count() - 1];
    last = std::string(std::max(lastLineSpaces, 0), ' ') + last;
    return String::Join("\n", lines);
}

} // namespace Kvd::BuildTag
