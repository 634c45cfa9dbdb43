"""Writes the protocol from its facts: generate_protocol.py SCHEMA FOLDER [list]

ePACKET_ID.h, Error.h       the messages' ids and the server's results, with names
ProtocolFacts.cpp           every message's id and the shape of every record, for verifying
proto/FAMILY.h              what is read: a class for each message and record
request/FAMILY.h            what is written: a plain struct for each request and each record in it; Requests.cpp
answer/FAMILY.h             the same for what only servers write, for tests and peers; Answers.cpp
A family is the first two words of a name: GS_GUILD_INFO_ACK lies in GS_GUILD.h. "list" only tells the files' names.
"""
import json
import pathlib
import sys

schema, folder, *only_list = map(pathlib.Path, sys.argv[1:])
facts, ids, errors = (json.loads((schema / f"{name}.json").read_text())
                      for name in ("protocol", "packet_ids", "error_codes"))
tables, unions = facts["tables"], facts["unions"]

for name, table in tables.items():
    for place, field in enumerate(table["fields"]):
        if field["id"] != place:  # a reader would take another field for it
            sys.exit(f"{schema}/protocol.json: {name}.{field['name']} has the id {field['id']} in place {place}")

NUMBERS = {"bool": ("bool", 1), "byte": ("std::int8_t", 1), "ubyte": ("std::uint8_t", 1), "short": ("std::int16_t", 2),
           "ushort": ("std::uint16_t", 2), "int": ("std::int32_t", 4), "uint": ("std::uint32_t", 4),
           "float": ("float", 4), "long": ("std::int64_t", 8), "ulong": ("std::uint64_t", 8), "double": ("double", 8)}
IDS = ("INFO_OBJID", "INFO_UNIQUEID")  # written as an ObjID
# What the battle library gets; the records of a trigger travel as messages of their own.
FOR_BATTLE = ["BT_BATTLE_INIT_DATA", "BT_BATTLE_QDT_DATA", "BT_BATTLE_ENTER_DATA", "BT_BATTLE_TRIGGER_DATA",
              *(name for name in tables if name.startswith("INFO_COMBAT_TRIGGER_"))]
# All other lists and ids always travel.
NONE_WHEN_EMPTY = ["GS_CHATROOM_CREATE_JOIN_REQ.InviteUserIDs", "GS_GUILD_SUPPORT_ASSET_REQ.ReceiverID",
                   "GS_UNIT_MISSION_REFRESH_REQ.BuildingID", "INFO_BOOKMARK.TargetObjID"]
# The battle library and the server compare bytes. What these lists hold lies before all else of their record.
CONTENTS_FIRST = {"INFO_COMBAT_BATTLE_DATA": ["Attacker", "Defender", "Success_AND", "Fail_OR"],
                  "INFO_COMBAT_TROOP_DATA": ["SquardData"], "INFO_COMBAT_SQUAD_DATA": ["EngagedUnits"],
                  "INFO_COMBAT_TRIGGER_DATA": ["Conditions", "Actions"],
                  "INFO_QDT_UNIT_DATA": ["Weapons", "Skills", "ExploreBattleSkills"]}
BEGIN = "// Made by tools/generate_protocol.py.\n"


def family(name):
    title = "_".join(name.split("_")[:2])
    return "INFO_COMBAT" if title == "INFO_SAVE" else title  # these two hold each other


def one(field):
    return field["type"].strip("[]")


def is_list(field):
    return field["type"].startswith("[")


def records_in(field):
    """The tables that a field can hold."""
    if one(field) in unions:
        return [member["table"] for member in unions[one(field)]["members"] if member["table"]]
    return [one(field)] if one(field) in tables else []


def with_records(names, among=tables):
    """The tables of that name and every record in them, each after what it holds."""
    found = {}

    def visit(name):
        if name not in found and name in among:
            for field in tables[name]["fields"]:
                for record in records_in(field):
                    visit(record)
            found[name] = True
    for name in names:
        visit(name)
    return list(found)


