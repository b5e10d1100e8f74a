#pragma once
#include "engine/draw/GlHandle.h"

namespace engine {

// One small picture of noise that repeats: clouds (red), their slope (green, blue) and lace (opacity). Sand,
// sea, smoke and every surface are made uneven with it.
GlHandle makeNoisePicture();
// Four by four balls eaten away by noise. Red: how dense they are, green: how hot they burn.
GlHandle makePuffPicture();

}
