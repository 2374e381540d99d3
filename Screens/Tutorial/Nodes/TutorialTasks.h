#pragma once
#include "Screens/Tutorial/TutorialBehaviorTreeAgent.h"
#include "Types/Describe.h"

// The bases of the leaves of the tutorial's tree. A field that a leaf writes is a result: the tree binds it to a
// variable of the blackboard, from which later leaves read it.
namespace Kvd::Tutorial::BehaviourTree {

template<class Base> class TutorialTask : public Base {
protected:
    TutorialBehaviorTreeAgent& agent() const {
        return this->owner().Object().template RequireComponent<TutorialBehaviorTreeAgent>();
    }
    const TutorialServices& game() const { return agent().services(); }
    template<class T> Ref<T> Record(const EntityRefId& id) const { return game().template GetEntityRef<T>(id); }

    const EquipmentRules& equipment() const { return game().equipmentModel->rules; }
    const HeroesRules& heroes() const { return game().heroesModel->rules; }
    const ArmoryRules& armory() const { return game().armoryModel->rules; }
    const StoreCatalogRules& catalog() const { return game().storeModel->catalogRules(); }

    bool IsVisible(const UIElementId& element) const { return game().uiModel->IsElementVisible(element); }
    // An item that was chosen earlier may have been fused away since.
    bool IsOwned(std::optional<EquipmentId> item) const { return item && equipment().Exists(*item); }

    [[noreturn]] void Throw(const String& message) const {
        throw InvalidOperationException(TutorialErrorText(FindType(typeid(*this))->name.View(), "OnExecute", message));
    }
};

using TutorialCondition = TutorialTask<ConditionTask>;

// Ends in the tick in which it starts.
class InstantAction : public TutorialTask<ActionTask> {
    // Returns whether it has succeeded.
    virtual bool Run() = 0;
    void OnStart() final { EndAction(Run()); }
};

// Holds something on the screens from its start until it is stopped.
class HoldingAction : public TutorialTask<ActionTask> {
protected:
    void OnStop(bool) override { _token.Dispose(); }

    Disposable _token;

private:
    virtual Disposable Acquire() = 0;
    void OnStart() final { _token = Acquire(); }
};

// The item to fuse into, and the items that the fusion consumes. It can be copied, as every value of a blackboard must.
struct BtTutorialFusionSuggestionData {
    std::optional<EquipmentId> item;
    std::shared_ptr<List<EquipmentId>> fusionComponents; // never changed once it is set

    bool IsEmpty() const { return !item || !fusionComponents || fusionComponents->IsEmpty(); }
    friend bool operator==(const BtTutorialFusionSuggestionData&, const BtTutorialFusionSuggestionData&) = default;
};
DESCRIBED(BtTutorialFusionSuggestionData)

} // namespace Kvd::Tutorial::BehaviourTree

namespace Kvd::ExchangeEvents::Presentation {
DESCRIBED(ExchangeEventWindowTab)
}

// Declares a condition that is one expression, without a parameter.
#define TUTORIAL_CONDITION(Node, ...)                                                                                  \
    struct Node final : TutorialCondition {                                                                            \
        bool OnCheck() override { return __VA_ARGS__; }                                                                \
    };                                                                                                                 \
    DESCRIBE(Node, BASE(ConditionTask))
// Declares a condition that is one expression of one parameter.
#define TUTORIAL_CONDITION_OF(Node, Type, parameter, ...)                                                              \
    struct Node final : TutorialCondition {                                                                            \
        Type parameter{};                                                                                              \
        bool OnCheck() override { return __VA_ARGS__; }                                                                \
    };                                                                                                                 \
    DESCRIBE(Node, BASE(ConditionTask) FIELDS(parameter))
