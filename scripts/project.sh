# What ./play, ./check and ./bench share: the packages that the machine lacks, and a build.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

install_packages() {
  local missing
  missing=$(comm -23 <(sed 's/#.*//' packages.txt | xargs -n1 | sort -u) \
                     <(dpkg-query -W -f '${db:Status-Status} ${Package}\n' | sed -n 's/^installed //p' | sort -u))
  [ -n "$missing" ] || return 0
  echo "Installing Debian packages:" $missing
  local root=()
  [ "$(id -u)" = 0 ] || root=(sudo)
  "${root[@]}" apt-get -q update
  "${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get -qy install --no-install-recommends $missing
}

# build FOLDER TARGET... : also makes the folder; with CI=true warnings are errors in it.
# A compiler may take 2 GB, which limits how many run at once.
build() {
  local folder=$1; shift
  local memory=$(($(sed -n 's/^MemAvailable: *\([0-9]*\).*/\1/p' /proc/meminfo) / 2000000 + 1))
  local jobs=$(($(nproc) < memory ? $(nproc) : memory))
  local quiet=()
  [ -t 1 ] || quiet=(--quiet)
  [ -f "$folder/build.ninja" ] || cmake -S . -B "$folder" -G Ninja -DVEXTRUM_STRICT="${CI:-OFF}" "${options[@]}"
  echo "Building in $folder"
  ninja -C "$folder" -j "$jobs" "${quiet[@]}" "$@"
}
options=()
