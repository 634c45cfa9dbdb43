"""Fails when two files define a type of the same name in the same namespace. The linker merges their functions without a
word, and one file then works on the other's type. A namespace without a name, or another name, keeps them apart."""
import collections
import pathlib
import re
import sys

TOKEN = re.compile(
    r'//[^\n]*|/\*.*?\*/|R"(?P<mark>[^(\s]*)\(.*?\)(?P=mark)"|"(?:\\.|[^"\\\n])*"|(?<!\w)\'(?:\\.|[^\'\\\n])+\''
    r'|^[ \t]*#(?:\\\n|[^\n])*|[{};]', re.S | re.M)
SCOPE = re.compile(r'(?:inline\s+)?namespace\b\s*([\w:]*)$')
TYPE = re.compile(r'\b(?:class|struct|union|enum)\s+(?:class\s+|struct\s+)?(?:alignas\([^)]*\)\s*|\[\[.*?\]\]\s*)*'
                  r'([A-Za-z_][\w:]*(?:\s*<[^{}]*>)?)\s*(?:final\s*)?(?::(?!:).*)?$', re.S)
TEMPLATE = re.compile(r'template\s*<(?:[^<>]|<(?:[^<>]|<[^<>]*>)*>)*>')


def types(text):
    """The types that can be seen from other files, with their namespaces."""
    scopes, start = [], 0  # None: nobody outside sees what is in there
    for token in TOKEN.finditer(text):
        mark = token[0]
        if mark == "{":
            before = " ".join(re.sub(r'//[^\n]*|/\*.*?\*/|^[ \t]*#(?:\\\n|[^\n])*', " ", text[start:token.start()],
                                     flags=re.S | re.M).split())
            scope = None
            if None not in scopes:
                if found := SCOPE.match(before):
                    scope = found[1] or None
                elif before.startswith("extern "):
                    scope = ""
                elif found := TYPE.search(TEMPLATE.sub("", before)):
                    scope = found[1].replace(" ", "")
                    of = "<>" if before.startswith("template") else ""  # has a name of its own for the linker
                    yield "::".join([*filter(None, scopes), scope]) + of, text.count("\n", 0, token.start()) + 1
            scopes.append(scope)
        elif mark == "}" and scopes:
            scopes.pop()
        if mark in ("{", "}", ";"):
            start = token.end()


places = collections.defaultdict(dict)
for folder in ("src", "peer", "terminal", "tests", "bench", "tools"):
    for file in pathlib.Path(folder).rglob("*"):
        if file.suffix in (".h", ".inl", ".cpp"):
            for name, line in types(file.read_text()):
                places[name].setdefault(file, line)
wrong = [f"{name}: " + ", ".join(f"{file}:{line}" for file, line in sorted(files.items()))
         for name, files in sorted(places.items()) if len(files) > 1]
print("\n".join(wrong), end="\n" if wrong else "")
sys.exit(bool(wrong))
