#pragma once
#include "Reference/Expressions.h"

namespace Kvd::ExpressionEvaluator {

// Evaluates the formulas of static data. They are made of numbers, named values, + - * / %, comparisons, which give 1
// or 0, parentheses, and the functions min, max, abs, floor, ceiling, round, pow, sqrt and if(condition, then, else).
// What can't be evaluated is an error.
class FormulaWrapper {
public:
    // Named values are read again when this gives another number.
    explicit FormulaWrapper(std::function<int32_t()> version) : _getVersion(std::move(version)) {}

    void AddParameter(String name, std::function<Decimal()> getter);

    // Returns the formula's value; 0 for an empty formula.
    Decimal Evaluate(const StringExpression& expression);

private:
    struct Parameter {
        std::function<Decimal()> get;
        Decimal value;
    };

    void ReadParameters();

    std::function<int32_t()> _getVersion;
    std::optional<int32_t> _version; // none when a parameter has come since
    Map<String, Parameter> _parameters;
    Map<String, Decimal> _results;
};

} // namespace Kvd::ExpressionEvaluator

using Kvd::ExpressionEvaluator::FormulaWrapper;
