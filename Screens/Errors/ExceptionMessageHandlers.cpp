#include "Screens/Errors/ExceptionMessageHandlers.h"

#include "Files/Files.h"
#include "Files/Folders.h"
#include "Input/Input.h"
#include "Text/Format.h"
#include "Types/DateTime.h"

namespace Kvd::Ibo::UI::Root {

void ExceptionMessageHandlers::CopyToClipboard(const String& text) { Input::Get().clipboard(text); }

void ExceptionMessageHandlers::SaveToFile(const String& text) {
    const String path = Folders::Current().data +
                        Format("/ExceptionMessage_[{0:MM.dd.yy_HH-mm-ss}].txt", DateTime::ReadSystemClock().ToLocal());
    Files::Write(path, (Files::Exists(path) ? Files::Read(path) : "") + Bytes(text.View()) + "\n");
}

void ExceptionMessageHandlers::Show(const String& text) {
    exceptionInfo.value(std::make_shared<ExceptionsViewModel>(text, [this] { exceptionInfo.value(nullptr); }));
}

List<ExceptionMessageHandlers::Handler> ExceptionMessageHandlers::GetHandlers() {
    return {{"Show Exception", std::bind_front(&ExceptionMessageHandlers::Show, this)}, {"Save Exception", SaveToFile}};
}

} // namespace Kvd::Ibo::UI::Root
