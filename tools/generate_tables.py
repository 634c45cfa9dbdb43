"""Writes the data tables' classes: generate_tables.py TABLES EXTRAS FOLDER

TABLES are the facts of schema/tables.json. EXTRAS, by table, are what code adds to them:
    keepText   reads the text form even when the others read the binary one
    objects    the class of a column that holds JSON; [Class] for a list of them
    joins      a text made of two others with a slash between them: {"TABLE.FullPath": "Path/Name"}
    lookups    by what the arguments are and what comes out: {"GetMaxLevel(KIND)": "max TABLE.Level"}
                   rows SECTION, first SECTION       of those whose columns equal the arguments
                   max SECTION.Column, min ...       among them, else 0; TryGet... gives an optional
                   isMax SECTION.Column, isMin ...   whether the last argument is it
                   next SECTION                      the row behind the key
    keep       rows of a section that stay, by a condition on their columns: {"TABLE": "INDEX > 0"}
    like       rows of a section are rows of another table's, too, for those who ask either: {"MINE": "OTHER.TABLE"}
    extends    the class is written by hand, in src/data/tables/, and so are the rows of these sections
    as         the class is an instance of a template, src/data/rows/TEMPLATE.h, which many tables share
"""
import json
import pathlib
import re
import sys

FILES = 8  # the lists of columns, cut up so that they compile side by side

NUMBERS = {"bool": "Bool", "byte": "I8", "ubyte": "U8", "short": "I16", "ushort": "U16", "int": "I32", "uint": "U32",
           "long": "I64", "ulong": "U64", "float": "F32", "double": "F64"}
CPP = {"I8": "std::int8_t", "U8": "std::uint8_t", "I16": "std::int16_t", "U16": "std::uint16_t", "I32": "std::int32_t",
       "U32": "std::uint32_t", "I64": "std::int64_t", "U64": "std::uint64_t", "F32": "float", "F64": "double",
       "Bool": "bool", "Text": "std::string_view", "Id": "ObjID", "Vec2": "engine::Vec2", "Vec3": "engine::Vec3",
       "IVec3": "glm::ivec3", "Date": "std::optional<DurDate>", "Time": "std::optional<DurTime>",
       "Week": "std::optional<DurWeek>", "Buffs": "BuffProperties", "ObjValue": "ObjValue", "Joined": "std::string_view",
       "DurTime": "DurTime", "DurWeek": "DurWeek"}
RECORDS = {"string": "Text", "OBJID": "Id", "RVEC2": "Vec2", "RVEC3": "Vec3", "IVEC3": "IVec3", "DurDate": "Date",
           "DurTime": "Time", "DurWeek": "Week", "BuffProps": "Buffs", "ObjVals": "ObjValue", "ExtType": "Object"}
HEADERS = {"engine::": "engine/Math.h", "glm::": "engine/Math.h", "Dur": "data/rows/Periods.h",
           "BuffProperties": "core/content/BuffProperties.h", "ObjValue": "core/content/ObjValue.h"}


def column(cell, name, text_type, field, cls):
    """A column's place in both forms, its type in memory, and how C++ spells that."""
    enum = field.get("enum")
    inner = text_type.strip("[]")
    kind = "Enum" if enum else NUMBERS.get(inner) or RECORDS[inner]
    if text_type.startswith("["):
        item = f"::game::{enum}" if enum else CPP[{"Time": "DurTime", "Week": "DurWeek"}.get(kind, kind)]
        cpp, kind = f"List<{item}>", kind + "s"
    elif kind == "Object":
        cpp = f"std::vector<::game::{cls[1:-1]}>" if cls[0] == "[" else f"std::optional<::game::{cls}>"
    else:
        cpp = f"::game::{enum}" if enum else CPP[kind]
    names = enum or field.get("category") or {"Id": "EnumCategory", "Ids": "EnumCategory", "ObjValues": "EnumCategory",
                                              "Buffs": "EnumBuffCategory"}.get(kind, "")
    stored = NUMBERS.get(field.get("type"), kind)
    return {"name": name, "cell": cell, "slot": field.get("slot", -1), "type": kind, "stored": stored, "names": names,
            "cpp": cpp}


def columns(table, extra, section):
    facts = table["text"][section]
    fields = {field["name"]: field for field in
              (table["root"] if section == "CONST" else table["tags"].get("tag" + section, []))}
    found = [column(cell, name, text_type, fields.get(name, {}), extra.get("objects", {}).get(f"{section}.{name}"))
             for cell, (name, text_type) in enumerate(zip(facts["columns"], facts["types"])) if name]
    if section == "CONST":  # some stand in the binary form alone
        found += [column(-1, name, field["type"], field, None) for name, field in fields.items()
                  if field.get("accessor_only")]
    places = {c["name"]: i for i, c in enumerate(found)}
    for target, parts in extra.get("joins", {}).items():
        if target.startswith(section + "."):
            first, second = parts.split("/")
            found.append({"name": target.split(".")[1], "cell": places[first], "slot": places[second], "type": "Joined",
                          "stored": "Joined", "names": "", "cpp": CPP["Joined"]})
    return found


