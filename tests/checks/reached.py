"""All that lies outside of a folder developer/ serves the players' game: the program, what makes its art, or a template
leads to it."""
import re
import sys
from pathlib import Path

sources = {path.relative_to("src").as_posix(): path.read_text()
           for path in Path("src").rglob("*.*") if path.suffix in (".h", ".cpp") and "developer" not in path.parts}
data = {path.relative_to("data").with_suffix("").as_posix(): path.read_text()
        for path in Path("data").rglob("*.json") if "developer" not in path.parts}


def without_developers(code):
    return re.sub(r"#ifdef DEVELOPER.*?#(else|endif)", "", code, flags=re.S)


def implementations(header):
    """Who has the header's name, and who includes it first."""
    stem = header.removesuffix(".h")
    return [name for name, code in sources.items() if name.endswith(".cpp") and
            (re.fullmatch(re.escape(stem) + r"(\.\w+)?\.cpp", name) or
             (re.findall(r'#include "(.*?)"', code) or [""])[0] == header)]


components = {component: name for name, code in sources.items()
              for component in re.findall(r"^COMPONENT\((\w+)\)", code, re.M)}
reached, due = set(), ["app/Main.cpp"]
for recipe in Path("art").rglob("*.cpp"):
    due += [header for header in re.findall(r'#include "(.*?)"', recipe.read_text()) if header in sources]
while due:
    name = due.pop()
    if name in reached:
        continue
    reached.add(name)
    if name in sources:
        code = without_developers(sources[name])
        due += [header for header in re.findall(r'#include "(.*?)"', code) if header in sources]
        due += implementations(name) if name.endswith(".h") else []
    else:
        code = data[name]
        due += [components[word] for word in re.findall(r'"(\w+)": ', code) if word in components]
    for text in re.findall(r'"([\w/ ()-]+)"', code):
        if text in data:
            due.append(text)
        elif "/" in text or text[:1].isupper() or name in sources:  # a folder that is gone through
            due += [path for path in data if path.startswith(text.rstrip("/") + "/")]
        if "scenes/" + text in data:
            due.append("scenes/" + text)

lost = sorted((sources.keys() | data.keys()) - reached)
if lost:
    print("No player's game gets to these. They belong into a folder developer/, or nowhere:", *lost, sep="\n")
sys.exit(bool(lost))
