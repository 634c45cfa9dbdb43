// Writes requests field by field, for generated code. Other code uses it only to write parts in an order of its own.
#pragma once
#include "net/messages/Request.h"

namespace flatbuffers {
class FlatBufferBuilder;
}

namespace game::request {

// Turns a request into a FlatBuffer from the inside out: Make writes the parts and returns their
// offsets, then Begin, Add and End write the table that refers to them. The generated Write of a
// record calls back into this class, so nested records are finished before their parent begins.
class Writer {
public:
    // A union takes two fields of a table: the number of the chosen type and the record itself.
    // Kind 0 with offset 0 means that none is set.
    struct Union {
        std::uint8_t kind;
        Offset record;
    };
    // Two lists of equal length: kinds[i] tells the type of records[i].
    struct UnionList {
        Offset kinds, records;
    };

    // Only a reference is kept, so the builder must outlive the writer.
    explicit Writer(flatbuffers::FlatBufferBuilder& builder) : m_builder(builder) {}

    // Everything that a record refers to, such as texts and lists, must be made before the record begins.
    Offset Make(const Bytes& bytes);
    Offset Make(const ObjID& id);
    template <class Record>
    Offset Make(const Record& record) {
        return record.Write(*this);
    }
    // An unset record writes nothing and gives offset 0.
    template <class T>
    Offset Make(const Given<T>& record) {
        return record.Get() ? Make(*record.Get()) : Offset();
    }
    template <class T>
    Offset Make(const std::vector<T>& list) {
        // Numbers lie in the list itself. Other elements are written first, and the list then
        // holds their offsets.
        if constexpr (std::is_arithmetic_v<T>) {
            return MakeNumbers(list);
        } else {
            return Make(MakeEach(list));
        }
    }
    template <class T>
    std::vector<Offset> MakeEach(const std::vector<T>& list) {  // without the list itself
        std::vector<Offset> records;
        for (const T& record : list) records.push_back(Make(record));
        return records;
    }
    // Being no template, this overload wins for a list of offsets, which ends the recursion from
    // the list template.
    Offset Make(const std::vector<Offset>& records);
    template <class... T>
    Union Make(const std::variant<std::monostate, T...>& record) {
        // At most one alternative matches, so at most one Write runs; std::monostate leaves the
        // offset 0. The kind is the index in the variant: for <monostate, A, B> holding B it is 2.
        // The order of the types must therefore be that of the union in the protocol.
        Offset made;
        ((std::get_if<T>(&record) ? void(made = std::get_if<T>(&record)->Write(*this)) : void()), ...);
        return {static_cast<std::uint8_t>(record.index()), made};
    }
    template <class... T>
    UnionList Make(const std::vector<std::variant<std::monostate, T...>>& list) {
        std::vector<std::uint8_t> kinds;
        std::vector<Offset> records;
        for (const auto& record : list) {
            const Union made = Make(record);
            kinds.push_back(made.kind);
            records.push_back(made.record);
        }
        return {MakeNumbers(kinds), Make(records)};
    }

    // Tables of a FlatBuffer can't nest, so only Add calls belong between Begin and End.
    void Begin();
    template <class T>
    void Add(int slot, T number);
    template <class T>
    void Add(int slot, Number<T> number) {
        // The cast picks the overload for the plain number, which would otherwise be instantiated
        // for Number<T> itself.
        Add(slot, static_cast<T>(number));
    }
    void Add(int slot, Offset made);
    // The slot is that of the record, and its kind lies just before it: a union added at slot 5
    // puts the kind in 4 and the record in 5.
    void Add(int slot, Union made) { Add(slot - 1, made.kind), Add(slot, made.record); }
    void Add(int slot, UnionList made) { Add(slot - 1, made.kinds), Add(slot, made.records); }
    Offset End();

private:
    template <class T>
    Offset MakeNumbers(const std::vector<T>& numbers);

    flatbuffers::FlatBufferBuilder& m_builder;
    std::uint32_t m_start = 0;
};

}  // namespace game::request
