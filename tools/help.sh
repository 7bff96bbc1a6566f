# With --help a script prints the remark at its head, and ends.
if [ "${1:-}" = --help ] || [ "${1:-}" = -h ]; then
    cd "$OLDPWD" # where the script was called: $0 counts from there
    sed -n '2,/^[^#]/s/^# //p' "$0"
    exit
fi
