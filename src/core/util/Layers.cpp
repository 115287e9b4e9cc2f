#include "core/util/Layers.h"

#include "engine/scene/LayerNames.h"

[[maybe_unused]] static const bool areLayersNamed = NameLayers(NamesOf<Layers::Number>());