def by_family(names):
    families = {}
    for name in names:
        families.setdefault(family(name), []).append(name)
    return families


def write(file, *parts):
    """Leaves a file alone that stays the same, so that nothing is compiled again."""
    path = folder / file
    text = BEGIN + "".join(parts)
    if only_list:
        print(path)
    elif not path.exists() or path.read_text() != text:
        path.parent.mkdir(parents=True, exist_ok=True)
        path.write_text(text)


def includes(title, names):
    """The headers of the other families that these hold records of."""
    held = {family(record) for name in names for field in tables[name]["fields"] for record in records_in(field)}
    return sorted(held - {title})


# Ids and results. The first name of a value is the one that it is called by: a message's, not a range mark's.
names = sorted(ids, key=lambda name: (ids[name], name not in tables))
enum_names = []


def write_enum(name, space, kind, members):
    write(f"{name}.h", f"#pragma once\n#include <cstdint>\n\nnamespace game {{\nclass EnumNames;\n}}\n\n"
          f"namespace {space} {{\n\nenum class {name} : {kind} {{\n",
          *(f"    {key} = {value},\n" for key, value in members.items()),
          f"}};\nconst game::EnumNames& NamesOf({name});\n\n}}  // namespace {space}\n")
    enum_names.append(f"const game::EnumNames& {space}::NamesOf({name}) {{\n"
                      f'    static const game::EnumNames names("{name}", {{\n' +
                      "".join(f'        {{"{key}", {value}}},\n' for key, value in members.items()) +
                      "    });\n    return names;\n}\n")


write_enum("ePACKET_ID", "game", "std::uint32_t", {name: ids[name] for name in names})
write_enum("Error", "game::proto", "std::int32_t", errors)
write("ProtocolNames.cpp", '#include "core/EnumNames.h"\n#include "net/Error.h"\n#include "net/ePACKET_ID.h"\n\n',
      "\n".join(enum_names))

# The shapes of all messages and records.
index = {name: i for i, name in enumerate(tables)}


def shape(field):
    kind = one(field)
    if kind in NUMBERS:
        return f"{{Shape::Number, {int(is_list(field))}, {NUMBERS[kind][1]}}}"
    if kind in tables:
        return f"{{Shape::Record, {int(is_list(field))}, {index[kind]}}}"
    return f"{{Shape::Union, {int(is_list(field))}, {list(unions).index(kind)}}}"


write("ProtocolFacts.cpp", '#include "net/messages/ProtocolFacts.h"\n\nnamespace game {\n\n',
      "static constexpr MessageType kMessages[] = {\n",
      *(f'    {{ePACKET_ID::{name}, "{name}", {index[name]}}},\n' for name in names if name in tables),
      "};\nconst std::span<const MessageType> kMessageTypes = kMessages;\n\n",
      *(f"static constexpr FieldShape k{name}[] = {{" + ", ".join(map(shape, table["fields"])) + "};\n"
        for name, table in tables.items() if table["fields"]),
      "static constexpr std::span<const FieldShape> kRecords[] = {\n",
      *(f"    k{name},\n" if table["fields"] else "    {},\n" for name, table in tables.items()),
      "};\nconst std::span<const std::span<const FieldShape>> kRecordShapes = kRecords;\n\n",
      *(f"static constexpr std::uint16_t k{name}[] = {{" + ", ".join(
          str(index[member["table"]]) for member in union["members"] if member["table"]) + "};\n"
        for name, union in unions.items()),
      "static constexpr std::span<const std::uint16_t> kUnions[] = {" + ", ".join(f"k{name}" for name in unions) + "};\n"
      "const std::span<const std::span<const std::uint16_t>> kUnionMembers = kUnions;\n\n}  // namespace game\n")


# What is read.
tags = {member["table"]: (name, member["name"]) for name, union in unions.items() for member in union["members"]}


