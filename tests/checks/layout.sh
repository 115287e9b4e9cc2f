#!/bin/sh
# .clang-format decides how code is laid out. Machines without clang-format skip this.
command -v clang-format >/dev/null || exit 0
find src tests bench tools art -name '*.cpp' -o -name '*.h' 2>/dev/null | xargs clang-format --dry-run -Werror
