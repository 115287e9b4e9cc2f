#!/bin/sh
# g++ 12 destroys the captures of a lambda twice when the lambda stands inside a co_await statement, and refuses braced
# lists there. Both belong into a named variable on the line above.
found=$(grep -rPzo --include='*.cpp' --include='*.h' 'co_await[^;{]*(\[[^][]*\]\s*[({]|\(\s*\{)[^\n]*\n' src tests | tr '\0' '\n')
[ -z "$found" ] && exit 0
echo "Name these lambdas or lists before the co_await statement:"
echo "$found"
exit 1
