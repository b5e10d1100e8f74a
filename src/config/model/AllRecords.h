#pragma once
#include "core/RecordTables.h"

namespace game {

// Every record of the game's data, for tools and tests that look one up by its name.
std::vector<core::RecordType*> allRecords();

}
