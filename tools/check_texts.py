"""Names the text keys that the sources, the sample tables and the error codes use and that have no English text, those
that have two, and where another language lacks a text or one of its placeholders."""
import json
import pathlib
import re
import sys

# A key begins so. What is left out are pictures, effects and other names of the same shape.
FAMILIES = re.compile(
    "(ACHIEVEMENT|BASE|BATTLE_(STAT|UI)|CHAT|CITY|COMMANDER|COMMON|COMMOM|CONNECT|DUMMY_UI|E|EQUIPMENT|ERROR|FIELD"
    "|GUILD|HERO|INVENTORY|ITEM|LOADING|LOGIN|MAIL|MISSION|MONSTER|RAID_EVENT|SHOP|UI|USER_BLOCK)_")
NO_TEXTS = re.compile(
    "COMMANDER_EQUIP_PACKAGE|FIELD_OBJECT$|GUILD_SEIGE_WAR$|MAIL_(ICON|TITLE)_|MAINBOTTOM|UI_FIXED_NOTIFICATION$|.*_$")
KEY = re.compile(r"[A-Z][A-Z0-9]*(_[A-Z0-9]+)+")
PLACEHOLDER = re.compile(r"\{.*?\}|<.*?>|\[[0-9A-Fa-f]{6}\]|\[-\]|\\n")


def texts(language):
    known = {}
    for folder in ("assets/resources/qdt", "assets/pack/qdt"):
        for english in pathlib.Path(folder, "language/eng").iterdir():  # the client asks for these files in any language
            file = pathlib.Path(folder, "language", language, english.name)
            for number, line in enumerate(file.read_text().splitlines() if file.exists() else (), 1):
                if "\t" in line and not line.startswith("KEY\t"):
                    key, text = line.split("\t")[:2]
                    known.setdefault(key, []).append((f"{file}:{number}", sorted(PLACEHOLDER.findall(text))))
    return known


def differences(english, other, language):
    for key in sorted(english.keys() | other.keys()):
        (place, asked), (otherPlace, has) = (known.get(key, [("", None)])[0] for known in (english, other))
        if asked is None or has is None:
            yield f"{place or otherPlace}: {key} has no text in {'eng' if asked is None else language}"
        elif asked != has:
            yield f"{otherPlace}: {key} has the placeholders {has}, in English {asked}"


def in_sources():
    tables = set(json.loads(pathlib.Path("schema/tables.json").read_text()))
    for file in pathlib.Path("src").rglob("*.*"):
        for number, line in enumerate(file.read_text().splitlines(), 1):
            if line.lstrip().startswith("//"):
                continue
            for key in re.findall(r'"([A-Z][A-Z0-9_]+)"', line):
                if FAMILIES.match(key) and not NO_TEXTS.match(key) and key not in tables:
                    yield key, f"{file}:{number}"


def in_tables():
    enums = json.loads(pathlib.Path("schema/enums.json").read_text())
    members = {name for enum in enums.values() for name in enum["members"]}
    for file in pathlib.Path("assets/tables").iterdir():
        section, is_header, columns = "", False, []
        for number, line in enumerate(file.read_text().splitlines(), 1):
            if line.startswith("["):
                section, is_header = line, line != "[CONST]"
            elif is_header:
                is_header, columns = False, line.split()
            elif section != "[CONST]":
                for column, word in zip(columns, line.split()):
                    isPicture = "Sprite" in column or column == "EffectKey" or word.startswith("SPR_")
                    if KEY.fullmatch(word) and word not in members and not isPicture:
                        yield word, f"{file}:{number}"


def in_error_codes():
    for key in json.loads(pathlib.Path("schema/error_codes.json").read_text()):
        yield key, "schema/error_codes.json"


known, missing = texts("eng"), {}
for source in (in_sources, in_tables, in_error_codes):
    for key, place in source():
        if key not in known:
            missing.setdefault(key, place)
for key, place in sorted(missing.items()):
    print(f"{place}: {key} has no English text")
faults = []
for language in sorted(folder.name for folder in pathlib.Path("assets/pack/qdt/language").iterdir()):
    translated = texts(language)
    for key, places in sorted(translated.items()):
        if len(places) > 1:
            faults.append(f"{places[1][0]}: {key} has a text in {places[0][0]}, too")
    faults += differences(known, translated, language)
print(*faults, sep="\n", end="\n" if faults else "")
sys.exit(bool(missing or faults))
