#include "Hud/Dialogs/AbilityLevelViewModel.h"

#include "RecordHelpers/ModifiersHelper.h"
#include "Scene/ThemeColors.h"

namespace Gameplay {

DESCRIBE(AbilityLevelStarViewModel, PROPERTIES(filled))
DESCRIBE(AbilityLevelViewModel, PROPERTIES(name, prompt, description, improvement, icon, color, isLegendary,
                                    haveImprovement, isUpgrade, isHighlighted, isDismissed, stars) ACTIONS(Click))

AbilityLevelViewModel::AbilityLevelViewModel(Ref<AbilityLevelRef> level, const ILocalization& localization)
    : abilityLevelRef(level) {
    using Common::ModifiersHelper::GenerateDescription;
    const AbilityRef& ability = *level->ability;
    name = localization.GetStringSafe(ability.name);
    prompt = localization.GetStringSafe(ability.prompt);
    description = GenerateDescription(localization.GetStringSafe(level->description), level->modifiers);
    haveImprovement = !level->improvement.IsEmpty();
    const String pattern = localization.GetStringOrEmpty(level->improvement);
    const int32_t previous = std::max(ability.levels.IndexOf(level) - 1, 0);
    improvement = GenerateDescription(pattern, level->modifiers, ability.levels[previous]->modifiers);
    icon = ability.image;
    color = ThemeColors::TryParseColor(level->rarity->color).value_or(Color());
    isLegendary = !level->rarity->vfx.IsNullOrEmpty();
    std::vector<std::shared_ptr<AbilityLevelStarViewModel>> row;
    for (int32_t n = 1; n <= ability.levels.Count(); n++)
        row.push_back(std::make_shared<AbilityLevelStarViewModel>(AbilityLevelStarViewModel{level->order >= n}));
    stars = MakeFixedCollection(std::move(row));
}

} // namespace Gameplay
