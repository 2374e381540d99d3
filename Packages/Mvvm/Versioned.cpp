#include "Mvvm/Versioned.h"

namespace Kvd::Mvvm {

namespace {

struct Immutable : IVersioned {
    int32_t version() const override { return 0; }
};

struct ByFunction : IVersioned {
    explicit ByFunction(std::function<int32_t()> version) : get(std::move(version)) {}
    int32_t version() const override { return get(); }

    std::function<int32_t()> get;
};

struct Combined : IVersioned {
    explicit Combined(std::vector<VersionSource> sources) : sources(std::move(sources)) {}
    int32_t version() const override {
        int32_t sum = 0;
        for (const VersionSource& source : sources) sum += source->version();
        return sum;
    }

    std::vector<VersionSource> sources;
};

class CombinedList : public IVersioned {
public:
    CombinedList(std::function<const List<VersionSource>&()> sources, VersionSource gate)
        : _sources(std::move(sources)), _gate(std::move(gate)) {
        Look(_sources());
    }

    int32_t version() const override {
        if (_gate && _gate->version() == _seenGate) return _version;
        const List<VersionSource>& sources = _sources();
        const bool isSame = std::equal(_seen.begin(), _seen.end(), sources.begin(), sources.end(),
            [](const Seen& seen, const VersionSource& source) {
            return seen.source == source && seen.version == source->version();
        });
        if (isSame) return _version;
        Look(sources);
        return ++_version;
    }

private:
    struct Seen {
        VersionSource source;
        int32_t version;
    };

    void Look(const List<VersionSource>& sources) const {
        _seenGate = _gate ? _gate->version() : 0;
        _seen.clear();
        for (const VersionSource& source : sources) _seen.push_back({source, source->version()});
    }

    std::function<const List<VersionSource>&()> _sources;
    VersionSource _gate;
    mutable std::vector<Seen> _seen;
    mutable int32_t _seenGate = 0, _version = 0;
};

} // namespace

const VersionSource Versioned::immutable = std::make_shared<Immutable>();

VersionSource Versioned::Create(std::function<int32_t()> version) {
    return std::make_shared<ByFunction>(std::move(version));
}
VersionSource Versioned::By(const IVersioned& owner) { return {std::shared_ptr<void>(), &owner}; }
VersionSource Versioned::Combine(std::vector<VersionSource> sources) {
    return std::make_shared<Combined>(std::move(sources));
}
VersionSource Versioned::Combine(std::function<const List<VersionSource>&()> sources, VersionSource gate) {
    return std::make_shared<CombinedList>(std::move(sources), std::move(gate));
}

DESCRIBE(IVersioned)

} // namespace Kvd::Mvvm
