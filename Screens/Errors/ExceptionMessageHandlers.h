#pragma once
#include "Streams/ReactiveProperty.h"
#include "Types/List.h"
#include "Types/String.h"

namespace Kvd::Ibo::UI::Root {

// The whole text of an error, shown until it is clicked.
struct ExceptionsViewModel {
    String text;
    std::function<void()> onClick;
};

// What a developer can have done with the text of an error.
class ExceptionMessageHandlers {
public:
    struct Handler {
        String label;
        std::function<void(const String& text)> Execute;
    };

    static void CopyToClipboard(const String& text);
    // Appends it to a file in the data folder, which is named by the local time.
    static void SaveToFile(const String& text);
    void Show(const String& text);
    List<Handler> GetHandlers();

    const ReactiveProperty<std::shared_ptr<ExceptionsViewModel>> exceptionInfo;
};

} // namespace Kvd::Ibo::UI::Root
