// Builds each record from the facts in schema/ alone, with the values that RecordFiller gives, and says what
// RecordReader must return for it.
#pragma once
#include <flatbuffers/flatbuffer_builder.h>

#include <filesystem>
#include <map>

#include "core/system/File.h"
#include "core/text/Json.h"
#include "net/AllRecords.h"

namespace game {

// Finds the same content by a second way, so that a wrong slot or type in the generated code shows
// as a difference. Of RecordFiller it uses only the depth. The values of the filler and the text
// format of the reader are repeated here, so a change to either has to be made in both places.
class Facts {
public:
    struct Built {
        std::vector<std::uint8_t> bytes;
        std::string text;
    };

    Facts() {
        // The schema is looked up from the program's own directory, two levels higher, so the
        // working directory doesn't matter. The path /proc/self/exe exists on Linux.
        const auto root = std::filesystem::canonical("/proc/self/exe").parent_path() / "../..";
        m_facts = *Json::Parse(*ReadFile(root / "schema/protocol.json"));
        for (const auto& [name, table] : *m_facts.At("tables").If<Json::Object>()) {
            m_tables.emplace(name, table.At("fields").If<Json::Array>());
        }
    }
    std::size_t Count() const { return m_tables.size(); }

    Built Build(const std::string& table) const {
        flatbuffers::FlatBufferBuilder builder;
        std::string text;
        builder.Finish(Record(builder, table, 0, text));
        // The bytes are copied because the builder frees its buffer when this method returns.
        return {{builder.GetBufferPointer(), builder.GetBufferPointer() + builder.GetSize()}, text};
    }

private:
    using Builder = flatbuffers::FlatBufferBuilder;
    using Offset = flatbuffers::Offset<void>;

    // The place is the field's offset in the vtable, not its slot. Signed and unsigned types of
    // one width share a branch, as small positive numbers have the same bytes in both.
    static void Number(Builder& builder, const std::string& type, std::uint16_t place, int value) {
        // The argument only carries the type; its value isn't used.
        const auto Add = [&]<class T>(T) { builder.AddElement<T>(place, static_cast<T>(value), 0); };
        if (type == "bool") return builder.AddElement<std::uint8_t>(place, 1, 0);
        if (type == "byte" || type == "ubyte") return Add(std::uint8_t());
        if (type == "short" || type == "ushort") return Add(std::uint16_t());
        if (type == "int" || type == "uint") return Add(std::uint32_t());
        if (type == "long" || type == "ulong") return Add(std::uint64_t());
        type == "float" ? Add(float()) : Add(double());
    }
    static Offset Numbers(Builder& builder, const std::string& type, int value, std::string& text) {
        const auto Make = [&]<class T>(T) {
            const std::vector<T> list{static_cast<T>(value), T(1)};
            text = "[" + std::to_string(double(list[0])) + "," + std::to_string(double(list[1])) + ",]";
            return Offset(builder.CreateVector(list).o);
        };
        // A list of bytes has one element, as in RecordFiller::Bytes, where other lists have two.
        if (type == "byte" || type == "ubyte") {
            text = "[" + std::to_string(double(value)) + ",]";
            return builder.CreateVector(std::vector{static_cast<std::uint8_t>(value)}).o;
        }
        // A bool is 1 whatever its slot, and the text must say so too.
        if (type == "bool") value = 1;
        if (type == "bool") return Make(std::uint8_t());
        if (type == "short" || type == "ushort") return Make(std::uint16_t());
        if (type == "int" || type == "uint") return Make(std::uint32_t());
        if (type == "long" || type == "ulong") return Make(std::uint64_t());
        return type == "float" ? Make(float()) : Make(double());
    }

    // Goes over the fields twice, because FlatBuffers allows no vector or table to be begun while
    // another table is open. The first pass makes all that is stored by offset and notes the
    // texts; the second opens the table, adds the fields and joins their texts in the order of the
    // schema.
    Offset Record(Builder& builder, const std::string& table, int depth, std::string& text) const {
        const Json::Array& fields = *m_tables.at(table);
        std::map<int, Offset> made;
        std::map<int, std::string> texts;
        const Json* kind = nullptr;  // the kind of a union comes right before it
        for (const Json& field : fields) {
            const int slot = *field.At("id").To<int>();
            std::string type = *field.At("type").To<std::string>();
            const bool list = type.starts_with("[");
            if (list) type = type.substr(1, type.size() - 2);
            // What is neither a table nor a union counts as a number, enums included.
            const bool number = !m_tables.contains(type) && m_facts.At("unions").At(type).IsNull();
            if (!field.At("union_type_of").IsNull()) {
                kind = &field;
                continue;
            }
            if (number && !list) {
                // Slot 4 gives "5.000000", which the second pass turns back into 5.
                texts[slot] = std::to_string(type == "bool" ? 1.0 : slot + 1.0);
                continue;
            }
            if (depth >= RecordFiller::kDepth) continue;
            if (number) {
                made[slot] = Numbers(builder, type, slot + 1, texts[slot]);
                continue;
            }
            if (kind) {
                // The last member is built, and its index is the kind: with three members, kind 2.
                const Json::Array& members = *m_facts.At("unions").At(type).At("members").If<Json::Array>();
                const int last = static_cast<int>(members.size()) - 1;
                type = *members.back().At("table").To<std::string>();
                texts[slot - 1] = std::to_string(double(last));
                // In a list each element needs its kind, so the field before it becomes a vector
                // of two bytes.
                if (list) {
                    made[slot - 1] = builder.CreateVector(std::vector(2, static_cast<std::uint8_t>(last))).o;
                    texts[slot - 1] = "[" + texts[slot - 1] + "," + texts[slot - 1] + ",]";
                }
            }
            std::string inner;
            const Offset one = Record(builder, type, depth + 1, inner);
            inner = "{" + inner + "}";
            // Both elements point to the same record, which reads like two equal ones.
            made[slot] = list ? Offset(builder.CreateVector(std::vector{one, one}).o) : one;
            // For a list of unions RecordReader gives only the number of elements.
            texts[slot] = !list ? inner : kind ? "2.000000" : "[" + inner + "," + inner + ",]";
            kind = nullptr;
        }
        const auto start = builder.StartTable();
        for (const Json& field : fields) {
            const int slot = *field.At("id").To<int>();
            // A vtable begins with two sizes of 16 bits, so slot 0 lies at 4 and slot 3 at 10.
            const auto place = static_cast<std::uint16_t>(4 + 2 * slot);
            // Offsets come first because lists and records have a text as well, which stoi
            // couldn't read.
            if (made.contains(slot)) {
                builder.AddOffset(place, made[slot]);
            } else if (texts.contains(slot)) {
                Number(builder, *field.At("type").To<std::string>(), place, std::stoi(texts[slot]));
            }
            // An inner record without fields is written to the bytes but left out of the text, as
            // RecordReader::Add does.
            if (texts.contains(slot) && texts[slot] != "{}") {
                text += (text.empty() ? "" : " ") + *field.At("name").To<std::string>() + "=" + texts[slot];
            }
        }
        return builder.EndTable(start);
    }

    Json m_facts;
    // The pointers lead into m_facts, which must stay unchanged after loading.
    std::map<std::string, const Json::Array*> m_tables;
};

}  // namespace game
