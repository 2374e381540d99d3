#pragma once
#include "Types/Decimal.h"

namespace Kvd::ExpressionEvaluator {

// The value of a formula; a name that the function does not know is an error of its own.
Decimal EvaluateFormula(std::string_view formula, const std::function<Decimal(std::string_view name)>& valueOf);

} // namespace Kvd::ExpressionEvaluator
