# Sourced by ./test and ./run: installs what is missing, configures and builds.
# Needs $PRESET, the CMake preset to build; $TARGET may name the only thing to build.

set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

mapfile -t missing < <(comm -23 \
    <(sed 's/ *#.*//; /^$/d' packages.txt | sort) \
    <(dpkg-query -W -f='${db:Status-Status} ${Package}\n' | sed -n 's/^installed //p' | sort))
if [ ${#missing[@]} -gt 0 ]; then
    echo "Installing: ${missing[*]}"
    as_root=
    [ "$(id -u)" = 0 ] || as_root=sudo
    $as_root apt-get update -q
    $as_root env DEBIAN_FRONTEND=noninteractive apt-get install -q -y --no-install-recommends "${missing[@]}"
fi

[ -f "build/$PRESET/build.ninja" ] || cmake --preset "$PRESET"
cmake --build --preset "$PRESET" --target "${TARGET:-all}"