def parameter(c):
    return {"Text": "std::string_view ", "Enum": "TableKey::Number ", "Id": "const ObjID& "}.get(
        c["type"], "std::int64_t ") + c["name"]


class Section:
    def __init__(self, table, extra, name, number):
        self.name, self.number, self.row = name, number, "tag" + name
        self.columns = self.own_columns = columns(table, extra, name)
        self.base = ""
        key = table["text"][name]["key"]
        self.key = key if isinstance(key, list) else [key]
        self.slot = next((field["slot"] for field in table["root"] if field["name"] == "repo_" + name), -1)

    def inherit(self, table, section):
        shared = [(c["name"], c["cpp"]) for c in section.columns]
        self.own_columns = [c for c in self.columns if (c["name"], c["cpp"]) not in shared]
        if len(self.own_columns) + len(shared) != len(self.columns):
            sys.exit(f"{self.name} lacks a column of {table.name}.{section.name}")
        self.base = f"{table.name}::{section.row}"

    def place(self, name):
        return next(i for i, c in enumerate(self.columns) if c["name"] == name)

    def find(self, names):
        """The arguments that name a row's key, or its first parts."""
        found = [self.columns[self.place(name)] for name in names]
        words = 3 if found[0]["type"] == "Id" else len(found)
        return ", ".join(map(parameter, found)), f"{self.number}, {{{', '.join(names)}}}, {words}"

    def lookups(self):
        parameters, key = self.find(self.key)
        lines = [f"Rows<{self.row}> Get{self.name}() const {{ return All({self.number}); }}",
                 f"const {self.row}* Get{self.name}({parameters}) const {{\n"
                 f"        return static_cast<const {self.row}*>(Find({key}));\n    }}"]
        for count in range(1, len(self.key)):
            parameters, key = self.find(self.key[:count])
            for kind in ("Collect", "Container"):
                lines.append(f"Rows<{self.row}> Get{kind}{self.name}({parameters}) const {{ return FindAll({key}); }}")
        return lines


