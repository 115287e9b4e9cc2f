#pragma once

// Save files hold the numbers: members keep theirs for ever, and new ones go to the end.

/// The place in a wall where a pipe can be connected.
enum class ConnectorLabel { CENTER, MINUS_X, PLUS_X, PLUS_Y, NONE, MINUS_X2, PLUS_X2 };
