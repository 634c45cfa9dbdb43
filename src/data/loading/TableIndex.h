// Finds the rows that share a key, or the first words of it. It keeps no keys: the rows have them.
#pragma once
#include <array>
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <span>
#include <string_view>
#include <type_traits>
#include <vector>

#include "core/ObjID.h"

namespace game {

// Up to three numbers, enum values or texts, or an object id. A text counts by what it says, and must outlive the key.
struct TableKey {
    struct Number {
        template <std::integral T>
        Number(T number) : bits(static_cast<std::int64_t>(number)) {}
        template <class E>
        requires std::is_enum_v<E> Number(E value) : bits(static_cast<std::uint32_t>(value)) {}
        std::int64_t bits;
    };
    struct Word : Number {
        using Number::Number;
        Word(Number number) : Number(number) {}
        Word(const std::string_view& text) : Number(reinterpret_cast<std::intptr_t>(&text)) {}
    };

    TableKey(Word first, Word second = 0, Word third = 0) : words{first.bits, second.bits, third.bits} {}
    TableKey(const ObjID& id) : TableKey(id.ContentID(), id.DatabaseID(), id.ReservedID()) {}

    std::array<std::int64_t, 3> words;
};

struct SectionRows;

class TableIndex {
public:
    enum class Of {
        Rows,    // no two may share a key; asked by each number of first words, too
        Groups,  // rows that share a key, wherever they stand
    };
    struct Shape {
        Of of = Of::Rows;
        std::uint8_t words = 1;
        std::array<bool, 3> isText = {};
        bool leading = false;  // also asked by the first words alone
    };
    struct Found {
        std::uint32_t first = 0;
        std::uint32_t count = 0;
    };

    TableIndex() = default;
    TableIndex(const SectionRows& rows, std::span<const std::uint8_t> key, const Shape& shape);  // columns

    Found Find(const TableKey& key, std::size_t words) const;

    // How the rows must stand so that those found are neighbours; empty when they do. Of rows with the same key,
    // `Of::Rows` keeps the first.
    const std::vector<std::uint32_t>& Order() const { return m_order; }
    bool Repeated() const { return m_repeated; }  // some rows share their key
    std::size_t Words() const { return m_shape.words; }

private:
    using Slots = std::vector<Found>;

    std::vector<std::uint32_t> Fill(const std::vector<TableKey>& keys, std::size_t words);
    std::size_t FirstPlace(const TableKey& key, std::size_t words, const Slots& slots) const;
    std::uint64_t Hash(const TableKey& key, std::size_t words) const;
    bool Same(const TableKey& one, const TableKey& other, std::size_t words) const;

    const SectionRows* m_rows = nullptr;
    std::span<const std::uint8_t> m_key;
    Shape m_shape;
    std::array<Slots, 3> m_slots;  // by the number of words
    std::vector<std::uint32_t> m_order;
    bool m_repeated = false;
};

}  // namespace game