class Class:
    def __init__(self, number, name, table, extra):
        self.number, self.name, self.table, self.extra = number, name, table, extra
        self.constants = columns(table, extra, "CONST") if "CONST" in table["text"] else []
        self.sections = [Section(table, extra, section, i) for i, section in
                         enumerate(section for section in table["text"] if section != "CONST")]
        self.groups = []
        self.template = extra.get("as")
        self.by_hand = "extends" in extra or self.template is not None  # or at least by another hand
        self.own_rows = [section for section in self.sections if section.name in extra.get("extends", [])]

    def columns_type(self, section):
        return f"gen::{self.name}_{section.name}" if self.by_hand else f"{self.name}::{section.row}"

    def rows_by(self, section, names):
        """What finds the rows whose columns have these values."""
        if not names:
            return f"All({section.number})"
        if names == section.key[:len(names)]:
            return f"FindAll({section.find(names)[1]})"
        group = (section.number, [section.place(name) for name in names])
        if group not in self.groups:
            self.groups.append(group)
        return f"FindGroup({self.groups.index(group)}, {{{', '.join(names)}}})"

    def extra_lookup(self, signature, meaning):
        name, arguments = re.fullmatch(r"(\w+)\((.*)\)", signature).groups()
        arguments = dict((a.split(": ") + [None])[:2] for a in filter(None, arguments.split(", ")))
        kind, target = meaning.split(" ")
        section_name, _, value = target.partition(".")
        section = next(s for s in self.sections if s.name == section_name)
        names = list(arguments)
        parameters = ", ".join(f"{enum} {argument}" if enum else parameter(section.columns[section.place(argument)])
                               for argument, enum in arguments.items())
        row = section.row
        if kind == "next":
            return f"const {row}* {name}({parameters}) const {{ return Get{section.name}({names[0]} + 1); }}"
        if kind == "rows":
            return f"Rows<{row}> {name}({parameters}) const {{ return {self.rows_by(section, names)}; }}"
        if kind == "first":
            rows = f"Rows<{row}>({self.rows_by(section, names)})"
            return f"const {row}* {name}({parameters}) const {{ return {rows}.First(); }}"
        end = kind[-3:].lower()  # max or min
        if kind.startswith("is"):
            rows = f"Rows<{row}>({self.rows_by(section, names[:-1])})"
            return (f"bool {name}({parameters}) const {{\n"
                    f"        return {rows}.{end.title()}(&{row}::{value}) == {names[-1]};\n    }}")
        rows = f"Rows<{row}>({self.rows_by(section, names)})"
        if name.startswith("TryGet"):
            return (f"std::optional<std::int64_t> {name}({parameters}) const {{\n"
                    f"        return {rows}.{end.title()}(&{row}::{value});\n    }}")
        return (f"std::int64_t {name}({parameters}) const {{\n"
                f"        return {rows}.{end.title()}(&{row}::{value}).value_or(0);\n    }}")

    def header(self):
        def struct(section, name, indent):
            members = "".join(f"{indent}    {c['cpp']} {c['name']}{{}};\n" for c in section.own_columns)
            if condition := self.extra.get("keep", {}).get(section.name):
                members += f"{indent}    bool PostExecute() const {{ return {condition}; }}\n"
            return f"{indent}struct {name}{section.base and ' : ' + section.base} {{\n{members}{indent}}};\n"

        constants = "".join(f"    static const {c['cpp']}& {c['name']};\n" for c in self.constants)
        lookups = [line for section in self.sections for line in section.lookups()]
        lookups += [self.extra_lookup(*line) for line in self.extra.get("lookups", {}).items()]
        lookups = "".join(f"    {line}\n" for line in lookups)
        if self.by_hand:
            text = f"class {self.name};\n\nnamespace gen {{\n\n"
            text += "".join(struct(s, f"{self.name}_{s.name}", "") + "\n" for s in self.sections)
            if self.constants:
                text += f"struct {self.name}_CONST {{\n{constants}}};\n\n"
            if self.own_rows:
                text += "template <" + ", ".join(f"class {s.name}Row" for s in self.own_rows) + ">\n"
            text += f"class {self.name} : public TblSingleton<game::{self.name}, {self.number}>"
            text += f", public {self.name}_CONST" if self.constants else ""
            rows = "".join(f"    using {s.row} = {s.name + 'Row' if s in self.own_rows else self.name + '_' + s.name};\n"
                           for s in self.sections)
            text += f" {{\npublic:\n{rows}\n{lookups}}};\n\n}}  // namespace gen\n"
        else:
            rows = "".join(struct(s, s.row, "    ") for s in self.sections)
            body = "\n".join(filter(None, [constants, rows, lookups]))
            text = (f"class {self.name} final : public TblSingleton<{self.name}, {self.number}> {{\npublic:\n{body}}};\n")
        includes = {"data/loading/TblSingleton.h"}
        includes |= {header for word, header in HEADERS.items() if re.search(rf"\b{word}", text)}
        includes |= {f"data/rows/{cls.strip('[]')}.h" for cls in self.extra.get("objects", {}).values()}
        includes |= {f"data/tables/{section.base.split(':')[0]}.h" for section in self.sections if section.base}
        return ("// Made by tools/generate_tables.py.\n#pragma once\n#include <optional>\n\n" +
                ('#include "core/EnumsFwd.h"\n' if "::game::Enum" in text else "") +
                "".join(f'#include "{header}"\n' for header in sorted(includes)) +
                f"\nnamespace game {{\n\n{text}\n}}  // namespace game\n")

    def instance(self):
        """The whole class, when all that it adds comes from a template: Name<argument> becomes Name<table, argument>."""
        template, _, arguments = self.template.rstrip(">").partition("<")
        arguments = ", ".join(filter(None, [f"gen::{self.name}", arguments]))
        return (f'// Made by tools/generate_tables.py.\n#pragma once\n#include "data/rows/{template}.h"\n'
                f'#include "data/tables/base/{self.name}.h"\n\nnamespace game {{\n\n'
                f"class {self.name} final : public {template}<{arguments}> {{}};\n\n}}  // namespace game\n")

    def layout(self):
        def facts(c, owner):
            text = (f'    {{"{c["name"]}", offsetof({owner}, {c["name"]}), {c["cell"]}, {c["slot"]}, '
                    f'ColumnType::{c["type"]}, ColumnType::{c["stored"]}')
            text += f', "{c["names"]}"' if c["names"] or c["type"] == "Object" else ""
            return text + (f", ReadJson<{c['cpp']}>, WriteJson<{c['cpp']}>" if c["type"] == "Object" else "") + "},\n"

        text = f"namespace of_{self.name} {{\n"
        known = [f'.name = "{self.name}"', f'.file = "{self.table["file"]}"']
        if self.table["forms"] == "text":
            known.append(".hasBinaryForm = false")
        if self.extra.get("keepText"):
            known.append(".keepTextLoad = true")
        if not self.table["registered"]:
            known.append(".isRegistered = false")
        if self.constants:
            text += "struct Constants {\n" + "".join(f"    {c['cpp']} {c['name']};\n" for c in self.constants) + "};\n"
            text += "static constinit Constants constants{};\n"
            text += "static constexpr TableColumn kCONST[] = {\n"
            text += "".join(facts(c, "Constants") for c in self.constants) + "};\n"
            known += [".constants = kCONST", ".constantValues = &constants", ".constantsSize = sizeof(constants)"]
        sections = ""
        for section in self.sections:
            columns_type = self.columns_type(section)
            text += f"static constexpr TableColumn k{section.name}[] = {{\n"
            text += "".join(facts(c, columns_type) for c in section.columns) + "};\n"
            text += (f"static constexpr std::uint8_t k{section.name}Key[] = "
                     f"{{{', '.join(str(section.place(name)) for name in section.key)}}};\n")
            row = f"{self.name}::{section.row}"
            types = row if row == columns_type else f"{row}, {columns_type}"
            sections += (f'    {{"{section.name}", {section.slot}, k{section.name}, k{section.name}Key, '
                         f"TableRowType::Of<{types}>()}},\n")
        if sections:
            text += f"static constexpr TableSection kSections[] = {{\n{sections}}};\n"
            known.append(".sections = kSections")
        for i, (_, key) in enumerate(self.groups):
            text += f"static constexpr std::uint8_t kGroup{i}[] = {{{', '.join(map(str, key))}}};\n"
        if self.groups:
            groups = ", ".join(f"{{{section}, kGroup{i}}}" for i, (section, _) in enumerate(self.groups))
            text += f"static constexpr TableGroup kGroups[] = {{{groups}}};\n"
            known.append(".groups = kGroups")
        known = ",\n    ".join(known + [f".make = MakeTable<{self.name}>"])
        text += f"extern const TableLayout kLayout;\nconst TableLayout kLayout = {{\n    {known},\n}};\n}}\n"
        owner = f"gen::{self.name}_CONST" if self.by_hand else self.name
        text += "".join(f"const {c['cpp']}& {owner}::{c['name']} = of_{self.name}::constants.{c['name']};\n"
                        for c in self.constants)
        return text + "\n"


