#pragma once
#include "engine/scene/SceneObject.h"
#include "framework/messaging/Messages.h"

// What the headers of the battle's panels only refer to.
namespace engine {
class Animator;
class Button;
class Camera;
class Graphic;
class Image;
class Label;
class OpacityGroup;
class Rectangle;
class Slider;
class SoundClip;
class SoundSource;
class Sprite;
class Toggle;
}
