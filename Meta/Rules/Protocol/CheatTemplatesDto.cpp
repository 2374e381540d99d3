#include "Rules/Protocol/CheatTemplatesDto.h"

#include "Types/Describe.h"

namespace Kvd::Features::CheatTemplates::ServerProtocol {

DESCRIBE(GetTemplatesParametersDto)
DESCRIBE(ApplyTemplateParametersDto, FIELDS(name))
DESCRIBE(CreateTemplateParametersDto, FIELDS(name))
DESCRIBE(DeleteTemplateParametersDto, FIELDS(name))
DESCRIBE(DeleteAllTemplatesParametersDto)
DESCRIBE(TemplateOperationStatus, VALUES(OK, TemplateNotFound, ServiceUnavailable))
DESCRIBE(DefaultTemplatesResponseDto, FIELDS(status))
DESCRIBE(StateTemplateInfo, FIELDS(name, tags, author, created))
DESCRIBE(GetTemplatesResponseDto, FIELDS(status, list))

} // namespace Kvd::Features::CheatTemplates::ServerProtocol
