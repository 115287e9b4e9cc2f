#!/bin/sh
# checks/saves.sh BUILD: a full home that is saved, loaded and saved again is the same home, but for what moves and for
# the time that has passed.
build=$1
place=$(mktemp -d)
trap 'rm -rf "$place"' EXIT
moving='position|bodyFrontPosition|localPosition|rotation|velocity|angularVelocity|dateTime'
passing='hunger|energy|boredom|stress|anger|barfMeter|dogAgeProgress|currentEggTimer|currentCapsuleTimer'
# Dirt that was in the air may have come down in a den, which counts it: the sum stays.
dirt='
  sub(/^TaggedObject.* savedName: "DirtClump"\n[^\n]*/, "") { ++dirt }
  match($0, /Misc\/Den"\n *intList: \[1 [0-9]+/) {
    count = substr($0, RSTART, RLENGTH)
    sub(/.* /, "", count)
    dirt += count
    sub(/intList: \[1 [0-9]+/, "intList: [1 dirt")
  }
  { printf "%s", $0 }
  END { print "dirt: " dirt }'
for round in First Again; do
  "$build/dogs" --files "$place/games" --script "tests/play/parts/Save$round.txt" >"$place/said" 2>&1 || {
    cat "$place/said"
    exit 1
  }
  "$build/tool_ReadSave" "$place/games/pipplekinsData_0.dat" |
    sed -E "/^ *($moving|$passing): /d; s/ poopMeter [0-9.]+//" |
    awk -v RS='\n *[0-9]+: Saveable' "$dirt" >"$place/$round"
done
diff "$place/First" "$place/Again"
