#pragma once
#include "Rules/MetaModel.h"
#include "Rules/Protocol/Responses.h"
#include "Rules/Protocol/ServerCommand.h"
#include "Types/Literal.h"

// What players can do, declared once: the model of a feature lists the commands of its rules with the names of their
// parameters.
//
//     class DailyBonusModel final : public FeatureModel<DailyBonusRules, "dailyBonus"> {
//     public:
//         using FeatureModel::FeatureModel;
//
//         COMMAND(ClaimDay, dayId);
//         COMMAND(ClaimAllDays);
//     };
//
// Screens query the rules, and give commands to the model:
//
//     if (_dailyBonus->rules.CanClaimAnyDay()) report = _dailyBonus->ClaimAllDays();
//
// A command runs at once on the client's state and is then sent to the server, which runs the same rule on its state.
// If a rule throws after changing the state, or the server rejects the command, play stops: see MetaModel::Break.
#define COMMAND(name, ...)                                                                                             \
    const Command<&Rules::name, #name, #__VA_ARGS__> name { this->meta }

namespace Kvd::Meta {

// The parameter record of a command, with these member names: "dayId, count"
template<Literal Names, class... A> struct CommandParameters {
    static_assert(std::ranges::count(Names.text, ',') + (Names.text[0] != 0) == sizeof...(A),
        "COMMAND needs a name for each parameter of the rule.");

    std::tuple<A...> values;
};

template<Literal Names, class... A> const Type& DescribeType(Tag<CommandParameters<Names, A...>>) {
    using Self = CommandParameters<Names, A...>;
    static const Type& type = []() -> const Type& {
        TypeBuilder builder(FullName<Self>(), "CommandParameters", ClassShape<Self>());
        // The offset of a member is the same in every record, so a fake address finds it.
        const Self* record = reinterpret_cast<const Self*>(uintptr_t{1} << 16);
        auto add = [&, names = std::string_view(Names)](const auto& value) mutable {
            const size_t end = std::min(names.find(','), names.size());
            const int32_t offset = reinterpret_cast<const char*>(&value) - reinterpret_cast<const char*>(record);
            builder.Members({}, {{{names.substr(0, end)}, &TypeOf<std::remove_cvref_t<decltype(value)>>, offset}});
            names.remove_prefix(std::min(end + 2, names.size()));
        };
        std::apply([&](const A&... values) { (add(values), ...); }, record->values);
        return builder.Done();
    }();
    return type;
}

// The base of a feature's model, which screens use. Its version is that of the whole meta game.
template<class TRules, Literal Feature> class FeatureModel : public Mvvm::IVersioned {
public:
    using Rules = TRules;

    explicit FeatureModel(MetaModel& meta) : rules(meta.rules.Get<Rules>()), meta(meta) {}
    FeatureModel(const FeatureModel&) = delete;
    FeatureModel& operator=(const FeatureModel&) = delete;

    int32_t version() const override { return meta.version(); }

    // The rules, for queries; changes go through commands.
    const Rules& rules;

protected:
    template<auto Rule, Literal Name, Literal ParameterNames, class Signature = decltype(SignatureOf(Rule))>
    class Command;

    template<auto Rule, Literal Name, Literal ParameterNames, class R, class... A>
    class Command<Rule, Name, ParameterNames, R (*)(A...)> {
    public:
        explicit Command(MetaModel& meta) : _meta(meta) { (void)&entry; }

        // Runs the rule, sends the command and returns the rule's result. When the rule throws, nothing is sent.
        R operator()(std::remove_cvref_t<A>... arguments) const {
            const Any parameters = Parameters{{std::move(arguments)...}};
            Response response;
            _meta.RunRule([&] { response = Run(_meta.rules, parameters.Data()); });
            _meta.TellDetached(entry, parameters);
            if constexpr (!std::is_void_v<R>) return std::move(response.result);
        }
        // Like the call above, but completes when the server has confirmed the command.
        Async<R> Confirmed(std::remove_cvref_t<A>... arguments) const {
            const Any parameters = Parameters{{std::move(arguments)...}};
            Response response;
            _meta.RunRule([&] { response = Run(_meta.rules, parameters.Data()); });
            return Await(_meta.Tell(entry, parameters), std::move(response));
        }

    private:
        using Parameters = CommandParameters<ParameterNames, std::remove_cvref_t<A>...>;
        using Response = ServerProtocol::CommandResponse<R>;

        static Response Run(PlayRules& all, const void* parameters) {
            Rules& rules = all.Get<Rules>();
            const auto run = [&](const auto&... arguments) -> R { return (rules.*Rule)(arguments...); };
            const auto& arguments = static_cast<const Parameters*>(parameters)->values;
            Response response;
            if constexpr (std::is_void_v<R>)
                std::apply(run, arguments);
            else
                response.result = std::apply(run, arguments);
            return response;
        }
        static OwnedValue RunOnServer(PlayRules& all, const void* parameters) {
            return ServerProtocol::Own(Run(all, parameters));
        }
        static Async<R> Await(Async<OwnedValue> answer, Response response) {
            co_await std::move(answer);
            if constexpr (!std::is_void_v<R>) co_return std::move(response.result);
        }

        inline static const ServerProtocol::ServerCommand entry{
            Feature, Name, &TypeOf<Parameters>, &TypeOf<Response>, RunOnServer};

        MetaModel& _meta;
    };

    MetaModel& meta;
};

} // namespace Kvd::Meta

using Kvd::Meta::FeatureModel;
