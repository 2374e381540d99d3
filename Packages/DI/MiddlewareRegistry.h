#pragma once
#include "Types/List.h"

namespace Kvd::Features::Middleware {

template<class T> class MiddlewareRegistry;

// What a handler gets: the value, which it may change, and the decision whether the handlers after it get it, too.
template<class T> class MiddlewareContext {
public:
    T value;

    void Next() { _goesOn = true; }

private:
    friend class MiddlewareRegistry<T>;

    explicit MiddlewareContext(T value) : value(std::move(value)) {}

    bool _goesOn = true;
};

template<class T> struct IMiddleware {
    virtual ~IMiddleware() = default;
    virtual void Handle(MiddlewareContext<T>& context) = 0;
};

// Hands a value to its handlers in order, until one does not call Next().
template<class T> class MiddlewareRegistry {
public:
    void Register(std::shared_ptr<IMiddleware<T>> middleware) { _middlewares.Add(std::move(middleware)); }
    void RegisterFirst(std::shared_ptr<IMiddleware<T>> middleware) { _middlewares.Insert(0, std::move(middleware)); }

    // The value as they left it.
    T Handle(T value) const {
        MiddlewareContext<T> context(std::move(value));
        for (int32_t i = 0; i < _middlewares.Count() && std::exchange(context._goesOn, false); i++)
            _middlewares[i]->Handle(context);
        return std::move(context.value);
    }

private:
    List<std::shared_ptr<IMiddleware<T>>> _middlewares;
};

} // namespace Kvd::Features::Middleware
