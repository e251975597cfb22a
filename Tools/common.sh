# What ./run, ./test, ./look and ./bench share. PRESET chooses the build (see CMakePresets.json), JOBS its cores.
set -euo pipefail
ROOT=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)
PRESET=${PRESET:-dev}
JOBS=${JOBS:-$(nproc)}
BUILD=$ROOT/build/$PRESET

say() { echo "$*" >&2; }
fail() { say "$*"; exit 1; }

install_missing() {
  command -v dpkg-query >/dev/null || { say "This is no Debian: what Tools/packages.txt lists must be there."; return; }
  local wanted installed missing sudo=
  wanted=$(sed 's/#.*//' "$ROOT/Tools/packages.txt" | xargs -n1 | sort)
  installed=$(dpkg-query -W -f '${db:Status-Status} ${Package}\n' | sed -n 's/^installed //p' | sort -u)
  missing=$(comm -23 <(echo "$wanted") <(echo "$installed") | xargs)
  [ -n "$missing" ] || return 0
  say "Installing $missing"
  [ "$(id -u)" = 0 ] || sudo=sudo
  { $sudo apt-get update && $sudo env DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends $missing; } \
    >"$BUILD/install.log" 2>&1 || fail "The packages could not be installed: see $BUILD/install.log"
}

# Of what the build tools print, only the compiler's complaints; on a terminal also how far the build has come.
plain_lines() {
  local line wipe=
  [ ! -t 1 ] || wipe=$'\r\e[K'
  while IFS= read -r line; do
    case $line in
      \[[0-9]*/*\]\ *) [ -z "$wipe" ] || printf '%s' "$wipe${line%% *}" ;;
      '-- '* | 'ninja: Entering'* | 'ninja: no work'* | 'ninja: build stopped'* | 'FAILED: '* | 'env CCACHE_'*) ;;
      *) printf '%s\n' "$wipe$line" ;;
    esac
  done
  printf '%s' "$wipe"
}

# check_options COMMAND [ARGUMENT...]: answers --help and a wrong option at once, before minutes of building.
check_options() {
  local command=$1 help=$ROOT/Programs/Help argument
  shift
  for argument; do
    case $argument in
      --help | -h) cat "$help/$command.txt" "$help/options.txt" && exit ;;
      --*) grep -qF -- "  $argument " "$help/options.txt" || fail "$argument is no option; ./$command --help lists them" ;;
    esac
  done
}

# build [TARGET...]
build() {
  mkdir -p "$BUILD"
  install_missing
  # A folder that was prepared for other presets, another compiler above all, starts anew. So does one that came along
  # with a copied or renamed checkout: it would build the sources of the old one.
  if [ ! -f "$BUILD/build.ninja" ] || ! cmp -s "$ROOT/CMakePresets.json" "$BUILD/presets.json" ||
    ! grep -qsxF "CMAKE_HOME_DIRECTORY:INTERNAL=$ROOT" "$BUILD/CMakeCache.txt"; then
    say "Preparing the $PRESET build; the first one takes a few minutes"
    cmake --fresh -S "$ROOT" --preset "$PRESET" >"$BUILD/configure.log" 2>&1 ||
      fail "The build could not be prepared: see $BUILD/configure.log"
    cp "$ROOT/CMakePresets.json" "$BUILD/presets.json"
  fi
  say "Building"
  NINJA_STATUS='[%f/%t] ' ninja -C "$BUILD" -j "$JOBS" -k 8 "$@" 2>&1 | plain_lines >&2 ||
    fail "The build failed: the compiler says why above."
}
