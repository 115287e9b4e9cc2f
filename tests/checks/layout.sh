#!/bin/sh
# .clang-format decides how code is laid out.
find src tests bench tools art -name '*.cpp' -o -name '*.h' 2>/dev/null | xargs clang-format --dry-run -Werror
