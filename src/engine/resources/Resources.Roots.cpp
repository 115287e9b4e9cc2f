// The one file that knows where the checkout lies. It is compiled by itself, so that checkouts share all others.
#include "engine/resources/Resources.h"

std::vector<std::filesystem::path> Resources::roots{WRITTEN_DATA,
#ifdef DEVELOPER
                                                    WRITTEN_DATA "/developer",  // trial scenes and what only they use
#endif
                                                    MADE_DATA};
