#include "Screens/Errors/FatalErrorViewModel.h"

#include "Crashlytics/CrashlyticsRegistrator.h"
#include "Downloads/HttpDownloadableFilesFactory.h"
#include "Errors/ExceptionFormatter.h"
#include "Files/Folders.h"
#include "Files/SystemError.h"
#include "Input/Input.h"
#include "Platform/Networking.h"
#include "Portable/ErrorCodeException.h"
#include "ReferenceFactory/IReferenceFactory.h"
#include "Saves/OfflineSaveException.h"
#include "Saves/StateOutOfSyncDialog.h"
#include "Screens/Errors/ErrorKinds.h"
#include "Server/NewTransport/OnlineServerProtocolTransport.h"
#include "Text/Format.h"
#include "Types/Describe.h"

namespace Kvd::Ibo::UI::Root {

using namespace GenericWindow::Presentation;

DESCRIBE(FatalErrorPlayerInfoBodyViewModel,
    BASE(IGenericWindowElementViewModel) PROPERTIES(playerId) ACTIONS(CopyToClipboard) IMMUTABLE(playerId))
DESCRIBE(FatalErrorViewModel,
    BASE(IRootDialogNoRxViewModel) BASE(IDisposable) PROPERTIES(errorDialog) IMMUTABLE(errorDialog))

void FatalErrorPlayerInfoBodyViewModel::CopyToClipboard() {
    Input::Get().clipboard(playerId);
    _showHint("LID_ERROR_COPIED");
}

std::shared_ptr<FatalErrorViewModel> FatalErrorViewModelFactory::Create(
    const std::exception_ptr& error, const DoSoftRestart& restart) const {
    const auto window = std::make_shared<GenericWindowViewModel>(_localization);
    Fill(*window, error, restart);
    if (_settings->canShowOlvaSupportButton && _support->isAvailable() && ShouldOfferSupport(error))
        window->AddButton<GenericWindowTextButtonBlueViewModel>(
            "LID_SETTINGS_OLVA_SUPPORT_CONTACT", [support = _support] {
            support->AddCommonExtraParams();
            support->Show(Support::WidgetPage::Home);
        });
    return std::make_shared<FatalErrorViewModel>(window);
}

bool FatalErrorViewModelFactory::IsCutOff() const {
    using namespace Jub::Platform;
    return _properties->startupContentMode != StartupContentMode::Offline &&
           Networking::connectionStatus() == InternetConnectionStatus::Offline;
}

String FatalErrorViewModelFactory::Explain(const std::exception_ptr& fileError) const {
    const auto file = FindCause<FileException>(fileError);
    return Text(file && file->IsDiskFull()    ? "LID_FILE_DISK_FULL"
                : file && file->IsForbidden() ? "LID_FILE_FORBIDDEN"
                                              : "LID_FILE_OUT_OF_REACH");
}

// Returns nullptr for a failure without a code.
static String CodeOf(const std::exception_ptr& error) {
    if (const auto coded = ErrorAs<ErrorCodeException>(error))
        return Format("{0:D2}{1:D2}", coded->category, coded->code);
    // A command can fail for the same reasons as the download of the environment, and has no codes of its own.
    if (const auto refusal = ErrorAs<NewTransport::BKSResponseException>(error);
        refusal && (refusal->statusCode >= 500 || refusal->statusCode == NewTransport::TooManyRequests))
        return "0103";
    return ErrorAs<HttpException>(error) ? "0104" : String();
}

void FatalErrorViewModelFactory::Fill(
    GenericWindowViewModel& window, const std::exception_ptr& error, const DoSoftRestart& restart) const {
    const auto set = [&](const LocalizedStringId& header, const String& body, const LocalizedStringId& button) {
        window.SetHeader(header);
        window.logName = header.id;
        window.bodyPrototype.Add(std::make_shared<GenericWindowTextElementViewModel>(body));
        window.AddButton(button, restart);
    };
    if (IsContentUpdateRequest(error))
        return set("LID_CONTENT_UPDATE_HEADER", Text("LID_CONTENT_UPDATE_BODY"), "LID_RELOAD");
    if (const auto outOfSync = ErrorAs<StateSynchronizationChecker::StatesOutOfSyncException>(error)) {
        const auto share = [showHint = _showHint](const List<String>& paths) {
            Input::Get().clipboard(String::Join("\n", paths));
            showHint("LID_ERROR_COPIED");
        };
        const StateSynchronizationChecker::Presentation::StateOutOfSyncDialog dialog(
            *outOfSync, restart, share, _dumpFolder);
        set(dialog.headerLid, dialog.body.Substring(0, std::min(dialog.body.Length(), 400)), dialog.buttons[0].textLid);
        return window.AddButton<GenericWindowTextButtonGrayViewModel>(
            dialog.buttons[1].textLid, dialog.buttons[1].press);
    }

    const auto file = FindCause<FileException>(error);
    const auto damaged = FindCause<Features::ReferenceFactory::DamagedGameException>(error);
    if (ErrorAs<Kvd::Meta::Protocol::BKSTokenExpiredException>(error)) {
        set("LID_TOKEN_EXPIRED_HEADER", Text("LID_TOKEN_EXPIRED"), "LID_RELOAD");
    } else if (const auto save = ErrorAs<OfflineSaveException>(error)) {
        constexpr const char* bodies[] = {
            "LID_SAVE_DAMAGED", "LID_SAVE_KEY_MISSING", "LID_SAVE_NEWER", "LID_SAVE_NOT_WRITTEN"};
        set("LID_FATAL_ERROR_HEADER",
            Format(Text(bodies[static_cast<size_t>(save->kind)]), save->path, Explain(save->Inner())), "LID_OK");
    } else if (damaged || (file && file->path.StartsWith(Folders::Current().content + "/"))) {
        set("LID_FATAL_ERROR_HEADER", Format(Text("LID_GAME_DAMAGED"), damaged ? damaged->path : file->path), "LID_OK");
    } else if (file && !ErrorAs<ErrorCodeException>(error)) {
        set(file->IsDiskFull() ? "LID_OUT_OF_MEMORY_ERROR_TITLE" : "LID_FATAL_ERROR_HEADER",
            Explain(error) + "\n" + file->path, "LID_OK");
    } else if (IsNetworkFailure(error) || (IsCutOff() && !ErrorAs<ErrorCodeException>(error))) {
        set("LID_NETWORK_ERROR_TITLE", Text("LID_NETWORK_ERROR_TEXT"), "LID_RELOAD");
    } else if (const String code = CodeOf(error); !code.IsNull()) {
        // A code may have a text of its own that says what to do.
        const String help = DownloadableFiles::IsDiskFull(error)
                                ? Text("LID_FILE_DISK_FULL")
                                : _localization->GetStringSafe("LID_ERROR_CODE_" + code, Text("LID_ERROR_CODE_OTHER"));
        set("LID_FATAL_ERROR_HEADER", help + "\n" + Text("LID_ERROR_CODE") + " " + code, "LID_OK");
    } else if (ErrorAs<NewTransport::BKSResponseException>(error)) {
        set("LID_FATAL_ERROR_HEADER", Text("LID_SERVER_REFUSED"), "LID_OK");
    } else {
        set("LID_FATAL_ERROR_HEADER", Format(Text("LID_FATAL_ERROR_BODY"), Crashlytics::ReportsFolder()), "LID_OK");
    }
    // On a full disk, a new player can't be given an id.
    Guard([&] {
        window.bodyPrototype.Add(std::make_shared<FatalErrorPlayerInfoBodyViewModel>(_player->playerId(), _showHint));
    });
}

} // namespace Kvd::Ibo::UI::Root
