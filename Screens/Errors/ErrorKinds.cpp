#include "Screens/Errors/ErrorKinds.h"

#include "Dlc/IDlcGateAssetManager.h"
#include "Downloads/HttpDownloadableFilesFactory.h"
#include "Environment/EnvironmentStateFactory.h"
#include "Errors/ExceptionFormatter.h"
#include "Errors/IRootExceptionProcessor.h"
#include "Files/SystemError.h"
#include "LoginFlow/LoginRecords.h"
#include "ReferenceFactory/LoadReferenceException.h"
#include "Server/NewTransport/ConnectionException.h"
#include "Server/NewTransport/MetaMaintenanceService.h"
#include "Server/NewTransport/OnlineServerProtocolTransport.h"
#include "Texts/LocalizationSourceManager.h"

namespace Kvd::Ibo {

using Features::DLC::DlcErrorCodeException;
using Features::Maintenance::Runtime::MaintenanceException;
using Features::StartupEnvironmentState::LoadEnvironmentException;
using Localization::LoadBinaryLocalizationException;
using Meta::Protocol::BKSContentUpdateRequiredException;
using Root::LoadReferenceException;

template<class T> static bool HasType(const std::exception_ptr& error, std::initializer_list<typename T::Type> types) {
    const std::optional<T> typed = ErrorAs<T>(error);
    return typed && std::ranges::find(types, typed->type) != types.end();
}

static bool IsEnvironmentOutOfReach(const std::exception_ptr& error) {
    using enum LoadEnvironmentException::Type;
    return HasType<LoadEnvironmentException>(error, {Offline, ConnectionError, Timeout});
}

template<class T> static bool LacksSpaceOrConnection(const std::exception_ptr& error) {
    return HasType<T>(error, {T::Type::NoFreeSpace, T::Type::NoConnection});
}

std::exception_ptr MeaningOf(const std::exception_ptr& error) {
    const auto refusal = FindCause<NewTransport::BKSResponseException>(error);
    switch (refusal ? refusal->statusCode : 0) {
    case NewTransport::InvalidSession: return std::make_exception_ptr(Meta::Protocol::BKSTokenExpiredException());
    case NewTransport::ContentUpdate: return std::make_exception_ptr(BKSContentUpdateRequiredException());
    case NewTransport::Maintenance: return std::make_exception_ptr(MaintenanceException({.maintenance = true}));
    default: return error;
    }
}

bool IsContentUpdateRequest(const std::exception_ptr& error) {
    return FindCause<BKSContentUpdateRequiredException>(error).has_value();
}

static bool IsTimeout(const std::exception_ptr& error) {
    const auto http = ErrorAs<HttpException>(error);
    return ErrorAs<TimeoutException>(error) || (http && http->kind == HttpException::Kind::Timeout);
}

bool IsNetworkFailure(const std::exception_ptr& error) {
    if (ErrorAs<ErrorCodeException>(error))
        return HasType<DlcErrorCodeException>(error, {DlcErrorCodeException::Type::ConnectionProblem});
    return ErrorAs<TimeoutException>(error) || ErrorAs<ConnectionException>(error) ||
           DownloadableFiles::IsSocketError(error);
}

bool ShouldReport(const std::exception_ptr& error) {
    if (ErrorAs<LoadReferenceException>(error) || ErrorAs<LoadBinaryLocalizationException>(error))
        return !IsTimeout(InnerOf(error));
    return !IsTimeout(error) && !ErrorAs<ConnectionException>(error) && !ErrorAs<MaintenanceException>(error) &&
           !ErrorAs<SuspendTimeoutException>(error) && !ErrorAs<BKSContentUpdateRequiredException>(error) &&
           !IsEnvironmentOutOfReach(error);
}

bool ShouldOfferSupport(const std::exception_ptr& error) {
    using Login = LoginFlow::LoginFlowException;
    if (const auto dlc = ErrorAs<DlcErrorCodeException>(error))
        return dlc->type == DlcErrorCodeException::Type::UnknownError;
    return !IsTimeout(error) && !FindCause<FileException>(error) && !IsContentUpdateRequest(error) &&
           !ErrorAs<Meta::Protocol::BKSTokenExpiredException>(error) && !IsEnvironmentOutOfReach(error) &&
           !LacksSpaceOrConnection<LoadReferenceException>(error) &&
           !LacksSpaceOrConnection<LoadBinaryLocalizationException>(error) &&
           !HasType<Login>(error, {Login::Type::AuthTimeout, Login::Type::AttachLoginTimout});
}

} // namespace Kvd::Ibo
