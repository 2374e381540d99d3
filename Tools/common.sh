# What ./run, ./test and ./bench share. Sourced by bash.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

# The tools first, then the libraries.
packages=(
    ca-certificates ccache clang-19 clang-format-19 cmake libclang-rt-19-dev lld-19 ninja-build
    libabsl-dev libbrotli-dev libcurl4-openssl-dev libegl-dev libegl-mesa0 libepoxy-dev libgl1-mesa-dri libgtest-dev
    libpugixml-dev librecast-dev libsdl2-dev libsdl2-image-dev libssl-dev libzip-dev zlib1g-dev
    fonts-league-spartan fonts-roboto-unhinted librsvg2-bin
    libbullet-dev libharfbuzz-dev libsndfile1-dev libunibreak-dev nlohmann-json3-dev rapidjson-dev
)

install_packages() {
    dpkg --status "${packages[@]}" >/dev/null 2>&1 && return
    echo "Installing what is needed from Debian's packages"
    local as_root=
    [ "$(id -u)" = 0 ] || as_root=sudo
    $as_root apt-get update -qq
    # Waits for the disk once, at the end, and not after each file, which would double the time.
    $as_root apt-get install -qq --yes --no-install-recommends --no-upgrade -o Dpkg::Options::=--force-unsafe-io \
        "${packages[@]}" >/dev/null
    sync
}

# build PRESET [TARGET...]: shows its progress on a terminal, and only what went wrong in a log.
build() {
    install_packages
    [ -e "build/$1/build.ninja" ] || cmake --preset "$1" >/dev/null
    local quiet=
    [ -t 1 ] || quiet=--quiet
    ninja $quiet -C "build/$1" "${@:2}"
}
