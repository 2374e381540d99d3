#include "Shell/GenericWindow/ShowGenericWindow.h"

#include "Diagnostics/Log.h"
#include "Records/Interface.h"
#include "Shell/Dialogs/IRootViewModel.h"
#include "Text/Format.h"
#include "Text/Parse.h"

namespace Kvd::GenericWindow {

using namespace Presentation;
using namespace Reference;
using Ibo::UI::Root::IRootViewModel;

namespace {

using Parameters = Map<String, String>;
using Answer = Completion<Ref<GenericWindowResultRef>>;

// Makes a window of its record.
class GenericWindowConstructor {
public:
    GenericWindowConstructor(std::shared_ptr<const ILocalization> localization, const Parameters& parameters)
        : _localization(std::move(localization)), _parameters(parameters) {}

    std::shared_ptr<GenericWindowViewModel> CreateDialog(const GenericWindowRef& record, const Answer& answer) const {
        const auto window = std::make_shared<GenericWindowViewModel>(_localization);
        window->logName = record.titleLid;
        window->header = Fill(_localization->GetStringSafe(record.titleLid), record.lidParams);
        window->headerBackgroundColor = record.headerBackgroundColor;
        for (const Ref<GenericWindowElementRef> element : record.bodyElements)
            window->bodyPrototype.Add(GenerateBody(element));
        for (const Ref<GenericWindowTextButtonRef> button : record.dialogButtons)
            window->buttons.Add(MakeButton(button, [answer, outcome = button->outcome, window = window.get()] {
                answer.SetResult(outcome);
                window->Close();
            }));
        window->closeWithBackgroundTap = true;
        return window;
    }

private:
    std::shared_ptr<IGenericWindowElementViewModel> GenerateBody(Ref<GenericWindowElementRef> element) const {
        if (const auto text = element.As<GenericWindowTextElementRef>()) {
            String shown = GetText(text->text, text->textIsParam, text->textIsLid, text->lidParams);
            if (element.As<GenericWindowWarningRef>())
                return std::make_shared<GenericWindowWarningViewModel>(std::move(shown));
            return std::make_shared<GenericWindowTextElementViewModel>(std::move(shown));
        }
        if (const auto image = element.As<GenericWindowImageRef>())
            return std::make_shared<GenericWindowImageViewModel>(
                image->pathIsParam ? GetParameter(image->spritePath, image->spritePath) : image->spritePath,
                TintOf(image->spriteTint));
        if (const auto group = element.As<GenericWindowHorizontalGroupRef>())
            return MakeGroup<GenericWindowHorizontalGroupViewModel>(*group);
        if (const auto group = element.As<GenericWindowVerticalGroupRef>())
            return MakeGroup<GenericWindowVerticalGroupViewModel>(*group);
        if (const auto framed = element.As<GenericWindowElementWithBackgroundRef>())
            return std::make_shared<GenericBodyWithBackgroundElementViewModel>(
                framed->spritePath, TintOf(framed->spriteTint), GenerateBody(framed->content));
        throw InvalidOperationException("Cannot find registration for given type: " + TypeOf(*element).fullName);
    }

    template<class T> std::shared_ptr<T> MakeGroup(const GenericWindowGroupRef& record) const {
        const auto group = std::make_shared<T>();
        for (const Ref<GenericWindowElementRef> element : record.content) group->children.Add(GenerateBody(element));
        *group->paddings = {record.left, record.right, record.top, record.bottom};
        group->spacing = record.spacing;
        return group;
    }

