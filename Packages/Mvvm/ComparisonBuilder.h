#pragma once

namespace Kvd::Mvvm {

// Compares two items: the result is below zero when the first comes first, above zero when the second does.
template<class T> using Comparison = std::function<int(const T&, const T&)>;

// An order by several keys, of which each only parts what the ones before it leave equal:
//
//     ComparisonBuilder<Hero>().Descending(&Hero::level).Ascending(&Hero::name).Build()
template<class T> class ComparisonBuilder {
public:
    ComparisonBuilder() = default;
    explicit ComparisonBuilder(Comparison<T> first) : _comparison(std::move(first)) {}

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
    ComparisonBuilder& Combine(Comparison<T> next) {
        if (!_comparison)
            _comparison = std::move(next);
        else
            _comparison = [first = std::move(_comparison), next = std::move(next)](const T& a, const T& b) {
                const int order = first(a, b);
                return order != 0 ? order : next(a, b);
            };
        return *this;
    }

    // Makes the comparison. Without any key, all items are equal.
    Comparison<T> Build() const {
        return _comparison ? _comparison : [](const T&, const T&) { return 0; };
    }

private:
    Comparison<T> _comparison;
};

} // namespace Kvd::Mvvm
