#!/usr/bin/env python3
"""Finds files that use a standard header and neither include it nor a header of ours that does.

The compiler doesn't notice, since the build precompiles these headers for every file.
"""
import pathlib
import re
import subprocess
import sys

NAMES = {
    "algorithm": r"(ranges::(?!views\b|size\b|empty\b)\w+|(all|any|none)_of|clamp|copy|count|equal|fill|find|generate"
                 r"|(lower|upper)_bound|max|max_element|min|min_element|minmax|remove|replace|reverse|rotate|shuffle|sort"
                 r"|stable_sort|transform|unique)(_if|_n)?\(",
    "chrono": r"chrono::",
    "cmath": r"(abs|atan2?|ceil|cos|exp|floor|fmod|hypot|is(finite|inf|nan)|l?l?round|log(2|10)?|pow|sin|sqrt|tan|trunc)\(",
    "filesystem": r"filesystem::",
    "functional": r"(c?ref|function|greater|hash|invoke|less|plus)\b",
    "map": r"(multi)?map\b",
    "memory": r"(enable_shared_from_this|make_(shared|unique)|(shared|unique|weak)_ptr|static_pointer_cast)\b",
    "optional": r"(make_optional|nullopt|optional)\b",
    "span": r"span\b",
    "string": r"(string|to_string|u16string|u32string)\b",
    "vector": r"vector\b",
}
FOLDERS = "src/", "", "tests/", "tests/walks/", "data/"

precompiled = re.search(r"set\(headers (.*?)\$", pathlib.Path("CMakeLists.txt").read_text(), re.DOTALL)[1]
if unknown := set(re.findall(r"<(\w+)>", precompiled)) - set(NAMES):
    sys.exit(f"{sys.argv[0]} must know the names of precompiled headers: {', '.join(unknown)}")

listed = subprocess.run(["git", "ls-files", "*.cpp", "*.h"], capture_output=True, text=True, check=True).stdout.split()
files = {name: re.sub(r"//.*", "", pathlib.Path(name).read_text()) for name in listed}


def included(name, seen):
    """The standard headers that the file or one of its headers includes."""
    seen.add(name)
    found = set(re.findall(r"#include <(\w+)>", files[name]))
    for header in re.findall(r'#include "(.*)"', files[name]):
        path = next((folder + header for folder in FOLDERS if folder + header in files), None)
        if path and path not in seen:
            found |= included(path, seen)
    return found


missing = [
    f"{name} uses std::{use[0]} without <{header}>"
    for name, text in files.items()
    for header in sorted(NAMES.keys() - included(name, set()))
    if (use := re.search(rf"(?<=std::){NAMES[header]}", text))
]
sys.exit("\n".join(missing) or None)
