#include "Screens/Bank/Question.h"

namespace Kvd::Features::Bank {

using namespace GenericWindow::Presentation;

Async<bool> Ask(std::shared_ptr<ShowGenericWindowViewModel> show, Question question, CancellationToken token) {
    const auto answer = std::make_shared<std::optional<bool>>();
    co_await (*show)([&](GenericWindowViewModel& window) {
        const auto answering = [answer, &window](bool isAccepted) {
            return [answer, &window, isAccepted] {
                if (!*answer) *answer = isAccepted;
                window.Close();
            };
        };
        window.stack = question.stack;
        window.SetHeader(question.header);
        if (!question.picture.IsNullOrEmpty())
            window.bodyPrototype.Add(
                std::make_shared<GenericWindowImageViewModel>(question.picture, Color{1, 1, 1, 1}));
        for (const String& line : question.lines)
            window.bodyPrototype.Add(std::make_shared<GenericWindowTextElementViewModel>(line));
        if (!question.refuse.IsEmpty())
            window.AddButton<GenericWindowTextButtonGrayViewModel>(question.refuse, answering(false));
        if (!question.accept.IsEmpty())
            window.AddButton<GenericWindowTextButtonGreenViewModel>(question.accept, answering(true));
        window.backButtonAction = answering(false);
    }, token);
    token.ThrowIfCancellationRequested();
    co_return answer->value_or(false);
}

} // namespace Kvd::Features::Bank
