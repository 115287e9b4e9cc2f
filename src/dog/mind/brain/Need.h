#pragma once

/// What a dog can lack.
enum class Need { Hunger, Stress, Energy, None, Random, Anger, Boredom };

/// The five that a dog has. `Random` stands for any one of them.
inline constexpr Need realNeeds[] = {Need::Energy, Need::Hunger, Need::Boredom, Need::Anger, Need::Stress};
