#pragma once

class Object;

/// Gives a dog the component DebugBrainPanel. Once its `debugEnabled` is set, it mirrors the dog's mind into fields
/// that developers and scripts can read, and has switches that set its needs.
void AddDebugBrainPanel(Object& dog);
