#include "engine/scene/Component.h"

/// A mark that says nothing about its object yet.
class Sad : public Component {};

COMPONENT(Sad)
