#pragma once
#include "Records/Damage.h"
#include "Rules/MetaModel.h"
#include "Shell/Common/MetaNavigator.h"

namespace Kvd::Gameplay::Damage::Presentation {

// A kind of damage, such as an element, with the texts of its tooltip.
class VisualDamageTagRefViewModel final : public Mvvm::IVersioned {
public:
    VisualDamageTagRefViewModel(
        Ref<VisualDamageTagRef> record, std::shared_ptr<MetaModel> meta, std::shared_ptr<MetaNavigator> uiModel)
        : visualDamageTagRef(record), _meta(std::move(meta)), _uiModel(std::move(uiModel)) {}

    const Ref<VisualDamageTagRef> visualDamageTagRef;

    int32_t version() const override { return _meta->version(); }
    LocalizedStringId name() const { return visualDamageTagRef->lidName; }
    LocalizedStringId description() const { return visualDamageTagRef->lidDescription; }
    // The tutorial highlights all damage tags at once.
    bool isHighlighted() const;

private:
    const std::shared_ptr<MetaModel> _meta;
    const std::shared_ptr<MetaNavigator> _uiModel;
};
DESCRIBED(VisualDamageTagRefViewModel)

struct VisualDamageTagRefViewModelFactory
    : std::function<std::shared_ptr<VisualDamageTagRefViewModel>(Ref<VisualDamageTagRef>)> {
    using function::function;
};

} // namespace Kvd::Gameplay::Damage::Presentation

using Kvd::Gameplay::Damage::Presentation::VisualDamageTagRefViewModel;
using Kvd::Gameplay::Damage::Presentation::VisualDamageTagRefViewModelFactory;
