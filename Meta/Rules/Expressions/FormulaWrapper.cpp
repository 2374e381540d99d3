#include "Rules/Expressions/FormulaWrapper.h"

#include "Rules/Expressions/Formula.h"

namespace Kvd::ExpressionEvaluator {

void FormulaWrapper::AddParameter(String name, std::function<Decimal()> getter) {
    _parameters.Add(std::move(name), {std::move(getter), {}});
    _version.reset();
}

Decimal FormulaWrapper::Evaluate(const StringExpression& expression) {
    if (expression.isEmpty()) return {};
    if (const int32_t version = _getVersion(); version != _version) {
        ReadParameters();
        _version = version;
    }
    if (const Decimal* result = _results.Find(expression.id)) return *result;
    try {
        return _results.Set(expression.id, EvaluateFormula(expression.id, [this](std::string_view name) {
            if (const Parameter* parameter = _parameters.Find(name)) return parameter->value;
            throw FormatException("nobody knows " + String(name));
        }));
    } catch (const Exception& error) {
        throw FormatException(
            "The formula " + expression.id + " has no value: " + error.Message(), std::current_exception());
    }
}

void FormulaWrapper::ReadParameters() {
    bool isChanged = false;
    for (auto& [name, parameter] : _parameters) {
        const Decimal value = parameter.get();
        isChanged |= value != parameter.value;
        parameter.value = value;
    }
    if (isChanged) _results.Clear();
}

} // namespace Kvd::ExpressionEvaluator
