#pragma once
#include "Versions/Migration.h"

namespace Kvd::GameStateConversionSystem::Conversion {

// How a save becomes one of the next version.
struct Step {
    const char* version;
    std::string_view leftBehind = {}, renamed = {};            // see Migration
    void (*cleanUp)(Save& old) = [](Save&) {};                 // before it is carried over
    void (*convert)(Migration& migration) = [](Migration&) {}; // what changes besides
};

extern const Step To_1_0_0, To_1_0_1, To_1_1_0, To_1_2_0, To_1_2_1, To_2_0_0, To_2_1_0, To_2_2_0, To_2_2_2, To_2_3_0,
    To_2_3_2, To_2_3_3, To_2_4_0, To_2_4_1;

// The steps from version 0.7.0 to today's, in order: each starts from the version of the step before it.
constexpr const Step* Steps[] = {&To_1_0_0, &To_1_0_1, &To_1_1_0, &To_1_2_0, &To_1_2_1, &To_2_0_0, &To_2_1_0, &To_2_2_0,
    &To_2_2_2, &To_2_3_0, &To_2_3_2, &To_2_3_3, &To_2_4_0, &To_2_4_1};

} // namespace Kvd::GameStateConversionSystem::Conversion
