#pragma once
#include "engine/drawing/gl/Picture.h"

/// Makes an icon of a thing that was photographed before nothing: a pale rim, a soft shadow below, a quarter of the
/// width and height. Leave a clear margin of a tenth all round.
Picture MakeSticker(const Picture& photo);
