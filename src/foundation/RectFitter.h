#pragma once

class Object;

class RectFitter {
public:
    /// Scales an interface object so that it fits into another one, and centres it there, if both have their
    /// pivot in the middle. `border` is the space that stays free in width, and also in height.
    static Object* FitRectTransformScale(Object* target, const Object* constraints, float border = 0);
};
