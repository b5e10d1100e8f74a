#pragma once
// The values that all game code speaks.
#include "core/Action.h"
#include "core/List.h"
#include "core/Map.h"
#include "core/Object.h"
#include "core/Text.h"
#include "core/Time.h"