    std::shared_ptr<GenericWindowTextButtonViewModel> MakeButton(
        Ref<GenericWindowTextButtonRef> button, std::function<void()> onClick) const {
        String text = GetText(button->caption, button->captionIsParam, button->captionIsLid, button->lidParams);
        const auto make = [&]<class T>(Tag<T>) { return std::make_shared<T>(std::move(text), std::move(onClick)); };
        if (button.As<GenericWindowTextButtonRedRef>()) return make(Tag<GenericWindowTextButtonRedViewModel>());
        if (button.As<GenericWindowTextButtonBlueRef>()) return make(Tag<GenericWindowTextButtonBlueViewModel>());
        if (button.As<GenericWindowTextButtonGreenRef>()) return make(Tag<GenericWindowTextButtonGreenViewModel>());
        if (button.As<GenericWindowTextButtonGrayRef>()) return make(Tag<GenericWindowTextButtonGrayViewModel>());
        return make(Tag<GenericWindowTextButtonViewModel>());
    }

    String GetText(String text, bool isParameter, bool isLid, const List<String>& names) const {
        if (isParameter) text = GetParameter(text, text);
        return Fill(isLid ? _localization->GetStringSafe(text) : text, names);
    }
    String Fill(const String& text, const List<String>& names) const {
        if (names.IsEmpty()) return text;
        List<String> values;
        for (const String& name : names) values.Add(GetParameter(name, "MISSING"));
        const std::vector<FormatArgument> arguments(values.begin(), values.end());
        return Format(text, std::span(arguments));
    }
    String GetParameter(const String& name, const String& otherwise) const {
        const String* value = _parameters.Find(name);
        return value ? *value : otherwise;
    }
    static Color TintOf(const String& text) { return TryParse<Color>(text).value_or(Color{0, 0, 0, 0}); }

    std::shared_ptr<const ILocalization> _localization;
    const Parameters& _parameters;
};

Async<> Show(std::shared_ptr<IRootViewModel> root, std::shared_ptr<GenericWindowViewModel> window, Answer answer,
    CancellationToken token) {
    try {
        co_await root->ShowDialog(std::move(window), true, std::move(token));
    } catch (...) {
        answer.SetError(std::current_exception());
    }
    answer.SetResult(Ref<GenericWindowResultRef>()); // unless there is an answer
}

Async<> ShowConfigured(std::shared_ptr<IRootViewModel> root, std::shared_ptr<GenericWindowViewModel> window,
    std::function<void(GenericWindowViewModel&)> configure, CancellationToken token) {
    try {
        configure(*window);
        co_await root->ShowDialog(std::move(window), true, std::move(token));
    } catch (const OperationCanceledException&) {
        throw;
    } catch (const Exception&) {
        LOG_AS(AppLogger, Error, "A window can't be shown: {0}", ErrorText(std::current_exception()));
    }
}

template<class Function> Function ShowRecords(Jub::DI::IScope& scope) {
    return Function([scope = scope.weak_from_this()](Ref<GenericWindowRef> record, Ibo::UI::DialogsStack stack,
                        const Parameters& parameters, CancellationToken token) {
        const auto open = Jub::DI::Lock(scope);
        const Answer answer;
        const auto window =
            GenericWindowConstructor(open->Resolve<ILocalization>(), parameters).CreateDialog(*record, answer);
        window->stack = stack;
        if constexpr (std::same_as<Function, AskInGenericWindow>) {
            window->closeWithBackgroundTap = false;
            window->buttons.Last()->takesKeys = true;
        }
        Show(open->Resolve<IRootViewModel>(), window, answer, std::move(token)).Detach();
        return answer.Task();
    });
}

} // namespace

void RegisterGenericWindows(Jub::DI::IScopeConfiguration& scope) {
    scope.Share<ShowGenericWindowViewModel>([](Jub::DI::IScope& scope) {
        return ShowGenericWindowViewModel(
            [scope = scope.weak_from_this()](const auto& configure, CancellationToken token) {
            const auto open = Jub::DI::Lock(scope);
            const auto window = std::make_shared<GenericWindowViewModel>(open->Resolve<ILocalization>());
            return ShowConfigured(open->Resolve<IRootViewModel>(), window, configure, std::move(token));
        });
    });
    scope.Share<ShowGenericWindow>(ShowRecords<ShowGenericWindow>);
    scope.Share<AskInGenericWindow>(ShowRecords<AskInGenericWindow>);
}

} // namespace Kvd::GenericWindow
