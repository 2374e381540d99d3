#include "Rules/Expressions/Formula.h"

#include "Text/Parse.h"

namespace Kvd::ExpressionEvaluator {

namespace {

struct Function {
    std::string_view name;
    size_t arguments; // 0 for any number
    Decimal (*apply)(const std::vector<Decimal>& arguments);
};

const Function functions[] = {
    {"min", 0, [](const auto& numbers) { return *std::ranges::min_element(numbers); }},
    {"max", 0, [](const auto& numbers) { return *std::ranges::max_element(numbers); }},
    {"abs", 1, [](const auto& numbers) { return numbers[0] < 0 ? -numbers[0] : numbers[0]; }},
    {"floor", 1, [](const auto& numbers) { return numbers[0].Floor(); }},
    {"ceiling", 1, [](const auto& numbers) { return numbers[0].Ceiling(); }},
    {"round", 1, [](const auto& numbers) { return numbers[0].Round(); }},
    {"pow", 2, [](const auto& numbers) { return Decimal(std::pow(numbers[0].ToDouble(), numbers[1].ToDouble())); }},
    {"sqrt", 1, [](const auto& numbers) { return Decimal(std::sqrt(numbers[0].ToDouble())); }},
};

bool IsNamePart(char c) { return IsDigit(c) || c == '_' || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }

// Evaluates while it reads. What an if does not choose is read, too, but not evaluated.
class Evaluator {
public:
    Evaluator(std::string_view formula, const std::function<Decimal(std::string_view)>& valueOf)
        : _rest(formula), _valueOf(valueOf) {}

    Decimal All() {
        const Decimal value = Comparison();
        if (!Next().empty()) Fail();
        return value;
    }

private:
    [[noreturn]] void Fail() const {
        throw FormatException(_rest.empty() ? "it ends too early" : "\"" + String(_rest) + "\" does not belong there");
    }

    std::string_view Next() {
        while (!_rest.empty() && _rest[0] >= 0 && _rest[0] <= ' ') _rest.remove_prefix(1);
        return _rest;
    }
    bool Take(std::string_view sign) {
        const bool isThere = Next().starts_with(sign);
        if (isThere) _rest.remove_prefix(sign.size());
        return isThere;
    }
    void Expect(std::string_view sign) {
        if (!Take(sign)) Fail();
    }
    template<class Test> std::string_view TakeWhile(Test test) {
        const size_t length = std::ranges::find_if_not(_rest, test) - _rest.begin();
        const std::string_view taken = _rest.substr(0, length);
        _rest.remove_prefix(length);
        return taken;
    }

    Decimal Comparison() {
        if (++_depth > 64) throw FormatException("it is nested too deep");
        const Decimal left = Sum();
        std::optional<bool> result;
        if (Take("<="))
            result = left <= Sum();
        else if (Take(">="))
            result = left >= Sum();
        else if (Take("=="))
            result = left == Sum();
        else if (Take("!="))
            result = left != Sum();
        else if (Take("<"))
            result = left < Sum();
        else if (Take(">"))
            result = left > Sum();
        _depth--;
        return result ? Decimal(int32_t{*result}) : left;
    }

    Decimal Sum() {
        Decimal sum = Term();
        while (true) {
            if (Take("+"))
                sum = sum + Term();
            else if (Take("-"))
                sum = sum - Term();
            else
                return sum;
        }
    }

    Decimal Term() {
        Decimal product = Factor();
        while (true) {
            if (Take("*"))
                product = product * Factor();
            else if (Take("/"))
                product = Divide(product, Factor(), [](const auto& a, const auto& b) { return a / b; });
            else if (Take("%"))
                product = Divide(product, Factor(), [](const auto& a, const auto& b) { return a % b; });
            else
                return product;
        }
    }
    template<class F> Decimal Divide(const Decimal& number, const Decimal& by, F divide) const {
        return _isSkipping ? Decimal() : divide(number, by);
    }

    Decimal Factor() {
        bool isNegative = false;
        while (true) {
            if (Take("-"))
                isNegative = !isNegative;
            else if (!Take("+"))
                return isNegative ? -Unsigned() : Unsigned();
        }
    }

    Decimal Unsigned() {
        if (Take("(")) {
            const Decimal value = Comparison();
            Expect(")");
            return value;
        }
        if (!Next().empty() && IsDigit(_rest[0])) return Number();
        const std::string_view name = TakeWhile(IsNamePart);
        if (name.empty()) Fail();
        if (Take("(")) return name == "if" ? If() : Call(name);
        return _valueOf(name);
    }

    Decimal Number() {
        const std::string_view start = _rest;
        TakeWhile(IsDigit);
        if (_rest.starts_with('.')) {
            _rest.remove_prefix(1);
            if (TakeWhile(IsDigit).empty()) Fail();
        }
        return Parse<Decimal>(start.substr(0, start.size() - _rest.size()));
    }

    Decimal Call(std::string_view name) {
        const auto function = std::ranges::find(functions, name, &Function::name);
        if (function == std::end(functions)) throw FormatException("there is no function " + String(name));
        std::vector<Decimal> arguments;
        do arguments.push_back(Comparison());
        while (Take(","));
        Expect(")");
        if (arguments.size() != function->arguments && function->arguments)
            throw FormatException(String(name) + " has too many or too few arguments");
        return _isSkipping ? Decimal() : function->apply(arguments);
    }

    Decimal If() {
        const bool condition = Comparison() != 0;
        Expect(",");
        const Decimal first = Branch(condition);
        Expect(",");
        const Decimal second = Branch(!condition);
        Expect(")");
        return condition ? first : second;
    }
    Decimal Branch(bool isChosen) {
        const bool wasSkipping = std::exchange(_isSkipping, _isSkipping || !isChosen);
        const Decimal value = Comparison();
        _isSkipping = wasSkipping;
        return value;
    }

    std::string_view _rest;
    const std::function<Decimal(std::string_view)>& _valueOf;
    int32_t _depth = 0;
    bool _isSkipping = false;
};

} // namespace

Decimal EvaluateFormula(std::string_view formula, const std::function<Decimal(std::string_view name)>& valueOf) {
    return Evaluator(formula, valueOf).All();
}

} // namespace Kvd::ExpressionEvaluator
