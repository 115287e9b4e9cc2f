#pragma once
#include "engine/scene/Object.h"

struct InventoryItem;

/// A new item leaves a dog at its rear, with a sound. None without an item.
Ref<Object> DropFromRear(Object& dog, const InventoryItem* item, const std::string& sound);
