#pragma once
#include "Types/DateTime.h"
#include "Types/List.h"
#include "Types/Type.h"

// The commands and records with which testers keep named game states on the server.
namespace Kvd::Features::CheatTemplates::ServerProtocol {

struct CheatTemplatesServerCommands {
    static constexpr const char *getTemplates = "cheat/templates/list", *applyTemplate = "cheat/templates/apply",
                                *createTemplate = "cheat/templates/create",
                                *deleteTemplate = "cheat/templates/delete/one",
                                *deleteAllTemplates = "cheat/templates/delete/all";
};

struct GetTemplatesParametersDto {};
DESCRIBED(GetTemplatesParametersDto)
struct ApplyTemplateParametersDto {
    String name;
};
DESCRIBED(ApplyTemplateParametersDto)
struct CreateTemplateParametersDto {
    String name;
};
DESCRIBED(CreateTemplateParametersDto)
struct DeleteTemplateParametersDto {
    String name;
};
DESCRIBED(DeleteTemplateParametersDto)
struct DeleteAllTemplatesParametersDto {};
DESCRIBED(DeleteAllTemplatesParametersDto)

enum class TemplateOperationStatus : int32_t { OK, TemplateNotFound, ServiceUnavailable };
DESCRIBED(TemplateOperationStatus)

struct DefaultTemplatesResponseDto {
    TemplateOperationStatus status{};
};
DESCRIBED(DefaultTemplatesResponseDto)

struct StateTemplateInfo {
    String name;
    List<String> tags;
    String author;
    DateTime created;
};
DESCRIBED(StateTemplateInfo)

struct GetTemplatesResponseDto {
    TemplateOperationStatus status{};
    List<StateTemplateInfo> list;
};
DESCRIBED(GetTemplatesResponseDto)

} // namespace Kvd::Features::CheatTemplates::ServerProtocol
