#!/usr/bin/env bash
# build.sh FILE: builds the game and says meanwhile what it is doing. FILE's time then tells from when on changes are new.
set -uo pipefail
log=$(mktemp) steps=$(mktemp) began=$(mktemp)

# One line that moves; without a terminal a new line for each step.
show() {
  local doing told=""
  while sleep 1; do
    doing=$(sed -nE 's/^ *(Making .*)/\1/p; s/^ *Zentor\.([A-Za-z.]+) -> .*/Compiling \1/p; s/^ *([A-Za-z.]+) -> .*/Compiling \1/p' "$steps" | tail -n 1)
    doing=${doing:-Fetching libraries}
    if [ -t 1 ]; then
      printf '\r\e[K\e[?7l%d:%02d  %s\e[?7h' $((SECONDS / 60)) $((SECONDS % 60)) "$doing" # cut off at the edge: a second line would stay
    elif [ "${doing/%[0-9] %/0 %}" != "$told" ]; then # every ten percent
      told=${doing/%[0-9] %/0 %}
      echo "$told"
    fi
  done
}

show &
shown=$!
hide() {
  kill $shown 2>/dev/null; wait $shown 2>/dev/null
  [ -t 1 ] && printf '\r\e[K'
}
trap 'hide; rm -f "$log" "$steps" "$began"' EXIT
trap 'exit 130' INT # whoever presses Ctrl+C needs no explanation

# Without a connection each project tells of each try, in a hundred lines. On a full disk nothing can be written down.
explain() {
  [ -s "$log" ] || echo "The build broke off without a word. Is the disk full? The first time it takes two gigabytes."
  grep -q 'error NU1301' "$log" || { cat "$log"; return; }
  echo "The libraries that the game is built with could not be fetched. Is this computer online?"
  grep -o 'NU1301: [^[]*' "$log" | sed 's/NU1301: */  /; s/ *$//' | awk '!told[$0]++'
}

# A power cut leaves files empty that had just been written. The build would take them for done; its own marks are always empty.
find artifacts/bin artifacts/obj -type f -empty ! -name '*.Up2Date' ! -name '*.BuildWithSkipAnalyzers' -delete 2>/dev/null
# The rules for the code's style are for ./test and plain builds: to check them takes longer than to compile.
dotnet build src/Play -c Release -p:RunAnalyzers=false -v quiet -flp:"logfile=$steps;verbosity=minimal" >"$log" 2>&1 || { hide; explain >&2; exit 1; }
sync -f artifacts # nothing of it may be lost by now
mv "$began" "$1"
