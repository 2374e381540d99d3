#pragma once
#include "Types/String.h"

namespace Engine {

// 128 random bits, which nobody has had and nobody can guess: "0f8fad5b-d9cb-469f-a165-70867728950e"
String NewGuid();

} // namespace Engine
