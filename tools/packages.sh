# need GROUP...: installs the Debian packages of these groups that are missing; asks for rights only then.
packages_build="g++ cmake ninja-build pkg-config ccache mold python3 librsvg2-dev libsdl2-dev libx11-dev libcairo2-dev libfreetype-dev
  libharfbuzz-dev libcurl4-openssl-dev libpng-dev libjpeg62-turbo-dev libmpg123-dev libdav1d-dev libsodium-dev
  zlib1g-dev libsimdjson-dev libssl-dev ca-certificates fonts-dejavu-core
  libdecor-0-plugin-1-cairo" # the last one: the frame of the window on Wayland
[ "$(uname -m)" != aarch64 ] || packages_build+=" libsimde-dev"
packages_check="doctest-dev libpixman-1-dev"
packages_fonts="fonts-noto-cjk fonts-noto-core fonts-symbola" # 135 MB: names in Chinese, Japanese, Korean, Thai, Hindi, and emoji
packages_film="ffmpeg" # only for assets/film/make
packages_fuzz="clang libclang-rt-dev"
packages_desktop="xserver-xorg-core xserver-xorg-video-dummy openbox sway wl-clipboard xdotool wmctrl x11-utils
  x11-xserver-utils xclip imagemagick dbus ibus ibus-anthy" # only for tests/desktop/run

need() {
    local group list name installed missing=()
    for group in "$@"; do
        list=packages_$group
        # One query for all: each reads the whole list of packages, which takes a slow machine a tenth of a second.
        installed=$(dpkg-query -W -f='${db:Status-Status}:${Package} ' ${!list} 2>/dev/null) || true
        for name in ${!list}; do
            [[ " $installed" = *" installed:$name "* ]] || missing+=("$name")
        done
    done
    [ ${#missing[@]} = 0 ] && return
    echo "Installing: ${missing[*]}"
    local apt=(env DEBIAN_FRONTEND=noninteractive apt-get -qq)  # behind sudo, which passes no variables on
    [ "$(id -u)" = 0 ] || apt=(sudo "${apt[@]}")
    if ! { "${apt[@]}" update && "${apt[@]}" install -y --no-install-recommends -o APT::Status-Fd=1 "${missing[@]}"; } | progress; then
        echo "These Debian packages could not be installed: ${missing[*]}" >&2
        exit 1
    fi
}

# Shows on a terminal how far apt-get is. It writes dlstatus:NUMBER:PERCENT:WHAT, then pmstatus:PACKAGE:PERCENT:WHAT.
progress() {
    local kind percent
    while IFS=: read -r kind _ percent _; do
        [ -t 1 ] || continue
        case $kind in
            dlstatus) printf '\r%3d %% fetched  ' "${percent%.*}" ;;
            pmstatus) printf '\r%3d %% installed' "${percent%.*}" ;;
        esac
    done
    [ ! -t 1 ] || echo
}
