// The one file that knows where the checkout lies. It is compiled by itself, so that checkouts share all others.
#include "engine/resources/Resources.h"

std::vector<std::filesystem::path> Resources::roots{WRITTEN_DATA, MADE_DATA};
