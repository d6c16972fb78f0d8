#pragma once

#include "engine/core/Promise.h"

class Object;

/// Fades a row out of its VerticalGroup, and destroys it. Meanwhile the rows below move up, and quick second
/// taps are ignored. Resolved at the end; rejected without an error if the row is destroyed before.
Promise<> FadeRowOut(Object* row);
