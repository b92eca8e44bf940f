# Sourced by ./run, ./test and ./bench/run. $PRESET is the CMake preset that they build.

set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

install_packages() {
    local missing as_root=
    mapfile -t missing < <(comm -23 \
        <(sed 's/ *#.*//; /^$/d' packages.txt | sort) \
        <(dpkg-query -W -f='${db:Status-Status} ${Package}\n' | sed -n 's/^installed //p' | sort))
    [ ${#missing[@]} -gt 0 ] || return 0

    echo "Installing: ${missing[*]}"
    if [ "$(id -u)" != 0 ]; then
        as_root=sudo
        if ! command -v sudo > /dev/null || ! sudo true; then
            echo "You can't use sudo here. Have an administrator install the packages, then start this again:" >&2
            echo "    apt-get install --no-install-recommends ${missing[*]}" >&2
            exit 1
        fi
    fi
    $as_root apt-get update -q
    $as_root env DEBIAN_FRONTEND=noninteractive apt-get install -q -y --no-install-recommends "${missing[@]}"
}

# Builds the named targets, or everything.
build() {
    [ -f "build/$PRESET/build.ninja" ] || cmake --preset "$PRESET"
    cmake --build --preset "$PRESET" --target "${@:-all}"
}
