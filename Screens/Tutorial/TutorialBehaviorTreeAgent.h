#pragma once
#include "AfkRewards/AfkRewardsModel.h"
#include "Armory/ArmoryModel.h"
#include "BattlePass/BattlePassModel.h"
#include "BehaviourTree/BehaviourTreeOwner.h"
#include "Dlc/IDlcGateAssetManager.h"
#include "Equipment/EquipmentModel.h"
#include "ExchangeEvents/ExchangeEventsModel.h"
#include "GameFlow/GameFlowModel.h"
#include "Heroes/HeroesModel.h"
#include "Quests/QuestsModel.h"
#include "Rules/ClientGameAnalytics.h"
#include "Rules/Currencies/CurrencyRules.h"
#include "Screens/Lobby/LandingSceneModel.h"
#include "Screens/Tutorial/MetaTutorialMessageViewModel.h"
#include "Shell/Blockers/MetaScreenLocker.h"
#include "Shell/Common/MetaNavigator.h"
#include "Shell/Dialogs/BackButtonHandler.h"
#include "Shell/Navigation/ShowScreens.h"
#include "Store/StoreModel.h"
#include "Subscriptions/SubscriptionServerProtocol.h"
#include "Talents/PlayerTalentsModel.h"
#include "Tutorial/TutorialContext.h"
#include "Tutorial/TutorialModel.h"

namespace Kvd::Tutorial::BehaviourTree {

// All services of the meta game that the nodes of the tutorial's tree can reach.
class TutorialServices {
    Jub::DI::IScope& _scope;
    template<class T> using Service = const std::shared_ptr<T>;

public:
    explicit TutorialServices(Jub::DI::IScope& scope) : _scope(scope) {}

#define SERVICE(T, name) Service<T> name = _scope.Resolve<T>();
    SERVICE(IReference, reference)
    SERVICE(Ibo::UI::Root::BackButtonHandler, backButtonHandler)
    SERVICE(MetaScreenLockerProvider, showMetaTutorialLockScreen)
    SERVICE(UI::ShowTutorialMessageProvider, showTutorialMessage)
    SERVICE(ExchangeEventsModel, exchangeEventsModel)
    SERVICE(QuestsModel, questsModel)
    SERVICE(AfkRewardsModel, afkRewardsModel)
    SERVICE(BattlePassModel, battlePassModel)
    SERVICE(EquipmentModel, equipmentModel)
    SERVICE(HeroesModel, heroesModel)
    SERVICE(TutorialModel, tutorialModel)
    SERVICE(SubscriptionServerProtocol, subscriptionModel)
    SERVICE(PlayerTalentsModel, playerTalentsModel)
    SERVICE(ArmoryModel, armoryModel)
    SERVICE(GameFlowModel, gameFlowModel)
    SERVICE(MetaNavigator, uiModel)
    SERVICE(Ibo::UI::Root::IRootViewModel, rootViewModel)
    SERVICE(IClientGameAnalytics, analytics)
    SERVICE(IStoreModel, storeModel)
    SERVICE(LandingScreenBackgroundModel, landingScreenBackgroundModel)
    SERVICE(Ibo::UI::Meta::ShowStoreProduct, showStoreProduct)
    SERVICE(TutorialContext, tutorialContext)
    SERVICE(Features::DLC::IDlcGateAssetManager, dlcGateAssetManager)
#undef SERVICE
    const CurrencyRules& currencyModel = _scope.Resolve<PlayRules>()->Get<CurrencyRules>();

    // Throws for an id that the static data lacks.
    template<class T> Ref<T> GetEntityRef(const EntityRefId& id) const { return reference->Get<T>(id); }
};

// Runs the tutorial's tree once a frame while no run is being played. A run stops the tree, which starts from its root
// afterwards.
class TutorialBehaviorTreeAgent final : public Component, public ILateUpdate {
public:
    // The variable of the blackboard that holds the agent.
    static constexpr const char* VariableName = "tutorialAgent";

    // The agent works until the result is disposed.
    Disposable Init(Jub::DI::IScope& scope);
    // Ticks the tree now, and logs its errors. Throws when it is called from its own tick.
    void ForceTick();

    const TutorialServices& services() const { return *_services; }

    // Returns whether a lesson may begin: none was given since the last run, and no window is due. Those that open by
    // themselves do so in the first frame in which the player is idle, so a lesson waits for the next one.
    bool MayTeach() const { return !hasTaught && _idleFrames > 1; }

    bool hasTaught = false; // since the last run

private:
    void LateUpdate() override;
    void OnDestroy() override { Tree().Stop(); }
    void Tick() const;
    void OnGameplayChanged(bool isStarted);
    BehaviourTreeOwner& Tree() const { return Object().RequireComponent<BehaviourTreeOwner>(); }

    std::optional<TutorialServices> _services; // none once it is disposed
    bool _canTick = false, _forceTickInProcess = false;
    int32_t _idleFrames = 0; // in a row
};
DESCRIBED(TutorialBehaviorTreeAgent)

// Returns "[frame] Class.Function() >> message".
String TutorialErrorText(std::string_view className, std::string_view function, const String& message);

} // namespace Kvd::Tutorial::BehaviourTree
