# need GROUP...: installs the Debian packages of these groups that are missing; asks for rights only then.
packages_build="g++ cmake ninja-build pkg-config ccache mold python3 librsvg2-bin libsdl2-dev libcairo2-dev libfreetype-dev
  libharfbuzz-dev libcurl4-openssl-dev libpng-dev libjpeg62-turbo-dev libmpg123-dev libdav1d-dev libsodium-dev
  zlib1g-dev libsimdjson-dev libssl-dev ca-certificates fonts-dejavu-core"
packages_check="doctest-dev libpixman-1-dev"
packages_fonts="fonts-noto-cjk fonts-noto-core fonts-symbola" # 135 MB: names in Chinese, Japanese, Korean, Thai, Hindi, and emoji
packages_film="ffmpeg" # only for assets/film/make
packages_fuzz="clang libclang-rt-14-dev"

need() {
    local group name missing=()
    for group in "$@"; do
        name=packages_$group
        for name in ${!name}; do
            dpkg-query -W -f='${Status}' "$name" 2>/dev/null | grep -q 'ok installed' || missing+=("$name")
        done
    done
    [ ${#missing[@]} = 0 ] && return
    echo "Installing: ${missing[*]}"
    local root=()
    [ "$(id -u)" = 0 ] || root=(sudo)
    if ! { "${root[@]}" apt-get update -qq && DEBIAN_FRONTEND=noninteractive "${root[@]}" apt-get install -y -qq --no-install-recommends "${missing[@]}"; } >/dev/null; then
        echo "These Debian packages could not be installed: ${missing[*]}" >&2
        exit 1
    fi
}
