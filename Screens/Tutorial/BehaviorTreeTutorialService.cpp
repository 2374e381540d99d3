/*
 * Binds the tutorial services into the meta scope and brings the behaviour tree agent to life.
 * Init loads the prefab named in the tutorial config, starts listening to the trees' log, and puts
 * a copy of the prefab into the lasting scene. What these steps open is collected in _disposables,
 * which Dispose releases.
 */
#include "Screens/Tutorial/BehaviorTreeTutorialService.h"

#include "Assets/IAssetProvider.h"
#include "BehaviourTree/BehaviourTreeLog.h"
#include "Diagnostics/Log.h"
#include "Rules/MetaScopeEntry.h"
#include "Scene/Instantiate.h"
#include "Screens/Tutorial/TutorialBehaviorTreeAgent.h"

namespace Kvd::Tutorial::BehaviourTree {

static const MetaScopeEntry tutorialServiceRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Bind<UI::ShowTutorialMessageProvider>();
    scope.Bind<BehaviorTreeTutorialService>();
});

// Plain log messages are dropped, warnings are logged as such, and every other type counts as an
// error. In frame 120 the tag "Hero" on a warning gives "[120] BehaviourTree (Hero Warning); " and
// the text.
static void LogTreeMessage(const BehaviourTreeLog::Message& message) {
    const String type = TypeOf<BehaviourTreeLog::MessageType>().NameOf(int64_t(message.type));
    const String line = Format("[{0}] BehaviourTree ({1}); {2}", Application::Get().GetTime().frame,
        message.tag.IsNullOrEmpty() ? type : message.tag + " " + type, message.text);
    if (message.type == BehaviourTreeLog::MessageType::Warning)
        LOG_AS(BehaviorTreeTutorialService, Warn, line);
    else if (message.type != BehaviourTreeLog::MessageType::Log)
        LOG_AS(BehaviorTreeTutorialService, Error, line);
}

void BehaviorTreeTutorialService::Init() {
    if (std::exchange(_isInitialized, true)) return;
    const String& path = _scope->Resolve<TutorialModel>()->rules.configRef()->behaviorTreeAgentPrefab;
    const auto* original = _scope->Resolve<Features::DLC::Providers::IAssetProvider>()->LoadAsset<SceneObject>(path);
    if (!original)
        throw InvalidDataException(
            TutorialErrorText("BehaviorTreeTutorialService", "Init", "failed to load '" + path + "'"));
    // Listening starts before the agent does, so that what its trees report while starting is
    // logged too.
    _disposables.Add(BehaviourTreeLog::AddListener(LogTreeMessage));

    const Handle object = &Application::Get().LastingScene().Add(Copy(*original));
    _disposables.Add(object->RequireComponent<TutorialBehaviorTreeAgent>().Init(*_scope->shared_from_this()));
    _disposables.Add(Disposable([object] {
        // The scene may have removed the object already, hence the test.
        if (object) object->Destroy();
    }));
}

} // namespace Kvd::Tutorial::BehaviourTree
