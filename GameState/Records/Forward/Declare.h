#pragma once
#include "Reference/EntityRef.h"
#include "Types/DateTime.h"
#include "Types/Decimal.h"
#include "Types/List.h"
#include "Types/Map.h"
#include "Types/Ref.h"
#include "Types/Set.h"

// The headers in this folder declare every record class and enumeration of static data, in whatever namespace it lives,
// so that a link to it can be declared anywhere. There is one for each group of areas; `Records` has the classes
// themselves, a header for each area.

#define RECORD(SPACE, T)                                                                                               \
    namespace SPACE {                                                                                                  \
    struct T;                                                                                                          \
    DESCRIBED(T)                                                                                                       \
    }                                                                                                                  \
    using ::SPACE::T;
#define ENUMERATION(SPACE, T)                                                                                          \
    namespace SPACE {                                                                                                  \
    enum class T : int32_t;                                                                                            \
    DESCRIBED(T)                                                                                                       \
    }                                                                                                                  \
    using ::SPACE::T;
