# Sourced by ./test and ./run: installs what is missing, configures and builds.
# Needs $PRESET, the CMake preset to build.

set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

missing=()
for package in $(sed 's/#.*//' packages.txt); do
    dpkg-query -W -f='${Status}\n' "$package" 2>/dev/null | grep -q '^install ok installed$' || missing+=("$package")
done
if [ ${#missing[@]} -gt 0 ]; then
    echo "Installing: ${missing[*]}"
    as_root=
    [ "$(id -u)" = 0 ] || as_root=sudo
    $as_root apt-get update -q
    $as_root env DEBIAN_FRONTEND=noninteractive apt-get install -q -y --no-install-recommends "${missing[@]}"
fi

[ -f "build/$PRESET/build.ninja" ] || cmake --preset "$PRESET"
cmake --build --preset "$PRESET"
