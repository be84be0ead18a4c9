# What ./play, ./check and ./bench share: the packages that the machine lacks, the icons, and a build.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

# provide "PACKAGE, PACKAGE (>= VERSION) | OTHER, ...": installs what the machine lacks, of a choice the first that fits.
# Packages that are in the way go only if the player agrees.
provide() {
  local packages="dpkg-dev, $1" missing          # it has dpkg-checkbuilddeps
  ! missing=$(LC_ALL=C dpkg-checkbuilddeps -I -d "$packages" /dev/null 2>&1) || return 0
  missing=$(sed -n 's/.*dependencies: //p' <<<"$missing")
  echo "Installing Debian packages: ${missing:-$packages}"
  local root=()
  [ "$(id -u)" = 0 ] || root=(sudo)
  "${root[@]}" apt-get -q update || return

  local satisfy=(apt-get -q satisfy --no-install-recommends "$packages")
  local agreed=(-y --no-remove) removed
  # Where nothing fits, the installation itself says what is missing.
  removed=$("${satisfy[@]}" --simulate 2>/dev/null | sed -n 's/^Remv \([^ ]*\).*/\1/p' | paste -sd ' ') || true
  if [ "$removed" ]; then
    echo "They take the place of packages that you have, which would be removed: $removed"
    [ -t 0 ] || { echo "Nothing was installed: start this in a terminal, where you can agree" >&2; return 1; }
    agreed=()
  fi
  "${root[@]}" env DEBIAN_FRONTEND=noninteractive "${satisfy[@]}" "${agreed[@]}"
}

install_packages() {
  provide "$(sed 's/#.*//; /^ *$/d' packages.txt | paste -sd ,)"
}

# The set of icons, kept for all build folders; content/CMakeLists.txt looks for it there.
if [ -z "${XDG_CACHE_HOME:-}${HOME:-}" ]; then
  echo "HOME is not set: the build keeps the icons of the game below it" >&2
  exit 1
fi
icon_version=1.2.4
icon_sum=f5758efb34d91c4f50b941f355f16ee73938625e5996fabc25171288404460a4
icon_set=${XDG_CACHE_HOME:-$HOME/.cache}/vextrum-world/game-icons-$icon_version.json

# fetch_icons SCRATCH_FOLDER. Debian's npm conflicts with other Node.js packages, so it is installed only for want of one.
fetch_icons() (
  cd "$1" || exit
  command -v npm >/dev/null || provide npm || exit
  timeout 120 npm pack --silent --fetch-retries=0 "@iconify-json/game-icons@$icon_version" >/dev/null 2>&1 || exit
  echo "$icon_sum iconify-json-game-icons-$icon_version.tgz" | sha256sum --check --status || exit
  tar xzf ./*.tgz package/icons.json || exit
  mkdir -p "$(dirname "$icon_set")" && cp package/icons.json "$icon_set.$$" && mv "$icon_set.$$" "$icon_set"
)

provide_icons() {
  [ ! -f "$icon_set" ] || return 0
  local scratch
  scratch=$(mktemp -d)
  fetch_icons "$scratch" ||
    echo "Warning: the icons could not be fetched, so figures show as letters. The next build tries again." >&2
  rm -rf "$scratch"
}

# build FOLDER TARGET... : also makes the folder. With CI=true warnings become errors in it, and stay so without it, since
# each change would compile everything anew. A compiler may take 2 GB, which limits how many run at once.
build() {
  local folder=$1; shift
  local memory=$(($(sed -n 's/^MemAvailable: *\([0-9]*\).*/\1/p' /proc/meminfo) / 2000000 + 1))
  local jobs=$(($(nproc) < memory ? $(nproc) : memory))
  local quiet=()
  [ -t 1 ] || quiet=(--quiet)
  provide_icons
  local strict=VEXTRUM_STRICT:BOOL
  { [ -f "$folder/build.ninja" ] && grep -q "^$strict=${CI:-.*}$" "$folder/CMakeCache.txt"; } ||
    cmake -S . -B "$folder" -G Ninja "-D$strict=${CI:-OFF}" "${options[@]}"
  echo "Building in $folder"
  ninja -C "$folder" -j "$jobs" "${quiet[@]}" "$@"
}
options=()
