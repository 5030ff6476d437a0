# Sourced by ./play, ./test, ./bench and .ci/run: `build` installs missing packages, then builds.

set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

compiler=clang++-19

say() { echo "== $*"; }

install_packages() {
    local installed missing as_root=()
    installed=$(dpkg-query -W -f='${db:Status-Status} ${Package}\n' $(<cmake/packages.txt) 2>/dev/null) || true
    missing=$(sed -n 's/^installed //p' <<<"$installed" | grep -vxFf - cmake/packages.txt | xargs) || true
    [ -n "$missing" ] || return 0

    say "Installing $missing"
    if [ "$(id -u)" != 0 ]; then
        command -v sudo >/dev/null && sudo true || {
            echo "Only root can install packages. Run this as root, then try again:" >&2
            echo "  apt-get install --no-install-recommends $missing" >&2
            exit 1
        }
        as_root=(sudo)
    fi
    # Go on if the update fails, maybe only for an unrelated repository, but not after Ctrl+C.
    "${as_root[@]}" apt-get update -q || [ $? != 130 ]
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive \
        apt-get install -qy --no-install-recommends -o DPkg::Lock::Timeout=600 $missing
}

# build FOLDER "CMAKE OPTIONS" [TARGET...]: runs CMake only for a new folder. After that, ninja itself notices new files
# and changed CMake files.
build() {
    local folder=build/$1 options=$2
    shift 2
    install_packages
    local lock cache=$folder/CMakeCache.txt
    mkdir -p build
    exec {lock}>"$folder.lock"
    flock -n "$lock" || { say "Waiting for another build of $folder"; flock "$lock"; }
    # Delete a build that another compiler made, or that was made before the checkout was moved.
    grep -qsE "^CMAKE_CXX_COMPILER:.*[/=]${compiler//+/\\+}$" "$cache" &&
        [ "$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$cache")" -ef . ] || rm -rf "$folder"
    if [ ! -f "$folder/build.ninja" ]; then
        [[ $PWD != *[][\#\;\"\$\\\<\>]* ]] || {
            say "CMake can't build in $PWD: rename the folder so that its path has none of [ ] # ; \" \$ \\ < >" >&2
            exit 1
        }
        say "Configuring $folder"
        cmake -S . -B "$folder" -G Ninja -DCMAKE_CXX_COMPILER=$compiler $options --log-level=WARNING
    fi
    say "Building $folder"
    # The load limit lets several builds share the machine.
    local run=(ninja -C "$folder" -j "${JOBS:-$(nproc)}" -l $(($(nproc) * 2))) own units
    # Compile uncommitted files first: after a change to a widely used header, their errors would otherwise come last.
    own=$(git status --porcelain -uall --no-renames 2>/dev/null | cut -c4- | grep '\.cpp$') || true
    if [ -n "$own" ]; then
        "${run[@]}" --quiet build.ninja # makes ninja notice new files
        units=$(ninja -C "$folder" -t inputs "$@" | grep '/joined/.*cpp$' |
            xargs grep -lFe "$own" | sed 's/$/^/') || true
        [ -z "$units" ] || "${run[@]}" $units
    fi
    "${run[@]}" "$@"
    exec {lock}>&- # releases it: the game would inherit it
}
