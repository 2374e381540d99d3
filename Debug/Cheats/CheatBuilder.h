#pragma once
#include "Cheats/CheatCommand.h"

namespace Kvd::Cheats {

// A command that is being declared, with parameters of the types P.
template<class... P> class CheatConfigurator {
public:
    CheatConfigurator(String name, String path, std::vector<CheatCommandParam> parameters = {})
        : _name(std::move(name)), _path(std::move(path)), _parameters(std::move(parameters)) {}

    // Returns a configurator with one more parameter, and without user info.
    template<class T> requires(sizeof...(P) < 7)
    CheatConfigurator<P..., T> AddParam(String name, T defaultValue = {}, const std::vector<T>& options = {}) const {
        std::vector<CheatCommandParam> parameters = _parameters;
        parameters.push_back(
            {std::move(name), &TypeOf<T>(), std::move(defaultValue), std::vector<Any>(options.begin(), options.end())});
        return {_name, _path, std::move(parameters)};
    }

    // The menu calls the function in every frame, so it must be cheap.
    CheatConfigurator& WithUserInfo(std::function<String(P...)> userInfoProvider) {
        _userInfoProvider = std::move(userInfoProvider);
        return *this;
    }

    std::shared_ptr<CheatCommand> BuildCommand(std::function<void(P...)> execute) const {
        const auto command = std::make_shared<CheatCommand>(_name, _path);
        command->parameters = _parameters;
        command->Execute = Spreading(std::move(execute));
        command->GetUserInfo = [](CheatCommand::Arguments) { return String(""); };
        if (_userInfoProvider) command->GetUserInfo = Spreading(_userInfoProvider);
        return command;
    }
    // Builds the command and appends it to a provider's list.
    void AddTo(CheatItems& items, std::function<void(P...)> execute) const {
        items.push_back(BuildCommand(std::move(execute)));
    }

private:
    // Wraps a typed function in one that takes its arguments as a list.
    template<class R> static auto Spreading(std::function<R(P...)> function) {
        return [function = std::move(function)](CheatCommand::Arguments arguments) {
            if (arguments.size() != sizeof...(P)) throw ArgumentException("The number of arguments is wrong.", "args");
            return [&]<size_t... I>(std::index_sequence<I...>) { return function(arguments[I].template Get<P>()...); }(
                       std::index_sequence_for<P...>());
        };
    }

    String _name, _path;
    std::vector<CheatCommandParam> _parameters;
    std::function<String(P...)> _userInfoProvider;
};

// Declares commands:
//
//     CheatBuilder::Configure("set-tickets-count", "Support")
//         .AddParam<int32_t>("value", 1)
//         .AddTo(items, [](int32_t value) { … });
//
// A command that can't do what it says throws, and the menu shows the message.
struct CheatBuilder {
    static CheatConfigurator<> Configure(String name, String path) { return {std::move(name), std::move(path)}; }
};

} // namespace Kvd::Cheats
