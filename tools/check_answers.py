"""Names the requests that the client sends and the small game server of ./run doesn't answer. Those that peer/README.md names have a reason."""
import pathlib
import re
import sys

requests = {file: file.read_text() for file in sorted(pathlib.Path("src/requests").glob("*.cpp"))}
others = " ".join(file.read_text() for file in pathlib.Path("src").rglob("*.*") if "src/requests/" not in str(file))
answered = set()
for name in ("Answers.def", "GameAnswers.cpp"):  # the second has the logins
    answered.update(re.findall(r"\w+_REQ", pathlib.Path("peer", name).read_text()))


def sent():  # with the function that sends it, if anybody calls that
    called = set(re.findall(r"\w+", others))
    for text in requests.values():
        called.update(re.findall(r"(?<!SendHandle::)\b\w+(?=\()", text))
    for text in requests.values():
        function = ""
        for line in text.splitlines():
            if begun := re.match(r"\w+ SendHandle::(\w+)\(", line):
                function = begun[1]
            for request in re.findall(r"request::(GS_\w+_REQ)", line):
                if function in called:
                    yield request


wanted = set(sent())
excused = set(re.findall(r"`(GS_\w+_REQ)`", pathlib.Path("peer/README.md").read_text().split("## What it refuses")[-1]))
for request in sorted(wanted - answered - excused):
    print(f"{request} is refused: answer it in peer/, or give the reason in peer/README.md")
for request in sorted(excused - (wanted - answered)):
    print(f"{request} is answered or never sent: take it out of peer/README.md")
sys.exit(wanted - answered != excused)
