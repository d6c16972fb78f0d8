#include "standin/StandInTest.h"
