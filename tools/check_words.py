"""Names words of the text view that have no German ones, and lines of terminal/words/ that nobody uses."""
import pathlib
import re
import sys

TEXT = r'"((?:[^"\\\n]|\\.)*)"'
SPOKEN = re.compile(r".*[a-z]{3}.* .*\w.*|[A-Z][a-z]+:?")
NO_WORDS = {  # names of things and windows
    "Chat", "Director", "Discount", "Fight", "Japan", "Joint attack", "Place it", "Plot", "Speed up", "To the field",
    "Toast", "Your scouts", "Your squads", "Your supplies", "client FOLDER CONTENT_ROOT GAME_PORT\\n",
    "close the menu", "full price",
    # what the phone tells the game
    "Google", "Init", "Initialize", "Logout", "Withdraw", "an advertiser's name for it", "refused for good",
    "the platform doesn't answer", "the player has read it", "token of a phone"}


def read(folder, others=frozenset()):
    files = [file for file in pathlib.Path(folder).rglob("*") if file.suffix in (".h", ".cpp")]
    return "".join(file.read_text() for file in files if not others & set(file.parts))


view = read("terminal", {"words", "ClientChanges.cpp"})  # the last one speaks to developers
view = re.sub(r"^\s*//.*|^#include.*|(?<=[;,{}]) +//.*", "", view, flags=re.M)
view = re.sub(r'"\s*\n\s*"', "", view)
texts = {text.replace('\\"', '"') for text in re.findall(TEXT, view)}
said = {text.replace('\\"', '"') for text in re.findall(r"\b(?:Said|Within|Mark)\(" + TEXT, view)}
said |= {text for text in texts if SPOKEN.fullmatch(text)}
sprites = pathlib.Path("assets/tables/CLIENT_SPRITE_INFO.txt").read_text()
pictures = re.findall(r'^SPR_(?!HERO_|COMMON_TOP_RANK_)\S+ +"?([^"\n]+)', sprites, re.M)
said |= {text[0].upper() + text[1:] for text in pictures}

names = set(re.findall(r"\w+", read("src") + read("terminal"))) | texts
german, faults = set(), []
for file in sorted(pathlib.Path("terminal/words").glob("*.txt")):
    for number, line in enumerate(file.read_text().splitlines(), 1):
        hasKey = file.stem not in ("names", "phone", "sentences")
        key, _, words = line.partition(":") if hasKey else ("", "", line)
        english = words.partition(" = ")[0].strip()
        german.add(english)
        isUsed = all({part, part.rstrip("0123456789")} & names for part in key.split(".") if part)
        if line and line[0] != "#" and not (isUsed if hasKey else english in texts or file.stem == "names"):
            faults.append(f"{file}:{number}: nobody uses this: {line}")
faults += [f"no German words: {text}" for text in sorted(said - german - NO_WORDS)]
print(*faults, sep="\n", end="\n" if faults else "")
sys.exit(bool(faults))
