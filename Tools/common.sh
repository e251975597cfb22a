# What ./run, ./test, ./look and ./bench share. PRESET chooses the build (see CMakePresets.json), JOBS the number of
# parallel jobs.
set -euo pipefail
ROOT=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)
PRESET=${PRESET:-dev}
JOBS=${JOBS:-$(nproc)}
BUILD=$ROOT/build/$PRESET
SUDO=$([ "$(id -u)" = 0 ] || echo sudo)
export CXX=clang++
# After Ctrl-C, a script would otherwise go on if the running program, such as sudo or ninja, has handled it.
trap 'exit 130' INT

say() { echo "$*" >&2; }
fail() { say "$*"; exit 1; }

# Reads a list of packages, and prints the version of the newest clang in it, from 16 on.
newest_clang() { sed -nE 's/^clang-(1[6-9]|[2-9][0-9])( .*)?$/\1/p' | sort -n | tail -n 1 | grep .; }

# Prints the names of all installed packages.
installed() { dpkg-query -W -f '${db:Status-Status} ${Package}\n' | sed -n 's/^installed //p' | sort -u; }

# missing PACKAGE...: prints those that aren't installed.
missing() { printf '%s\n' "$@" | sort | comm -23 - <(installed) | xargs; }

# Runs a command as root. sudo may ask for the password on the terminal, but the command itself can't ask anything. Its
# messages are in English, since install_missing searches them.
as_root() {
  $SUDO env LC_ALL=C DEBIAN_FRONTEND=noninteractive "$@" </dev/null
}

# backported PACKAGE...: prints what apt must take from Debian's backports, such as libgbm-dev/stable-backports. Headers
# and drivers only fit their own version of a library. But if an installed library is from the backports, apt still
# chooses those of the stable release.
backported() {
  local sources
  sources=$(dpkg-query -W -f '${db:Status-Status} ${Version} src:${source:Package}\n' |
    sed -n 's/^installed .*~bpo.* //p' | xargs)
  [ -n "$sources" ] || return 0
  # Only this simulation uses these preferences. The installation follows the user's own.
  printf '%s\n' "Package: $sources" 'Pin: release a=*-backports' 'Pin-Priority: 999' >"$BUILD/preferences"
  apt-get install --simulate --no-install-recommends -o "Dir::Etc::Preferences=$BUILD/preferences" "$@" 2>/dev/null |
    sed -nE 's/^Inst ([^ ]*) .*[^a-z]([a-z]+-backports).*/\1\/\2/p'
}

# install_packages PACKAGE...: installs these packages, unless apt would have to remove others for them.
install_packages() {
  local install='apt-get install -y --no-install-recommends --no-remove'
  # Status 100 mostly means that one source of packages is gone. The others still have what is needed.
  as_root apt-get update || [ $? = 100 ] || return
  as_root $install "$@" && return
  # If an earlier installation was broken off, apt installs nothing more until that one is finished: dpkg configures
  # what it had unpacked, then apt installs what these packages need, and reinstalls those that were being unpacked.
  as_root dpkg --configure -a || true
  as_root $install --fix-broken || true
  as_root $install --reinstall \
    $(dpkg-query -W -f '${db:Status-Eflag} ${binary:Package}\n' | sed -n 's/^reinstreq //p') || true
  # apt also fails if it has installed these packages, but another one of the system is broken.
  as_root $install "$@" $(backported "$@") || [ -z "$(missing "$@")" ]
}

# removed_by COMMAND...: prints the packages that this command of apt would remove.
removed_by() { "$@" --simulate 2>/dev/null | sed -n 's/^Remv \([^ ]*\).*/\1/p' | sort; }

# fail_to_install PACKAGE...: says why install_packages has failed.
fail_to_install() {
  local command removed upgrade='apt-get full-upgrade'
  command=$(echo apt-get install --no-install-recommends "$@" $(backported "$@"))
  removed=$(removed_by $command) || true
  [ -n "$removed" ] || fail "The packages could not be installed: see $BUILD/install.log"
  # New versions of libraries often have other names. So if the system's updates would remove some of the same packages,
  # these are only in the way because the updates aren't installed yet.
  [ -z "$(comm -12 <(echo "$removed") <(removed_by $upgrade))" ] ||
    fail "The packages need newer libraries than this system has. Install its updates first: ${SUDO:+$SUDO }$upgrade"
  fail "That would remove other packages: $(xargs <<<"$removed")
To allow it, run: ${SUDO:+$SUDO }$command"
}

