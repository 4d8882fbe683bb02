#!/usr/bin/env bash
# Lists each include that leads to a room further down in CMakeLists.txt. Interfaces (IWalletModel.h) may be included
# from anywhere, and tests may take the doubles of them (TestWallet.h), too.
cd "$(dirname "$0")/.."
grep -rE --include='*.h' --include='*.cpp' '^#include "' $(sed -n 's/^room(\([a-z/]*\).*/\1/p' CMakeLists.txt) |
  awk -F'"' '
    function level(file, room, found) {
      for (room in place) if (index(file, room "/") == 1) found = place[room]
      return found
    }
    FILENAME == "CMakeLists.txt" { if (match($0, /^room\([a-z\/]*/)) place[substr($0, 6, RLENGTH - 5)] = ++rooms; next }
    {
      header = $2; sub(/.*\//, "", header)
      file = $1; sub(/:.*/, "", file)
      if (header ~ /^I[A-Z]/ || header ~ /^Test/ && file ~ /_test\.cpp$|\/Test[^\/]*$/) next
      if (level($2) > level(file)) { print file " includes " $2; wrong = 1 }
    }
    END { exit wrong }' CMakeLists.txt -
