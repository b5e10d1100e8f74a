/*
 * Gives engine code the core names and declares shared types ahead.
 */
#pragma once
#include "core/Values.h"

namespace engine {
using namespace core;

class Component;
class SceneObject;
class World;
class CanvasPass;
class Collider;
struct PointerEvent;

}