# install_missing [PACKAGE...]: installs these packages and those of Tools/packages.txt, if they are missing. It also
# chooses the compiler, and makes the rest of the script use the system's tools and libraries.
install_missing() {
  command -v dpkg-query >/dev/null || { say "This is no Debian: what Tools/packages.txt lists must be there."; return; }
  # The user's variables may name other tools and libraries, as those of conda do. The build and the game need the
  # system's own.
  PATH=/usr/bin:/bin:$PATH
  unset "${!CMAKE_@}" "${!PKG_CONFIG@}" CPATH CPLUS_INCLUDE_PATH LDFLAGS LD_LIBRARY_PATH
  local clang curl missing
  # An installed compiler is kept even if there is a newer one, so that nothing must be built again.
  clang=$(installed | newest_clang) ||
    { as_root apt-get update; clang=$(apt-cache search --names-only '^clang-[0-9]+$' | newest_clang); } \
      >"$BUILD/install.log" 2>&1 ||
    fail "No clang from 16 on could be found (see $BUILD/install.log): what Tools/packages.txt lists must be there"
  CXX=clang++-$clang
  # libcurl's headers come in several kinds that exclude each other. Any will do, so the installed one is kept.
  curl=$(installed | grep -x 'libcurl4-.*-dev') || curl=libcurl4-openssl-dev
  missing=$(missing $(sed "s/#.*//; s/-N/-$clang/g; s/libcurl4-openssl-dev/$curl/" "$ROOT/Tools/packages.txt") "$@")
  [ -n "$missing" ] || return 0
  # On Debian 12, libsdl2-mixer-dev needs one of two kinds of JACK that exclude each other. apt would choose the first,
  # even if the second is installed.
  [ -n "$(missing libjack-jackd2-0)" ] || missing=${missing/libsdl2-mixer/libjack-jackd2-dev libsdl2-mixer}
  say "Installing $missing"
  # The system may be installing updates. Then try again, for ten minutes at most. apt's own option to wait isn't
  # enough, since apt doesn't wait for another program's downloads.
  local tries=30
  until install_packages $missing >"$BUILD/install.log" 2>&1; do
    ((--tries)) && grep -q 'Could not get lock' "$BUILD/install.log" || fail_to_install $missing
    say "The system is installing something else; trying again in 20 seconds"
    sleep 20
  done
}

# Prints the libraries that the installed headers belong to, such as libsimdjson14. When programs must be built anew for
# a library, Debian renames it. Other distributions print nothing.
libraries() {
  dpkg-query -W -f '${Depends}, ' $(grep -o '[^ ]*-dev' "$ROOT/Tools/packages.txt") 2>/dev/null |
    grep -o '\blib[^ ,]*' | grep -v -- -dev || true
}

# Filters the output of the build tools. Only the compiler's messages remain, and on a terminal the progress.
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
  local texts=("$help/$command.txt")
  # The commands that start the game share its options.
  case $command in run | look) texts+=("$help/options.txt") ;; esac
  shift
  for argument; do
    case $argument in
      --help | -h) cat "${texts[@]}" && exit ;;
      --*) grep -qF -- "  $argument " "${texts[@]}" ||
        fail "$argument is no option; ./$command --help tells what it takes" ;;
    esac
  done
}

# build [TARGET...]
build() {
  mkdir -p "$BUILD"
  # Two builds at once would spoil each other. The lock is on the folder, since network drives may refuse to lock files.
  exec 9<"$BUILD"
  flock -n 9 || { say "Waiting for the build in another terminal"; flock 9; }
  install_missing
  # A build folder is set up again after a change of
  # - its path, since it would otherwise build the sources of the checkout that it was copied from;
  # - the compiler or the C++ library that it chooses, since precompiled headers fit no other;
  # - CMake's version, which tells of a new Debian: its libraries may be in other folders;
  # - the libraries, since the files of a new one may be older than the build, which then seems up to date;
  # - the presets.
  local kind="$ROOT $("$CXX" -v 2>&1 | grep -vi candidate; cmake --version; libraries) $(cat "$ROOT/CMakePresets.json")"
  if [ "$kind" != "$(cat "$BUILD/kind.txt" 2>/dev/null)" ]; then
    say "Preparing the $PRESET build; the first one takes a few minutes"
    # If CMake fails or is stopped, the folder must be set up again, even for its former presets.
    rm -f "$BUILD/kind.txt"
    cmake --fresh -S "$ROOT" --preset "$PRESET" >"$BUILD/configure.log" 2>&1 ||
      fail "The build could not be prepared: see $BUILD/configure.log"
    echo "$kind" >"$BUILD/kind.txt"
  fi
  # A system upgrade may bring newer headers whose files are older than the build, so ninja doesn't notice them. But the
  # compiler refuses a precompiled header that contains their former versions. If that is deleted, ninja makes it and
  # everything built with it anew.
  local precompiled
  for precompiled in "$BUILD"/CMakeFiles/*/*.pch; do
    [[ $("$CXX" -cc1 -x c++ -verify-pch "$precompiled" 2>&1) != *'has been modified'* ]] || rm -f "$precompiled"
  done
  say "Building"
  NINJA_STATUS='[%f/%t] ' ninja -C "$BUILD" -j "$JOBS" -k 8 "$@" 2>&1 | plain_lines >&2 ||
    fail "The build failed: the compiler says why above. If it says nothing or 'Killed', memory ran out: try JOBS=1 $0"
  exec 9<&-
}
