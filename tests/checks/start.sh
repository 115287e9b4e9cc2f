#!/bin/sh
# checks/start.sh BUILD: a game that cannot begin tells the terminal why, and ends with 1.
build=$1
place=$(mktemp -d)
trap 'rm -rf "$place"' EXIT

refuses() {
  words=$1
  shift
  said=$(timeout 60 "$@" "$build/dogs" --files "$place" 2>&1)
  status=$?
  echo "$said" | grep -qx "$words" && [ $status = 1 ] && return
  echo "It should have said \"$words\" and ended with 1, not said this and ended with $status:"
  echo "$said"
  exit 1
}

refuses "The game is open already." flock "$place"  # as another game holds it
refuses "No display answers, so there is nowhere to show the game." env -u WAYLAND_DISPLAY DISPLAY=:54321
