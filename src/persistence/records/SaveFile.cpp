#include "persistence/records/SaveFile.h"

template const Type& TypeOf<SaveFile>();
