#include "Scene/WaitList.h"

namespace Engine {

Async<> WaitList::Add(double due, const CancellationToken& token) {
    const Completion<> completion;
    _waits.push_back({due, completion, token.Register([completion] { completion.SetCanceled(); })});
    return completion.Task();
}

void WaitList::Resume(double now) {
    std::vector<Wait> due;
    std::erase_if(_waits, [&](Wait& wait) {
        if (wait.due > now) return wait.completion.Task().IsCompleted();
        due.push_back(std::move(wait));
        return true;
    });
    std::stable_sort(due.begin(), due.end(), [](const Wait& a, const Wait& b) { return a.due < b.due; });
    for (const Wait& wait : due) wait.completion.SetResult();
}

} // namespace Engine
