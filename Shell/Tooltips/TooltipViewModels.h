/*
 * Wraps game records as the contents of tooltips. Two models implement one interface of a name and
 * a description, and read both from their record at each call. The list item builds such a model
 * for its bot, so a view can show the tooltip without knowing the record's type.
 */
#pragma once
#include "Records/Bots.h"
#include "Records/Interface.h"

namespace Kvd::Features::Tooltips {

// The usual content of a tooltip. Views/Common/NameWithDescriptionTip shows it.
struct ITooltipWithNameAndDescriptionViewModel {
    // Lets a model be deleted through a pointer to the interface.
    virtual ~ITooltipWithNameAndDescriptionViewModel() = default;
    virtual LocalizedStringId name() const = 0;
    virtual LocalizedStringId description() const = 0;
};
DESCRIBED(ITooltipWithNameAndDescriptionViewModel)

struct NameWithDescriptionTooltipRefViewModel final : ITooltipWithNameAndDescriptionViewModel {
    // The record must be set, because name and description read it without a check.
    explicit NameWithDescriptionTooltipRefViewModel(Ref<NameWithDescriptionTooltipRef> record)
        : nameWithDescriptionTooltipRef(record) {}

    LocalizedStringId name() const override { return nameWithDescriptionTooltipRef->lidTitle; }
    LocalizedStringId description() const override { return nameWithDescriptionTooltipRef->lidDescription; }

    const Ref<NameWithDescriptionTooltipRef> nameWithDescriptionTooltipRef;
};
DESCRIBED(NameWithDescriptionTooltipRefViewModel)

struct BotAssemblyRefViewModel final : ITooltipWithNameAndDescriptionViewModel {
    explicit BotAssemblyRefViewModel(Ref<BotAssemblyRef> record) : botAssemblyRef(record) {}

    LocalizedStringId name() const override { return botAssemblyRef->monsterNameLid; }
    LocalizedStringId description() const override { return botAssemblyRef->monsterDescriptionLid; }

    const Ref<BotAssemblyRef> botAssemblyRef;
};
DESCRIBED(BotAssemblyRefViewModel)

// An enemy in a list, with its tooltip.
struct FeaturedItemViewModel final {
    // The bot must be set, as its fields are read here. The icon and the name are taken now, while
    // the tooltip reads the record later, when it is asked.
    explicit FeaturedItemViewModel(Ref<BotAssemblyRef> bot)
        : icon(bot->iconPath), name(bot->monsterNameLid),
          tooltipViewModel(std::make_shared<BotAssemblyRefViewModel>(bot)) {}

    const String icon;
    const LocalizedStringId name;
    const std::shared_ptr<ITooltipWithNameAndDescriptionViewModel> tooltipViewModel;
};
DESCRIBED(FeaturedItemViewModel)

} // namespace Kvd::Features::Tooltips

using Kvd::Features::Tooltips::BotAssemblyRefViewModel;
using Kvd::Features::Tooltips::FeaturedItemViewModel;
using Kvd::Features::Tooltips::ITooltipWithNameAndDescriptionViewModel;
using Kvd::Features::Tooltips::NameWithDescriptionTooltipRefViewModel;
