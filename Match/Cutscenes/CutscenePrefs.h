#pragma once
#include "Rules/ILocalClientPrefs.h"

namespace Kvd::Features::Gameplay::Cutscenes::Presentation {

// Remembers which cutscenes the player has seen.
struct ICutscenePrefs {
    virtual ~ICutscenePrefs() = default;

    virtual void MarkCutsceneTriggered(const String& triggerKey) = 0;
    virtual bool HasCutsceneTriggered(const String& triggerKey) const = 0;
};

class CutscenePrefs final : public ICutscenePrefs {
public:
    explicit CutscenePrefs(std::shared_ptr<ILocalClientPrefs> prefs) : _prefs(std::move(prefs)) {}

    void MarkCutsceneTriggered(const String& triggerKey) override { _prefs->SetBool(triggerKey, true); }
    bool HasCutsceneTriggered(const String& triggerKey) const override { return _prefs->GetBool(triggerKey); }

private:
    const std::shared_ptr<ILocalClientPrefs> _prefs;
};

} // namespace Kvd::Features::Gameplay::Cutscenes::Presentation
