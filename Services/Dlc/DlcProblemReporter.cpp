#include "Dlc/DlcProblemReporter.h"

#include "Diagnostics/Log.h"

namespace Kvd::Features::DLC {

String DlcProblemReporter::Describe(const String& message) const {
    List<String> gates;
    if (_getLoadedGates)
        for (const Ref<DlcGateRef> gate : _getLoadedGates())
            gates.Add(Format("{0} ({1})", gate->id.id, String::Join(" ", gate->sets)));
    return "Dlc gates: '" + (gates.IsEmpty() ? String("no gates loaded") : String::Join(", ", gates)) + "' message: '" +
           message + "'";
}

void DlcProblemReporter::Report(const String& text) const {
    LOG_AS(AppLogger, Error, text);
    _crashlytics->Breadcrumbs(text);
}

void DlcProblemReporter::Exception(const std::exception_ptr& failure, const String& message) {
    Report(Describe(message) + " exceptionMessage: '" + ErrorText(failure) + "'");
    LOG_AS(AppLogger, Error, ErrorTextWithTrace(failure));
    _crashlytics->LogException(failure);
    _processException(failure);
}

void DlcDevelopmentProblemReporter::Error(const String& message) { LOG_AS(AppLogger, Error, message); }

} // namespace Kvd::Features::DLC
