# Shared by ./run, ./test and ./bench: installs what is missing and builds. Sourced by bash.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

# What the game is built with and from; the second list is for tests, the third for benchmarks.
packages_game="clang-19 lld-19 libclang-rt-19-dev cmake ninja-build ccache
    libcurl4-openssl-dev ca-certificates
    libsdl2-dev libsdl2-image-dev libepoxy-dev libegl-dev libegl-mesa0 libgl1-mesa-dri
    libbrotli-dev libpugixml-dev libssl-dev libzip-dev zlib1g-dev"
packages_test="libgtest-dev clang-format-19 clang-tidy-19"
packages_bench="libabsl-dev"

install_packages() {
    local installed missing="" package
    installed=$(dpkg-query -W -f '${Package} ${db:Status-Status}\n' "$@" 2>/dev/null || true)
    for package in "$@"; do
        grep -q "^$package installed" <<<"$installed" || missing="$missing $package"
    done
    [ -n "$missing" ] || return 0
    echo "Installing$missing"
    local sudo=""
    [ "$(id -u)" = 0 ] || sudo=sudo
    $sudo apt-get update -qq
    # shellcheck disable=SC2086
    $sudo env DEBIAN_FRONTEND=noninteractive apt-get install -qq -y --no-install-recommends $missing >/dev/null
}

# build PRESET [TARGET...]: says nothing while all goes well and little is to do.
build() {
    local preset=$1
    shift
    [ -e "build/$preset/build.ninja" ] || cmake --preset "$preset" >"build-$preset.log" || { cat "build-$preset.log"; rm "build-$preset.log"; exit 1; }
    rm -f "build-$preset.log"
    NINJA_STATUS="[%f/%t] " ninja -C "build/$preset" ${NINJA_FLAGS:-} "$@" | { grep -v -e "^ninja: " -e "Re-checking globbed" || true; }
}
