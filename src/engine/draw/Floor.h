#pragma once
#include "engine/draw/Picture.h"
#include "engine/draw/Program.h"
#include "engine/draw/Spent.h"

namespace engine {

// The least that any frame costs: one picture laid over the whole screen, and shown. Frames that are measured
// in floors compare between machines, and hardly depend on what else these do.
class Floor {
public:
    Floor();          // as large as the device is now
    Spent measure();  // draws and shows it once

private:
    Picture picture_;
    Program program_;
    GlHandle arrays_;
};

}
