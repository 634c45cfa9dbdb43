// Finds the rows that have a key, or that share its first words. It stores no keys, but reads them from the rows.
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
        Rows,    // each key has one row; its first words find all rows that share them
        Groups,  // a key may have several rows, wherever they stand
    };
    struct Found {
        std::uint32_t first = 0;
        std::uint32_t count = 0;
    };

    TableIndex() = default;
    TableIndex(const SectionRows& rows, std::span<const std::uint8_t> key, Of of);  // key: column numbers

    Found Find(const TableKey& key, std::size_t words) const;
    TableKey KeyOf(std::size_t row) const;

    // The order in which rows that are found together are neighbours; empty when they already are. With `Of::Rows`, it
    // only has the first row of each key.
    const std::vector<std::uint32_t>& Order() const { return m_order; }
    bool Repeated() const { return m_repeated; }  // whether several rows have the same key
    std::size_t Words() const { return m_wordCount; }

private:
    struct Word {
        std::uint32_t offset;  // in the row's columns
        ColumnType type;
    };
    // Groups of rows with the same words, numbered in the order in which they first occur.
    struct Groups {
        void Reserve(std::size_t count);
        template <class Same>
        std::size_t Seek(std::uint64_t hash, const Same& same) const;  // the group's slot, or the free one for it
        template <class Same>
        std::uint32_t Number(std::uint64_t hash, std::uint32_t next, const Same& same);

        // 0 is a free slot. Otherwise the low bits are the group's number, from 1. The others come from its hash, which
        // rules out most other groups without a look at their rows.
        std::vector<std::uint32_t> slots;
        std::uint32_t numberBits = 0;
        std::vector<std::uint32_t> firsts;  // the first row of each group, then the end; empty when each has one row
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
    bool m_isPlain = false;          // 64-bit numbers side by side, as nearly all keys are
    std::array<Groups, 3> m_groups;  // one for each number of words
    std::vector<std::uint32_t> m_order;
    bool m_repeated = false;
};

}  // namespace game
