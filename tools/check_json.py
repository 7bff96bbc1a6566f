"""Stops the build at a file that is no valid JSON, and names the line: the programs that read it could not.
usage: check_json.py FILE ..."""
import json, os, sys

for path in sys.argv[1:]:
    try:
        json.load(open(path, encoding='utf-8'))
    except json.JSONDecodeError as why:
        sys.exit(f'{os.path.relpath(path, f"{sys.path[0]}/..")}:{why.lineno}: {why.msg}')
