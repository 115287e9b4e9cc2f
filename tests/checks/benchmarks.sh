#!/bin/sh
# checks/benchmarks.sh BUILD: every benchmark starts and goes on for a moment. Their figures do not matter here.
build=$1
try() {
  BENCHMARK_MIN_TIME=0.001 timeout 4 "$1" >/dev/null 2>&1
  status=$?
  [ $status = 0 ] || [ $status = 124 ] || { echo "${1##*/} ended with $status."; exit 1; }
}
if [ -n "$2" ]; then try "$2"; exit; fi
printf '%s\n' "$build"/bench_* | xargs -d '\n' -P 8 -n 1 sh "$0" "$build"
