#include "player/hand/ObjectGrabber.h"

COMPONENT(ObjectGrabber)
