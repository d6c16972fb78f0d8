#pragma once

class Object;

class RectFitter {
public:
    /// Scales an interface object so that it lies inside another one, in its middle.
    static Object* FitRectTransformScale(Object* target, const Object* constraints, float border = 0);
};
