#include "Reference/Expressions.h"

#include "Text/Parse.h"
#include "Types/Describe.h"

namespace Kvd::ExpressionEvaluator::Reference {

std::optional<Decimal> StringExpression::precomputedResult() const { return TryParse<Decimal>(id); }

DESCRIBE(RewardsExpression, FIELDS(items))

} // namespace Kvd::ExpressionEvaluator::Reference
