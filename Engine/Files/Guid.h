#pragma once
#include "Types/String.h"

namespace Engine {

// Returns 128 secure random bits as text: "0f8fad5b-d9cb-469f-a165-70867728950e"
String NewGuid();

} // namespace Engine
