#pragma once
// Precompiled for all test programs.
#include "std.h"
#include <gmock/gmock.h>
#include <gtest/gtest.h>
