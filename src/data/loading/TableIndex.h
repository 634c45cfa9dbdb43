// Finds the rows that share a key, or the first words of it. It keeps no keys: the rows have them.
#pragma once
#include <array>
#include <cstddef>
#include <cstdint>
#include <span>
#include <vector>

#include "data/loading/TableKey.h"

namespace game {

enum class ColumnType : std::uint8_t;
struct SectionRows;

class TableIndex {
public:
    enum class Of {
        Rows,    // no two may share a key; asked by each number of first words, too
        Groups,  // rows that share a key, wherever they stand
    };
    struct Found {
        std::uint32_t first = 0;
        std::uint32_t count = 0;
    };

    TableIndex() = default;
    TableIndex(const SectionRows& rows, std::span<const std::uint8_t> key, Of of);  // columns

    Found Find(const TableKey& key, std::size_t words) const;
    TableKey KeyOf(std::size_t row) const;

    // How the rows must stand so that those found are neighbours; empty when they do. Of rows with the same key,
    // `Of::Rows` keeps the first.
    const std::vector<std::uint32_t>& Order() const { return m_order; }
    bool Repeated() const { return m_repeated; }  // some rows share their key
    std::size_t Words() const { return m_wordCount; }

private:
    struct Word {
        std::uint32_t offset;  // in the row's columns
        ColumnType type;
    };
    // Rows that share words, numbered as they come.
    struct Groups {
        void Reserve(std::size_t count);
        template <class Same>
        std::size_t Seek(std::uint64_t hash, const Same& same) const;  // the group's slot, or where it belongs
        template <class Same>
        std::uint32_t Number(std::uint64_t hash, std::uint32_t next, const Same& same);

        // 0 for a free slot. Else the low bits are the group's number, from 1, and the others are of its hash, so that
        // other groups' rows are hardly ever looked at.
        std::vector<std::uint32_t> slots;
        std::uint32_t numberBits = 0;
        std::vector<std::uint32_t> firsts;  // the first row of each, and the end; empty when each has one row
    };

    template <class Has>
    Found FindIf(std::uint64_t hash, std::size_t words, const Has& has) const;
    template <std::size_t words>
    Found FindPlain(const TableKey& key) const;
    Found FindAny(const TableKey& key, std::size_t words) const;
    std::vector<std::uint32_t> Fill(const std::vector<TableKey>& keys, std::size_t words);
    std::uint64_t Hash(TableKey key, std::size_t words) const;
    bool Same(const TableKey& one, const TableKey& other, std::size_t words) const;

    const std::byte* m_columns = nullptr;  // of the first row
    std::size_t m_rowSize = 0;
    std::array<Word, 3> m_words = {};
    std::uint8_t m_wordCount = 0;
    bool m_isPlain = false;          // numbers of 64 bits, side by side, as nearly all keys are
    std::array<Groups, 3> m_groups;  // by the number of words
    std::vector<std::uint32_t> m_order;
    bool m_repeated = false;
};

}  // namespace game
