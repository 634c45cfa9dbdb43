// Reads little-endian numbers and texts one after the other, and never past the end. After the first failure everything
// reads as 0 or empty, so one check at the end is enough:
//     ByteReader reader(*content);
//     const auto width = reader.Read<std::int32_t>();
//     for (int left = reader.ReadCount(sizeof(float)); left > 0; --left) heights.push_back(reader.Read<float>());
//     if (!reader) return Error("a damaged map");
#pragma once
#include <cstdint>
#include <cstring>
#include <string_view>
#include <type_traits>

namespace game {

class ByteReader {
public:
    explicit ByteReader(std::string_view bytes) : m_left(bytes) {}  // doesn't copy the bytes

    explicit operator bool() const { return !m_failed; }
    std::size_t Left() const { return m_left.size(); }

    std::string_view ReadBytes(std::size_t count) {
        if (m_failed || count > m_left.size()) {
            Fail();
            return {};
        }
        const std::string_view read = m_left.substr(0, count);
        m_left.remove_prefix(count);
        return read;
    }
    template <class T>
    requires std::is_arithmetic_v<T> T Read() {
        T number{};
        const std::string_view bytes = ReadBytes(sizeof number);
        if (!bytes.empty()) std::memcpy(&number, bytes.data(), sizeof number);
        return number;
    }
    // Reads how many elements follow, each at least `size` bytes long. Fails if they wouldn't fit into the rest.
    std::int32_t ReadCount(std::size_t size) {
        const auto count = Read<std::int32_t>();
        if (count >= 0 && static_cast<std::size_t>(count) <= m_left.size() / size) return count;
        Fail();
        return 0;
    }
    // Reads UTF-8 text behind its length. Each byte of the length holds seven bits; the eighth is set if more follow.
    std::string_view ReadText() {
        std::uint64_t length = 0;
        for (int shift = 0; shift < 35; shift += 7) {
            const auto byte = Read<std::uint8_t>();
            length |= std::uint64_t{byte & 0x7Fu} << shift;
            if (byte < 0x80) return ReadBytes(length);
        }
        Fail();
        return {};
    }

private:
    void Fail() { m_left = {}, m_failed = true; }

    std::string_view m_left;
    bool m_failed = false;
};

}  // namespace game