def read_type(field):
    if field.get("union_type_of") and not is_list(field):
        return field["union"]
    return NUMBERS[one(field)][0] if one(field) in NUMBERS else "Record" if one(field) in unions else one(field)


def accessor(field):
    name, kind, slot = field["name"], read_type(field), field["id"]
    if field["type"] in ("[ubyte]", "[byte]"):
        return f"    Bytes {name}() const {{ return BytesAt({slot}); }}\n"
    if is_list(field):
        return f"    List<{kind}> {name}() const {{ return ListAt<{kind}>({slot}); }}\n"
    if one(field) in unions:
        return (f"    template <class T>  // null when it holds another kind\n    const T* {name}() const {{\n"
                f"        return {name}_type() == T::kUnionKind ? RecordAt<T>({slot}) : nullptr;\n    }}\n")
    if one(field) in tables:
        return f"    const {kind}* {name}() const {{ return RecordAt<{kind}>({slot}); }}\n"
    return f"    {kind} {name}() const {{ return NumberAt<{kind}>({slot}); }}\n"


def reader(name):
    result = f"\nstruct {name} : Record {{\n    static constexpr std::uint16_t kIndex = {index[name]};\n"
    if name in tags:
        result += f"    static constexpr auto kUnionKind = {tags[name][0]}::{tags[name][1]};\n"
    return result + "".join(map(accessor, tables[name]["fields"])) + "};\n"


write("proto/Unions.h", "#pragma once\n#include <cstdint>\n\nnamespace game::proto {\n",
      *(f"\nenum class {name} : std::uint8_t {{\n" +
        "".join(f"    {member['name']} = {member['value']},\n" for member in union["members"]) + "};\n"
        for name, union in unions.items()), "\n}  // namespace game::proto\n")
for title, names in by_family(tables).items():
    has_unions = any(name in tags or "union" in field for name in names for field in tables[name]["fields"])
    write(f"proto/{title}.h", '#pragma once\n#include "net/messages/Record.h"\n',
          *(f'#include "net/proto/{other}.h"\n' for other in ["Unions"] * has_unions + includes(title, names)),
          "\nnamespace game::proto {\n", *map(reader, with_records(names, names)),
          "\n}  // namespace game::proto\n")


# What is written.

def member(field):
    name, kind = field["name"], one(field)
    if field["type"] in ("[ubyte]", "[byte]"):
        return f"    request::Bytes {name}{{}};\n"
    if kind in unions:
        kind = "std::variant<std::monostate, " + ", ".join(records_in(field)) + ">"
    elif kind in NUMBERS:
        kind = NUMBERS[kind][0]
    elif kind in IDS:
        kind = "game::ObjID"
    if is_list(field):
        return f"    std::vector<{kind}> {name}{{}};\n"
    if one(field) in NUMBERS:
        kind = f"request::Number<{kind}>"  # written in full, since fields may be called so
    return f"    Given<{kind}> {name}{{}};\n" if kind in tables else f"    {kind} {name}{{}};\n"


def fields_written(name):  # a union writes its kind itself
    return [field for field in tables[name]["fields"] if not field.get("union_type_of")]


def struct(name):
    result = f"\nstruct {name} {{\n"
    if name in ids:
        result += f"    static constexpr auto kProtocol = ePACKET_ID::{name};\n"
    return (result + "".join(map(member, fields_written(name))) +
            "\n    Offset Write(Writer& writer) const;\n};\n")


