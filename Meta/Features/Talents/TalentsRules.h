#pragma once
#include "Records/Talents.h"
#include "Rules/PlayRules.h"
#include "Rules/Rows.h"
#include "Text/AnyText.h"
#include "Text/Format.h"

namespace Kvd::Talents::Rules {

bool AreTalentsUnlocked(PlayRules& rules);

// What hero talents and player talents have in common: chains of bonuses, each bought once, after its parent.
template<class Row, class Totals> class TalentsRules {
public:
    using TalentId = Metagame::RowId<Row>;
    using TalentRef = decltype(Row::talentRef);

    bool IsFeatureAvailable() const { return AreTalentsUnlocked(_rules); }
    TalentRef GetTalentRef(TalentId talent) const { return _talents.Get(talent)->talentRef; }
    TalentId GetTalentId(TalentRef talent) const { return _talents.Get(&Row::talentRef, talent).id(); }
    const InventoryItemsPrice& GetPurchasePrice(TalentId talent) const { return GetTalentRef(talent)->purchaseCost; }
    std::optional<TalentId> GetTalentParent(TalentId talent) const {
        return IdOf(GetTalentRef(talent)->parentTalentRef);
    }
    std::optional<TalentId> GetTalentChild(TalentId talent) const { return IdOf(GetTalentRef(talent)->childTalentRef); }
    const List<Ref<ModifierRef>>& GetModifierRefs(TalentId talent) const { return GetTalentRef(talent)->modifiers; }
    bool IsTalentPurchased(TalentId talent) const { return _talents.Get(talent)->isPurchased; }
    int32_t GetTotalPurchaseCount() const { return _totals->totalPurchaseCount; }

protected:
    explicit TalentsRules(PlayRules& rules) : _rules(rules), _talents(rules.state), _totals(rules.state) {}

    bool IsLockedByParent(TalentId talent) const {
        const std::optional<TalentId> parent = GetTalentParent(talent);
        return parent && !IsTalentPurchased(*parent);
    }

    // Throws unless `error`, the result of the purchase check, is None.
    template<class Error> void Purchase(TalentId talent, Error error) {
        if (error != Error::None)
            throw InvalidOperationException(Format("Cannot purchase talent {0}, reason: {1}", talent.id, Any(error)));
        const InventoryItemsPrice& price = GetPurchasePrice(talent);
        _rules.inventory.Take(price);
        _talents.Get(talent).Set(&Row::isPurchased, true);
        _rules.analytics->StartEcoTransaction(EcoSource::Talent)
            ->LogItemsSpent(price.items, GetTalentRef(talent)->id.id);
        Increase(_totals, &Totals::totalPurchaseCount);
    }

    PlayRules& _rules;
    TrackedTable<Row> _talents;

private:
    std::optional<TalentId> IdOf(TalentRef talent) const {
        return talent ? std::optional(GetTalentId(talent)) : std::nullopt;
    }

    Tracked<Totals> _totals;
};

} // namespace Kvd::Talents::Rules

using Kvd::Talents::Rules::TalentsRules;
