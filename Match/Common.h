#pragma once
// What most files of a match include, precompiled for them when they compile in groups. Each file still includes what
// it uses.
#include "../Engine/Std.h"
#include "Core/Components/Entities.h"
#include "Core/Contexts.h"
#include "Scene/SceneObject.h"
#include "Streams/Observable.h"
#include "Tasks/Async.h"
#include "Types/TimeSpan.h"
