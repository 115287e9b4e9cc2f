#!/bin/sh
# The game stands on the engine and on core/util, never the other way round.
found=$(
  grep -rn '#include "' src/engine | grep -v '#include "engine/'
  grep -rn '#include "' src/core/util | grep -vE '#include "(engine|core/util)/'
)
[ -z "$found" ] && exit 0
echo "These reach up into the game:"
echo "$found"
exit 1
