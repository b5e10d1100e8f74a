#pragma once
#include "core/Members.h"
#include "game.h"

namespace game {

// A file that was downloaded, with its version then.
struct MetaFileInfo : Record {
    RECORD(MetaFileInfo);
    MEMBER(0, Name, Text);
    MEMBER(0, Version, int32_t);
};

}
