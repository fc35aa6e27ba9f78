# Sourced by ./run, ./test and ./bench: installs what is missing and builds into a folder of its own.

root=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)

install_missing_packages() {
    local missing
    missing=$(comm -23 <(sort "$root/scripts/packages.txt") \
        <(dpkg-query -W -f='${db:Status-Abbrev} ${Package}\n' 2>/dev/null | sed -n 's/^ii  *//p' | sort -u))
    [ -z "$missing" ] && return
    echo "Installing:" $missing >&2
    local as_root=()
    [ "$(id -u)" -eq 0 ] || as_root=(sudo)
    "${as_root[@]}" apt-get update -qq >&2
    # shellcheck disable=SC2086
    DEBIAN_FRONTEND=noninteractive "${as_root[@]}" apt-get install -y -qq --no-install-recommends $missing >&2
}

# build FOLDER TARGETS CMAKE-OPTIONS...: quiet when there is nothing to do, the whole log when it fails.
# Two calls in a pipe build at once, so the later one waits. The lock ends with this subshell: the
# program that runs afterwards may take as long as it likes.
build() (
    local folder="$root/build/$1" targets=$2 lock
    shift 2
    mkdir -p "$folder"
    exec {lock}<"$folder"
    flock "$lock"
    { flock 9; install_missing_packages; } 9<"$root/build"  # apt-get fails beside another one
    if [ ! -f "$folder/build.ninja" ]; then
        cmake -S "$root" -B "$folder" -G Ninja "$@" >"$folder/configure.log" 2>&1 ||
            { cat "$folder/configure.log" >&2; return 1; }
    fi
    # shellcheck disable=SC2086
    if [ -t 2 ]; then
        ninja -C "$folder" $targets >&2
    else
        ninja -C "$folder" $targets >"$folder/build.log" 2>&1 || { tail -n 200 "$folder/build.log" >&2; return 1; }
    fi
)