def writer(name):
    """Largest first, so that no room is lost between the fields."""
    fields = fields_written(name)
    made = [field for field in fields if is_list(field) or one(field) not in NUMBERS]
    first = CONTENTS_FIRST.get(name, [])
    result = f"Offset {name}::Write(Writer& writer) const {{\n"
    for content in first:
        result += f"    const auto each{content} = writer.MakeEach({content});\n"
    for field in made:
        is_empty = f"{field['name']}.{'empty' if is_list(field) else 'IsEmpty'}()"
        unless = f"{is_empty} ? Offset() : " * (f"{name}.{field['name']}" in NONE_WHEN_EMPTY)
        value = "each" * (field["name"] in first) + field["name"]
        result += f"    const auto made{field['id']} = {unless}writer.Make({value});\n"
    result += "    writer.Begin();\n"
    for field in sorted(fields, key=lambda f: (f not in made and -NUMBERS[one(f)][1] or -4, -f["id"])):
        value = f"made{field['id']}" if field in made else field["name"]
        result += f"    writer.Add({field['id']}, {value});\n"
    return result + "    return writer.End();\n}\n"


def write_structs(space, source, names, base):
    families = by_family(names)
    for title, members in families.items():
        others = [f"{folder}/{other}" for other in includes(title, members) + [title] for folder in ("request", space)
                  if (folder, other) in base and (folder, other) != (space, title)]
        write(f"{space}/{title}.h", f'#pragma once\n#include "net/messages/Request.h"\n',
              *(f'#include "net/{other}.h"\n' for other in sorted(set(others))),
              f"\nnamespace game::{space} {{\n", *map(struct, members), f"\n}}  // namespace game::{space}\n")
    write(source, *(f'#include "net/{space}/{title}.h"\n' for title in sorted(families)),
          f'#include "net/messages/RequestWriter.h"\n\nnamespace game::{space} {{\n\n', *map(writer, names),
          f"\n}}  // namespace game::{space}\n")


asked = with_records([name for name in tables if name.endswith("_REQ")] + FOR_BATTLE)
asked = [name for name in asked if name not in IDS]
answered = [name for name in with_records(tables) if name not in asked and name not in IDS]
known = {("request", family(name)) for name in asked}
write_structs("request", "Requests.cpp", asked, known)
write_structs("answer", "Answers.cpp", answered, known | {("answer", family(name)) for name in answered})


# For the test that walks all records: how each is read and filled, field by field.

def visits(space, name):
    """A call for each field: `it` has a method for each sort, which compiles far quicker than overloads."""
    calls = ""
    for field in tables[name]["fields"]:
        sort = "Bytes" if field["type"] in ("[ubyte]", "[byte]") else "Number"
        if field.get("union_type_of") and space == "request":
            continue
        if one(field) in unions and not field.get("union_type_of"):
            sort = "Union" + "s" * is_list(field)
        elif one(field) in IDS and space == "request":
            sort = "ID" + "s" * is_list(field)
        elif one(field) in tables:
            sort = "Record" + "s" * is_list(field)
        elif is_list(field) and sort != "Bytes":
            sort = "Numbers"
        if space == "request":
            calls += f'    it.{sort}({field["id"]}, record.{field["name"]});\n'
        elif sort == "Union":
            calls += "".join(f'    it.Record("{field["name"]}", record.{field["name"]}<proto::{member}>());\n'
                             for member in records_in(field))
        else:
            calls += f'    it.{sort}("{field["name"]}", record.{field["name"]}());\n'
    return calls


def write_visits(file, visitor, space, names):
    const = "const " * (space == "proto")
    write(file, '#include "net/AllRecords.h"\n',
          *(f'#include "net/{space}/{title}.h"\n' for title in sorted(by_family(names))), "\nnamespace game {\n",
          *(f"\ntemplate <>\nvoid {visitor}::Visit([[maybe_unused]] {visitor}& it, "
            f"[[maybe_unused]] {const}{space}::{name}& record) {{\n{visits(space, name)}}}\n" for name in names),
          f"\nconst std::vector<{visitor}::Entry> {visitor}::kAll = {{\n",
          *(f'    {{"{name}", {index[name]}, &{visitor}::Make<{space}::{name}>}},\n' for name in names),
          "};\n\n}  // namespace game\n")


write_visits("ReadAll.cpp", "RecordReader", "proto", with_records(tables))
write_visits("FillAll.cpp", "RecordFiller", "request", asked)
