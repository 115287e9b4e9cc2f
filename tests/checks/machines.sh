#!/bin/sh
# The game can be built where something else is updating the lists of packages, and by who has no home to write in.
scripts=$PWD/scripts
place=$(mktemp -d)
trap 'rm -rf "$place"' EXIT
fail() {
  echo "$1"
  cat "$place/said"
  exit 1
}

# Nothing is installed: all packages seem to be missing, and apt-get updates lists of its own, which stay empty.
mkdir -p "$place/lists/partial" "$place/programs" "$place/unit"
cat >"$place/settings" <<END
Dir::State::Lists "$place/lists"; Dir::Cache "$place"; Dir::Etc::SourceList "/dev/null"; Dir::Etc::SourceParts "/dev/null";
END
cd "$place/programs" || exit 1
printf '#!/bin/sh\nexec "$@"\n' >sudo
printf '#!/bin/sh\n' >dpkg-query
printf '#!/bin/sh\n[ "$1" = update ] || exec echo "It would install."\nexec %s "$@"\n' "$(command -v apt-get)" >apt-get
chmod +x ./*
: >"$place/said"
timeout 60 python3 -c 'import fcntl, sys, time
lock = open(sys.argv[1], "w")
fcntl.lockf(lock, fcntl.LOCK_EX)
print(flush=True)
while "get lock" not in open(sys.argv[2]).read(): time.sleep(0.1)' "$place/lists/lock" "$place/said" | {
  read -r _
  APT_CONFIG=$place/settings PATH=$place/programs:$PATH "$scripts/install-packages" >"$place/said" 2>&1
}
grep -q "get lock" "$place/said" && grep -qx "It would install." "$place/said" ||
  fail "The game's packages were not installed after the lists were free again:"

cd "$place/unit" || exit 1
echo 'int main() {}' >Main.cpp
env -u CCACHE_DIR -u XDG_CACHE_HOME HOME=/proc/none "$scripts/compile" c++ -c Main.cpp >"$place/said" 2>&1 ||
  fail "Nothing can be compiled without a home:"
