# What ./run, ./test and ./bench share. Sourced by bash.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

if [ ! -w . ] || [ -n "$(find build -maxdepth 2 ! -writable -print -quit 2>/dev/null)" ]; then
    echo "Some of this folder belongs to another user, as after 'sudo ./run'. Please make it yours first:" >&2
    echo "sudo chown -R $(id -un) ${PWD@Q}/" >&2
    exit 1
fi
# Ninja before 1.13 cuts paths at these two, and would compile everything each time. A link hides them.
if [[ $PWD = *[\'\&]* ]]; then
    link=/var/tmp/roomfall-$UID-$(pwd | cksum | cut -d ' ' -f 1) # the home folder's path may have them, too
    ln -sfT "$PWD" "$link"
    cd "$link"
fi
# Builds hold absolute paths: where this folder was moved or copied, they begin anew. So do those from before the link.
for cache in build/*/CMakeCache.txt; do
    home=$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$cache" 2>/dev/null) || continue
    [[ $home -ef . && $home != *[\'\&]* ]] || rm -rf "${cache%/*}"
done

# The tools first, then the libraries: PACKAGE:PROOF, where the proof is a command, a header or a file of the package,
# which other systems have from elsewhere. A package without a proof holds what every desktop has in some form.
packages=(
    ca-certificates ccache:ccache clang-19:clang++-19 clang-format-19:clang-format-19 cmake:cmake
    libclang-rt-19-dev:sanitizer/asan_interface.h lld-19:ld.lld llvm-19:llvm-symbolizer ninja-build:ninja
    libabsl-dev:absl/container/flat_hash_map.h libbrotli-dev:brotli/decode.h libcurl4-openssl-dev:curl/curl.h
    libdecor-0-plugin-1-cairo # draws the title bar in GNOME
    libegl-dev:EGL/egl.h libegl-mesa0 libepoxy-dev:epoxy/egl.h libgl1-mesa-dri libgtest-dev:gtest/gtest.h
    libpugixml-dev:pugixml.hpp librecast-dev:recastnavigation/Recast.h libsdl2-dev:SDL2/SDL.h
    libsdl2-image-dev:SDL2/SDL_image.h libssl-dev:openssl/ssl.h libwayland-dev:wayland-client.h
    libx11-dev:X11/Xlib.h libzip-dev:zip.h zlib1g-dev:zlib.h
    fonts-league-spartan:/usr/share/fonts/opentype/league-spartan/LeagueSpartan-Bold.otf
    fonts-roboto-unhinted:/usr/share/fonts/truetype/roboto/unhinted/RobotoCondensed-Bold.ttf librsvg2-bin:rsvg-convert
    libbullet-dev:bullet/LinearMath/btTransform.h libharfbuzz-dev:harfbuzz/hb.h libsndfile1-dev:sndfile.h
    libunibreak-dev:linebreak.h nlohmann-json3-dev:nlohmann/json.hpp rapidjson-dev:rapidjson/document.h
)

# Prints the packages of which the proof is missing.
find_missing() {
    local package proof
    for package in "${packages[@]}"; do
        proof=${package#*:}
        case $proof in
        "$package") ;; # has none
        *.h | *.hpp) printf '#if !__has_include(<%s>)\n%s\n#endif\n' "$proof" "$package" ;;
        /*) [ -e "$proof" ] || echo "$package" ;;
        *) command -v "$proof" >/dev/null || [[ $(clang++-19 -print-prog-name="$proof") = /* ]] || echo "$package" ;;
        esac
    done 2>/dev/null |
        if command -v clang++-19 >/dev/null; then clang++-19 -E -P -std=c++20 -x c++ -; else grep -v '^#'; fi
}

# Runs apt-get as root. While another program has locked the packages, as desktops do after each login, it tries again:
# apt-get's own option to wait covers only some of the locks.
apt_get() {
    local errors blocker= as_root=
    [ "$(id -u)" = 0 ] || as_root=sudo
    until errors=$(LC_ALL=C $as_root apt-get -qq "$@" 2>&1 >/dev/null); do
        if ! [[ $errors =~ 'Could not get lock'[^$'\n']* ]]; then
            echo "$errors" >&2
            exit 1
        fi
        [ -n "$blocker" ] || echo "Waiting for another program. ${blocker:=$BASH_REMATCH}"
        sleep 1
    done
    [ -z "$errors" ] || echo "$errors" >&2 # warnings
}

install_packages() {
    local names=("${packages[@]%%:*}") missing
    dpkg --status "${names[@]}" >/dev/null 2>&1 && return
    if ! command -v apt-get >/dev/null; then
        missing=$(find_missing)
        [ -n "$missing" ] || return 0
        echo "There is no apt-get, so please install what is missing (PACKAGE OF DEBIAN:PART OF IT):" $missing >&2
        exit 1
    fi
    echo "Installing what is needed from Debian's packages"
    apt_get update
    # Waits for the disk once, at the end, and not after each file, which would double the time.
    apt_get install --yes --no-install-recommends --no-upgrade -o Dpkg::Options::=--force-unsafe-io "${names[@]}"
    sync
}

# count_fitting MOST MEGABYTES: prints how many programs of this size fit into the free memory, MOST at most. A container
# sees the memory of the whole machine, but it or a group around it has a limit of its own.
count_fitting() {
    local group files=() IFS=$'\n' # a group's name may have blanks
    for group in $(sed -n 's/^0::\|^[0-9]*:memory://p' /proc/self/cgroup 2>/dev/null); do
        until files+=(/sys/fs/cgroup{,/memory}"$group"/memory.{max,limit_in_bytes,stat}) && [ -z "$group" ]; do
            group=${group%/*}
        done
    done
    cat /proc/meminfo "${files[@]}" 2>/dev/null | awk -v most="$1" -v size="$2" '
        /^MemAvailable/ { free = $2 * 1024 }
        /^[0-9]+$/ { limit = $1 }
        /^(anon|total_rss) / { if (limit && limit - $2 < free) free = limit - $2; limit = 0 } # files give way
        END { fit = int(free / size / 1e6); print fit < 1 ? 1 : fit < most ? fit : most }'
}

# build PRESET [TARGET...]: shows its progress on a terminal, and only what went wrong in a log.
build() {
    install_packages
    [ -e "build/$1/build.ninja" ] || cmake --preset "$1" >/dev/null
    # Packages keep the dates of their files, so ninja doesn't see that an update has changed what is precompiled.
    [ -z "$(find $(grep -ohs '/usr/[^ ]*' "build/$1"/*.pch.d) -newercm "build/$1/Std.pch.sum" -print -quit 2>/dev/null)" ] ||
        touch "build/$1"/*.pch.sum
    local quiet=
    [ -t 1 ] || quiet=--quiet
    # Few compilers and linkers take more than 500 MB. When the system ends one for want of memory, nothing says why.
    ninja $quiet -j "$(count_fitting $(($(nproc) + 2)) 500)" -C "build/$1" "${@:2}"
}