def write(path, text):
    # An unchanged file keeps its time, so that only what changed compiles anew.
    if not path.exists() or path.read_text() != text:
        path.parent.mkdir(parents=True, exist_ok=True)
        path.write_text(text)


def main():
    tables, extras = (json.load(open(path)) for path in sys.argv[1:3])
    folder = pathlib.Path(sys.argv[3])
    del tables["base"]
    # Last those that only have a binary form, and no file of the game's: LoadBinary reads them.
    tables = dict(sorted(tables.items(), key=lambda table: not table[1]["file"]))
    for table in tables.values():
        if not table["file"]:
            table["file"] = ""
            table["text"] = {tag.removeprefix("tag"): {"key": fields[0]["name"], "columns": [f["name"] for f in fields],
                                                       "types": [f["type"] for f in fields]}
                             for tag, fields in table["tags"].items()}
    for name in extras.keys() - tables.keys():
        sys.exit(f"{sys.argv[2]}: there is no table {name}")
    classes = [Class(i, name, table, extras.get(name, {})) for i, (name, table) in enumerate(tables.items())]
    found = {f"{cls.name}.{section.name}": (cls, section) for cls in classes for section in cls.sections}
    for cls in classes:
        for section, other in cls.extra.get("like", {}).items():
            found[f"{cls.name}.{section}"][1].inherit(*found[other])
    for cls in classes:
        path = folder / f"{cls.name}.h"
        write(folder / "base" / path.name if cls.by_hand else path, cls.header())
        if cls.template:
            write(path, cls.instance())
        elif cls.by_hand:
            path.unlink(missing_ok=True)
    for number in range(FILES):
        part = classes[number::FILES]
        text = "// Made by tools/generate_tables.py.\n#include \"data/loading/TableMaking.h\"\n"
        text += "".join(f'#include "data/tables/{cls.name}.h"\n' for cls in part)
        text += "\nnamespace game {\n\n" + "".join(cls.layout() for cls in part) + "}  // namespace game\n"
        write(folder / f"Tables{number}.cpp", text)
    text = "// Made by tools/generate_tables.py.\n#include \"data/loading/TableLayout.h\"\n\nnamespace game {\n\n"
    text += "".join(f"namespace of_{cls.name} {{\nextern const TableLayout kLayout;\n}}\n" for cls in classes)
    text += "\nstd::span<const TableLayout* const> AllTables() {\n    static constexpr const TableLayout* kTables[] = {\n"
    text += "".join(f"        &of_{cls.name}::kLayout,\n" for cls in classes) + "    };\n    return kTables;\n}\n\n"
    write(folder / "AllTables.cpp", text + "}  // namespace game\n")


main()
