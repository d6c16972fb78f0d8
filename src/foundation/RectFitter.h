#pragma once

class Object;

class RectFitter {
public:
    /// Scales an interface object so that it fits into another one. If both have their pivot in the middle,
    /// also centres it there. `border` is the space that stays free in width, and also in height.
    static Object* FitRectTransformScale(Object* target, const Object* constraints, float border = 0);
};
