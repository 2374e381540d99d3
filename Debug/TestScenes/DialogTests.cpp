// The test scenes that open one dialog of a match at each key press, without a match.
#include "Hud/Dialogs/SelectAbilityDialogViewModel.h"
#include "Hud/Dialogs/StageCaptionViewModel.h"
#include "ReferenceFactory/IReferenceFactory.h"
#include "Shell/Dialogs/IRootViewModel.h"
#include "TestScenes/TestScene.h"
#include "Types/Random.h"

namespace Gameplay {
DESCRIBE(AbilitySelectionMode, VALUES(Single, All))
} // namespace Gameplay

namespace Kvd::Features::Gameplay::Abilities {
DESCRIBE(SelectAbilityDialogCaption, VALUES(Common, Medic))
} // namespace Kvd::Features::Gameplay::Abilities

namespace Roomfall {

using Kvd::Ibo::UI::Root::IRootViewModel;

class DialogTest : public TestScene {
protected:
    virtual IRootViewModel::Dialog CreateDialog() = 0;
    std::shared_ptr<ILocalization> GetLocalization() const { return root().Resolve<ILocalization>(); }

private:
    void OnAnyKey() override {
        if (!_dialogActive) ShowDialog().Detach();
    }
    Async<> ShowDialog() {
        IRootViewModel::Dialog dialog = CreateDialog();
        _dialogActive = true;
        co_await root().Resolve<IRootViewModel>()->ShowDialog(dialog);
        _dialogActive = false;
    }

    bool _dialogActive = false;
};
DESCRIBED(DialogTest)
DESCRIBE(DialogTest, BASE(TestScene))

struct FloorClearedDialogTest final : DialogTest {
    IRootViewModel::Dialog CreateDialog() override {
        return std::make_shared<::Gameplay::FloorClearedViewModel>(*GetLocalization(), _floorName);
    }

    String _floorName = "";
};
DESCRIBE(FloorClearedDialogTest, BASE(DialogTest) FIELDS(_floorName))

struct StageClearedTest final : DialogTest {
    IRootViewModel::Dialog CreateDialog() override {
        return std::make_shared<::Gameplay::StageClearedViewModel>(*GetLocalization());
    }
};
DESCRIBE(StageClearedTest, BASE(DialogTest))

struct StageIntroTest final : DialogTest {
    IRootViewModel::Dialog CreateDialog() override {
        return std::make_shared<::Gameplay::StageIntroViewModel>(caption, text);
    }

    String caption = "", text = "";
};
DESCRIBE(StageIntroTest, BASE(DialogTest) FIELDS(caption, text))

// An example of a dialog that shows a 3D object, and of an object that follows the dialog's view model.
struct ExampleRenderTextureDialogViewModel final : Kvd::Ibo::UI::RootDialog<> {
    Kvd::Ibo::UI::DialogsStack dialogsStack() const override { return Kvd::Ibo::UI::DialogsStack::dialogs; }
    void SetObjectAnimatorData() { objectAnimatorData = 1; }
    void ResetObjectAnimatorData() { objectAnimatorData = 0; }

    int32_t objectAnimatorData = 0;
};
DESCRIBE(ExampleRenderTextureDialogViewModel, BASE(Kvd::Ibo::UI::IRootDialogNoRxViewModel) FIELDS(objectAnimatorData)
                                                  ACTIONS(SetObjectAnimatorData, ResetObjectAnimatorData))

struct RenderTextureTest final : DialogTest {
    IRootViewModel::Dialog CreateDialog() override { return std::make_shared<ExampleRenderTextureDialogViewModel>(); }
};
DESCRIBE(RenderTextureTest, BASE(DialogTest))

namespace {

// Offers a random choice of some ability levels, and grants nothing.
struct SampleAbilitiesInteractor final : ::Gameplay::IAbilitiesLevelsInteractor {
    List<Ref<AbilityLevelRef>> GetAbilityLevelsToSelectFrom() const override {
        List<Ref<AbilityLevelRef>> offer = levels.Clone();
        for (int32_t i = offer.Count() - 1; i > 0; i--) std::swap(offer[i], offer[Random::Range(0, i + 1)]);
        while (offer.Count() > std::max(itemsToShow, 0)) offer.RemoveAt(offer.Count() - 1);
        return offer;
    }
    void AddAbilityLevelToPlayer(Ref<AbilityLevelRef>) const override {}
    void IncreaseRerollAbilitiesTimes() const override {}
    bool IsRerollAbilitiesAvailable() const override { return true; }
    Ref<AllAbilitiesRef> GetAllAbilitiesRef() const override { return {}; }
    void RemoveCurrentMasteryLevelFromAvailableForAllAbilities() const override {}

    std::shared_ptr<IReference> reference = Kvd::Features::ReferenceFactory::GetOfflineReference();
    List<Ref<AbilityLevelRef>> levels;
    int32_t itemsToShow = 0;
};

} // namespace

struct SelectAbilityDialogTest final : DialogTest {
    void Begin() override {
        _interactor = std::make_shared<SampleAbilitiesInteractor>();
        _interactor->itemsToShow = _itemsToShow;
        for (const String& id : _abilitiesLevelsIds)
            _interactor->levels.Add(_interactor->reference->Get<AbilityLevelRef>(EntityRefId(id)));
    }
    IRootViewModel::Dialog CreateDialog() override {
        Kvd::Features::Gameplay::Abilities::SelectAbilityDialogParameters parameters;
        parameters.caption = _caption;
        return std::make_shared<::Gameplay::SelectAbilityDialogViewModel>(
            _mode, parameters, _interactor, GetLocalization(), nullptr);
    }

    int32_t _itemsToShow = 3;
    List<String> _abilitiesLevelsIds;
    AbilitySelectionMode _mode{};
    Kvd::Features::Gameplay::Abilities::SelectAbilityDialogCaption _caption{};

private:
    std::shared_ptr<SampleAbilitiesInteractor> _interactor;
};
DESCRIBE(SelectAbilityDialogTest, BASE(DialogTest) FIELDS(_itemsToShow, _abilitiesLevelsIds, _mode, _caption))

} // namespace Roomfall
