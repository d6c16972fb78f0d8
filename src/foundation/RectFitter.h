#pragma once

class Object;

class RectFitter {
public:
    /// Scales an interface object so that it fits into another one. If the object and its parent have their
    /// pivots in the middle, also centres the object in its parent. `border` is the sum of two opposite
    /// margins.
    static Object* FitRectTransformScale(Object* target, const Object* constraints, float border = 0);
};
