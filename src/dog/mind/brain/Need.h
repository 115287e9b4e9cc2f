#pragma once

/// What a dog can lack.
enum class Need { Hunger, Stress, Energy, None, Random, Anger, Boredom };
