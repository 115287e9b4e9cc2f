#include "player/ObjectGrabber.h"

COMPONENT(ObjectGrabber)
