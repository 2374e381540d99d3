#pragma once

// The names in Core/SystemOrder.h and Rules/RulesOrder.h that have no class yet. OrderTest holds this list equal to
// what the game lacks, so nothing is skipped by accident.
inline const std::vector<std::string_view> StillToCome = {};
