#pragma once
#include "Streams/Observable.h"
#include "Types/Any.h"

namespace Kvd::Cheats {

// Anything that can stand in the cheat tree.
struct ICheatItem {
    ICheatItem(String name, String path) : name(std::move(name)), path(std::move(path)) {}
    virtual ~ICheatItem() = default;

    const String name;
    const String path; // the dotted path of its folder; empty or absent for the top level
};
using CheatItems = std::vector<std::shared_ptr<const ICheatItem>>;

struct CheatCommandParam {
    String name;
    const Type* type;
    Any defaultValue;
    std::vector<Any> options; // the allowed values; empty when any is allowed
};

// A developer's command with typed parameters. CheatBuilder makes them.
struct CheatCommand final : ICheatItem {
    using Arguments = std::span<const Any>;
    using ICheatItem::ICheatItem;

    std::vector<CheatCommandParam> parameters;
    // Runs the command; throws when the arguments don't match the parameters.
    std::function<void(Arguments)> Execute;
    // Returns a live text that stands beside the command; throws for wrong arguments, too.
    std::function<String(Arguments)> GetUserInfo;
};
using ICheatCommand = CheatCommand;

struct ICheatItemProvider {
    virtual ~ICheatItemProvider() = default;
    // Emits the provider's complete list, which replaces the one before.
    virtual Observable<CheatItems> items() const = 0;
};

// A provider whose list never changes.
class FixedCheatItemProvider : public ICheatItemProvider {
public:
    explicit FixedCheatItemProvider(CheatItems items = {}) : _items(std::move(items)) {}
    Observable<CheatItems> items() const final { return Observable<CheatItems>::Return(_items); }

protected:
    CheatItems _items;
};

// Concatenates the latest lists of several providers, once each has emitted.
class CompositeCheatItemProvider final : public ICheatItemProvider {
public:
    explicit CompositeCheatItemProvider(std::vector<std::shared_ptr<ICheatItemProvider>> providers)
        : _providers(std::move(providers)) {}
    Observable<CheatItems> items() const override;

private:
    std::vector<std::shared_ptr<ICheatItemProvider>> _providers;
};

} // namespace Kvd::Cheats
