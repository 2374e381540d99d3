#pragma once
#include "Streams/Observable.h"
#include "Types/List.h"

namespace Engine {

// Subscribes to several sources on behalf of one listener.
class Junction : public Counted {
public:
    Junction(Held<Listener> next, size_t sources) : _next(std::move(next)), _running(sources) {}

    static Disposable Start(const Held<Junction>& junction, std::span<const Held<Source>> sources);
    void Dispose() override;

protected:
    struct Part;

    // The index is that of the source.
    virtual bool OnNext(size_t index, const void* value) = 0;
    // The stream ends with the first error, or when the last source ends.
    virtual void OnEnd(size_t index, const std::exception_ptr& error);

    Held<Listener> _next;
    CompositeDisposable _subscriptions;

private:
    size_t _running;
};

// Combines the latest values whenever one changes, once every source has emitted.
template<class... T> class Latest final : public Junction {
public:
    using Values = std::tuple<std::optional<T>...>;

    explicit Latest(Held<Listener> next) : Junction(std::move(next), sizeof...(T)) {}

private:
    bool OnNext(size_t index, const void* value) override {
        return Take(index, value, std::index_sequence_for<T...>());
    }
    template<size_t... I> bool Take(size_t index, const void* value, std::index_sequence<I...>) {
        ((I == index ? void(std::get<I>(_values) = CopyOf(*static_cast<const T*>(value))) : void()), ...);
        return !(std::get<I>(_values) && ...) || _next->Next(&_values);
    }

    Values _values;
};

// Joins the latest values of any number of sources.
template<class T> class LatestOfList final : public Junction {
public:
    LatestOfList(Held<Listener> next, size_t sources) : Junction(std::move(next), sources), _isMissing(sources, true) {
        for (size_t i = 0; i < sources; i++) _values.Emplace();
    }

private:
    bool OnNext(size_t index, const void* value) override {
        _values[static_cast<int32_t>(index)] = CopyOf(*static_cast<const T*>(value));
        _isMissing[index] = false;
        return std::ranges::any_of(_isMissing, std::identity()) || _next->Next(&_values);
    }

    List<T> _values;
    std::vector<bool> _isMissing;
};

// Emits the values of all the streams.
template<class T, class... More> Observable<T> Merge(const Observable<T>& first, const More&... more) {
    return Observable<T>(Source::Merge({first.Origin(), static_cast<const Observable<T>&>(more).Origin()...}));
}

// Emits make(a, b, ...) of the latest values whenever a stream emits, once each has emitted.
template<class F, class... S> auto CombineLatest(F make, const S&... streams) {
    using Joined = Latest<typename S::Item...>;
    const std::array sources{streams.Origin()...};
    const auto subscribe = [sources](const Held<Listener>& listener) {
        return Junction::Start(new Joined(listener), sources);
    };
    const auto makeOfAll = [make = std::move(make)](const auto& all) mutable {
        return std::apply([&](const auto&... value) { return make(*value...); }, all);
    };
    return Observable<typename Joined::Values>(new SourceOf(subscribe)).Select(makeOfAll);
}
// Emits make(list of the latest values) whenever one of the streams emits.
template<class F, class T> auto CombineLatest(F make, const List<Observable<T>>& streams) {
    std::vector<Held<Source>> sources;
    for (const Observable<T>& stream : streams) sources.push_back(stream.Origin());
    if (sources.empty()) return Observable<List<T>>::Return({}).Select(make);
    const auto subscribe = [sources](const Held<Listener>& listener) {
        return Junction::Start(new LatestOfList<T>(listener, sources.size()), sources);
    };
    return Observable<List<T>>(new SourceOf(subscribe)).Select(make);
}

} // namespace Engine
