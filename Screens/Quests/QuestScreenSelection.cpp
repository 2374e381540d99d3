#include "Bindings/ContextualExtensions.h"
#include "Mvvm/ParentCommandConverter.h"
#include "Screens/Quests/QuestScreenViewModel.h"

// How the tabs of the quest screen select their pool or group, and know that they are selected.
namespace Kvd::Quests::Presentation {

static void SelectTabPool(QuestScreenViewModel& screen, const std::shared_ptr<QuestPoolViewModel>& pool) {
    screen.SelectPool(pool);
}
struct QuestPoolToSelectConverter final
    : Mvvm::ParentCommandConverter<QuestPoolViewModel, QuestScreenViewModel, SelectTabPool> {};
DESCRIBE(QuestPoolToSelectConverter, BASE(Mvvm::ValueConverter))

static void SelectTabGroup(QuestScreenViewModel& screen, const std::shared_ptr<QuestPoolGroupViewModel>& group) {
    screen.SelectPrimaryWeeklyPool(*group);
}
struct QuestPoolGroupToSelectConverter final
    : Mvvm::ParentCommandConverter<QuestPoolGroupViewModel, QuestScreenViewModel, SelectTabGroup> {};
DESCRIBE(QuestPoolGroupToSelectConverter, BASE(Mvvm::ValueConverter))

// The selection changes without a version, so views bind these two with the update mode EveryUpdate.
struct QuestTabSelectedConverter : Mvvm::SourceToTargetConverter<Mvvm::BindingSource, bool> {
    bool invert = false;

private:
    virtual bool Holds(const Mvvm::BindingSource& tab, const std::shared_ptr<QuestPoolViewModel>& pool) const = 0;
    bool From(const Mvvm::BindingSource& tab, const Mvvm::BindingContext& context) override {
        const auto screen = context.GetParent<QuestScreenViewModel>();
        return (screen && screen->selectedPool && Holds(tab, screen->selectedPool)) != invert;
    }
};

class QuestPoolToSelectedConverter final : public QuestTabSelectedConverter {
    bool Holds(const Mvvm::BindingSource& tab, const std::shared_ptr<QuestPoolViewModel>& pool) const override {
        return tab.As<QuestPoolViewModel>() == pool;
    }
};
DESCRIBE(QuestPoolToSelectedConverter, BASE(Mvvm::ValueConverter) FIELDS(invert))

class QuestPoolGroupToSelectedConverter final : public QuestTabSelectedConverter {
    bool Holds(const Mvvm::BindingSource& tab, const std::shared_ptr<QuestPoolViewModel>& pool) const override {
        return std::ranges::count(*tab.As<QuestPoolGroupViewModel>()->poolsOfGroup, pool) > 0;
    }
};
DESCRIBE(QuestPoolGroupToSelectedConverter, BASE(Mvvm::ValueConverter) FIELDS(invert))

class QuestScreenQuestPoolExtension final {
public:
    QuestScreenQuestPoolExtension(std::shared_ptr<QuestPoolViewModel> pool, const Mvvm::BindingContext& context)
        : _questPool(std::move(pool)), _questScreen(context.GetParent<QuestScreenViewModel>()) {}

    bool isSelected() const { return _questScreen && _questScreen->selectedPool == _questPool; }

private:
    std::shared_ptr<QuestPoolViewModel> _questPool;
    std::shared_ptr<QuestScreenViewModel> _questScreen;
};
DESCRIBE(QuestScreenQuestPoolExtension, PROPERTIES(isSelected))

static const Mvvm::Extends<QuestPoolViewModel, QuestScreenQuestPoolExtension> questScreenQuestPoolExtension;

} // namespace Kvd::Quests::Presentation
