#pragma once

/// The looks that a den can wear. Save files hold the numbers.
enum class DenUpgradeType { NONE, PIPPLEKINS, SPOOKY, SPACELAB, SUBURBAN, JUNGLE, ROCKY };
