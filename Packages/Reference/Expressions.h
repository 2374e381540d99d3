#pragma once
#include "Reference/TextIds.h"
#include "Types/Decimal.h"
#include "Types/Map.h"
#include "Types/Type.h"

namespace Kvd::ExpressionEvaluator::Reference {

// A formula of static data.
struct StringExpression : TextId<StringExpression> {
    using TextId::TextId;

    const String& expression() const { return id; }
    // Is the text empty? A text of blanks is empty, too.
    bool isEmpty() const { return id.Trim().IsNullOrEmpty(); }
    // The value when the whole text is a number, which needs no evaluation.
    std::optional<Decimal> precomputedResult() const;
};

// How many of each inventory item are given; the formulas know the player's state.
struct RewardsExpression {
    Map<EntityRefId, StringExpression> items;
};
DESCRIBED(RewardsExpression)

} // namespace Kvd::ExpressionEvaluator::Reference

using Kvd::ExpressionEvaluator::Reference::RewardsExpression;
using Kvd::ExpressionEvaluator::Reference::StringExpression;
