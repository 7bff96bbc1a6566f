"""Stops the build at a file that is no valid JSON, and names the line: the programs that read it could not.
usage: check_json.py FILE ..."""
import json, os, sys

ROOT = os.path.dirname(os.path.dirname(os.path.abspath(__file__)))

for path in sys.argv[1:]:
    try:
        json.load(open(path, encoding='utf-8'))
    except json.JSONDecodeError as why:
        sys.exit(f'{os.path.relpath(path, ROOT)}:{why.lineno}: {why.msg}')
