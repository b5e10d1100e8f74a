#pragma once

namespace engine {

struct Color;

// What tweens and clips can change of a component's look. Widgets and renderers implement these beside
// Component; the first component of an object that does is taken.
class HasOpacity {
public:
    virtual float opacity() const = 0;
    virtual void setOpacity(float opacity) = 0;

protected:
    ~HasOpacity() = default;
};

class HasColor {
public:
    virtual Color color() const = 0;
    virtual void setColor(Color color) = 0;

protected:
    ~HasColor() = default;
};

}
