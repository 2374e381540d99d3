#pragma once
// What most files above the rules include, precompiled for them when they compile in groups. Each file still includes
// what it uses.
#include "../Engine/Std.h"
#include "DI/Container.h"
#include "DI/Service.h"
#include "Diagnostics/Log.h"
#include "Rules/MetaModel.h"
#include "Rules/PlayRules.h"
#include "Scene/Application.h"
#include "Streams/ReactiveProperty.h"
#include "Text/Format.h"
#include "Types/Describe.h"
