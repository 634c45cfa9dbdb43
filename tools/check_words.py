"""Names the text view's own words that have no German ones, and German ones that no code says (terminal/words/Said.h)."""
import collections
import pathlib
import re
import sys

TEXT = r'"((?:[^"\\\n]|\\.)*)"'
SPOKEN = re.compile(r".*[a-z]{3}.* .*\w.*|[A-Z][a-z]+:?")
NO_WORDS = {  # names of things and windows
    "Chat", "Director", "Discount", "Fight", "Japan", "Joint attack", "Place it", "Plot", "Speed up", "To the field",
    "Toast", "Your scouts", "Your squads", "Your supplies", "client FOLDER CONTENT_ROOT GAME_PORT\\n",
    "close the menu", "full price"}


def code(file):
    text = re.sub(r"^\s*//.*|^#include.*|(?<=[;,{}]) +//.*", "", pathlib.Path(file).read_text(), flags=re.M)
    return re.sub(r'"\s*\n\s*"', "", text)


known = code("terminal/words/KnownWords.cpp")
view = "".join(code(file) for file in pathlib.Path("terminal").rglob("*.cpp")
               if file.parent.name not in ("words", "phone") and file.name != "ClientChanges.cpp")  # for developers
said = re.findall(r"\b(?:Said|Within|Mark)\(" + TEXT, view)
said += [text for text in re.findall(TEXT, view) if SPOKEN.fullmatch(text)]
said += [text for text in re.findall(TEXT + r"\}", known) if re.search("[A-Za-z]", re.sub(r"\{\d\}", "", text))]

tables = code("terminal/words/GermanWords.cpp").split("kGermanNames[]")  # these come from pictures and controls
german = re.findall(r"\{" + TEXT + r",\s*" + TEXT + r"\}", tables[0])
names = re.findall(r"\{" + TEXT + ",", tables[1])
translated = {english for english, _ in german} | set(names)
sprites = pathlib.Path("assets/tables/CLIENT_SPRITE_INFO.txt").read_text()
pictures = re.findall(r'^SPR_(?!HERO_|COMMON_TOP_RANK_)\S+ +"?([^"\n]+)', sprites, re.M)
said += [text[0].upper() + text[1:] for text in pictures]
everything = set(re.findall(TEXT, known + view))

faults = [f"no German words: {text}" for text in dict.fromkeys(said) if text not in translated | NO_WORDS]
faults += [f"nobody says: {english}" for english, _ in german if english not in everything]
faults += [f"twice: {english}" for english, count in collections.Counter([e for e, _ in german] + names).items() if count > 1]
for english, words in german:
    if sorted(re.findall(r"\{\d\}", english)) != sorted(re.findall(r"\{\d\}", words)):
        faults.append(f"other placeholders: {english}")
print(*faults, sep="\n", end="\n" if faults else "")
sys.exit(bool(faults))
