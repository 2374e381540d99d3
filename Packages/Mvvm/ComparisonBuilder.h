#pragma once

namespace Kvd::Mvvm {

// An order by several keys, of which each only parts what the ones before it leave equal:
//
//     ComparisonBuilder<Hero>().Descending(&Hero::level).Ascending(&Hero::name).Build()
template<class T> class ComparisonBuilder {
public:
    using Comparison = std::function<int(const T&, const T&)>;

    ComparisonBuilder() = default;
    explicit ComparisonBuilder(Comparison first) : _comparison(std::move(first)) {}

    template<class F> ComparisonBuilder& Ascending(F key) {
        return Combine([key](const T& a, const T& b) {
            const auto &first = std::invoke(key, a), &second = std::invoke(key, b);
            return first < second ? -1 : second < first ? 1 : 0;
        });
    }
    template<class F> ComparisonBuilder& Descending(F key) {
        return Combine([ascending = ComparisonBuilder().Ascending(key).Build()](
                           const T& a, const T& b) { return -ascending(a, b); });
    }
    ComparisonBuilder& Combine(Comparison next) {
        if (!_comparison)
            _comparison = std::move(next);
        else
            _comparison = [first = std::move(_comparison), next = std::move(next)](const T& a, const T& b) {
                const int order = first(a, b);
                return order != 0 ? order : next(a, b);
            };
        return *this;
    }

    // Without any key all are equal.
    Comparison Build() const {
        return _comparison ? _comparison : [](const T&, const T&) { return 0; };
    }

private:
    Comparison _comparison;
};

} // namespace Kvd::Mvvm
