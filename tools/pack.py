#!/usr/bin/env python3
"""Puts files into one, for the program to carry: pack.py OUT FOLDER [NAME=FILE ...]
The head lists "name offset size" and, for pictures that stretch, their row and column; offsets count from the end of the head."""
import json, os, sys

out, folder, *named = sys.argv[1:]
files = {n[:-4]: f'{folder}/{n}' for n in sorted(os.listdir(folder)) if n.endswith('.png')}
files.update(n.split('=', 1) for n in named)
slices = json.load(open(f'{folder}/slices.json'))
head, data = [], b''
for name, path in files.items():
    content = open(path, 'rb').read()
    s = slices.get(name)
    head.append(f'{name} {len(data)} {len(content)}' + (f' {s["row"]} {s["column"]}' if s else ''))
    data += content
open(out, 'wb').write(('\n'.join(head) + '\n\n').encode() + data)
